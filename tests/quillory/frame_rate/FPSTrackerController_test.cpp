#include "quillory/base/frame_rate/FPSTrackerController.h"

#include <gmock/gmock.h>

#include "engine/Stage.h"

using namespace Quillory;

namespace {

using Marks = std::vector<std::array<int, 3>>;

class Listener : public IFPSTrackerListener {
public:
    explicit Listener(Marks& marks) : marks(marks) {}
    bool CanSendEvent() override { return marks.size() < 2; }
    void Track(int second, int totalFps, int minuteFps) override {
        marks.push_back({second, totalFps, minuteFps});
    }

private:
    Marks& marks;
};

class FrameRate : public engine::Stage {
protected:
    static void Play(int frames, double frameTime) {
        for (int i = 0; i < frames; ++i) {
            engine::Frame::Run(frameTime);
            FPSTrackerController::Update();
        }
    }
};

}

TEST_F(FrameRate, IsToldAfterEveryFullMinute) {
    Marks heard;
    Marks sent;
    FPSTrackerController::FpsTracked.Add(engine::Forever, [&](std::int64_t minutes, int total, int minute) {
        heard.push_back({static_cast<int>(minutes), total, minute});
    });
    FPSTrackerController::SetFpsTracker(std::make_unique<Listener>(sent));
    FPSTrackerController::SetFpsTracker(nullptr);
    FPSTrackerController::Init();

    Play(3599, 1 / 60.0);
    EXPECT_TRUE(heard.empty());
    Play(1, 1 / 60.0);
    Play(1800, 1 / 30.0);
    Play(600, 1 / 10.0);
    EXPECT_THAT(heard,
                testing::ElementsAre(std::array{1, 60, 60}, std::array{2, 45, 30}, std::array{3, 33, 10}));
    EXPECT_THAT(sent, testing::ElementsAre(std::array{60, 60, 60}, std::array{120, 45, 30}));
}
