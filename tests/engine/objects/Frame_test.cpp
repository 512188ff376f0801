#include <atomic>
#include <thread>

#include "engine/objects/routines/Tween.h"
#include "engine/Stage.h"

namespace engine {
namespace {

std::string calls;

class Player : public Component {
protected:
    void OnUpdate() override { calls += "update "; }
    void OnPause(bool paused) override { calls += paused ? "pause " : "resume "; }
    void OnQuit() override { calls += "quit "; }
    void OnDestroy() override { calls += "destroy "; }
};

using FrameTest = Stage;

TEST_F(FrameTest, ANativeScreenBeginsAtTheEndOfTheFrameAndStopsTheGameButNotTheClock) {
    root.Add<Player>();
    After(&root, 0, [] {
        Frame::ShowModal([] {
            calls += "screen ";
            Time::StandStill(2);
        });
        calls += "asked ";
    });
    const double start = Time::RealNow();
    const double gameStart = Time::Now();
    RunFrames(2);
    EXPECT_EQ(std::exchange(calls, ""), "asked update pause screen resume update ");
    EXPECT_NEAR(Time::RealNow() - start, 2 + 2 / 60.0, 1e-6);
    EXPECT_LT(Time::Now() - gameStart, 0.5) << "the game goes on where it was";
}

TEST_F(FrameTest, HearsOfOnePauseWhateverPausesTheGame) {
    root.Add<Player>();
    const auto isLeft = [](bool left) {
        calls += left ? "left " : "back ";
        Frame::Pause(left);
    };
    const auto cover = [](std::function<void()> meanwhile) {
        Frame::ShowModal([meanwhile] {
            calls += "screen ";
            meanwhile();
            calls += "closes ";
        });
        RunFrames(1);
        return std::exchange(calls, "");
    };
    calls.clear();
    EXPECT_EQ(cover([&] { isLeft(true), isLeft(false); }), "update pause screen left back closes resume ");
    EXPECT_EQ(cover([&] { isLeft(true); }), "update pause screen left closes ");
    isLeft(false);
    EXPECT_EQ(std::exchange(calls, ""), "back resume ");
    isLeft(true), isLeft(true), isLeft(false);
    EXPECT_EQ(calls, "left pause left back resume ");
}

TEST_F(FrameTest, TheEndWaitsForWorkOnOtherThreads) {
    calls.clear();
    root.Add<Player>();
    std::atomic<bool> isWritten = false;
    RunInBackground([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        isWritten = true;
    });
    Frame::ShutDown();
    EXPECT_TRUE(isWritten);
    EXPECT_EQ(calls, "quit destroy ");
}

}
}
