#include "engine/native/NativeScreen.h"

#include <SDL2/SDL.h>

#include "engine/drawing/Pixels.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/HeardSounds.h"
#include "engine/sound/SoundThread.h"
#include "engine/time/Pace.h"

namespace engine {
namespace {

void Tell(Uint32 type) {
    SDL_Event event{.type = type};
    SDL_PushEvent(&event);
}

/// Plays music and counts how long it was seen.
struct Advertisement final : NativeScreen {
    void Build(SceneObject&) override {}
    void Update(double seconds) override {
        seen += seconds;
        SoundThread::Play({{.number = 1, .samples = music.Shared(), .loops = true, .gain = 0.5f}});
    }
    const Asset<AudioClip> music = Asset<AudioClip>::Load("music/title");
    double seen = 0;
};

using NativeScreenTest = PixelStage;

TEST_F(NativeScreenTest, StandsStillInTheBackgroundAndEndsWithTheGame) {
    const auto advertisement = std::make_shared<Advertisement>();
    int picture = 0;
    Pace::Follow([&] {
        constexpr double SecondsAway = 60;
        switch (++picture) {
            case 3:
                EXPECT_EQ(HeardSoon({0.5f}), std::vector{0.5f});
                Tell(SDL_APP_WILLENTERBACKGROUND);
                break;
            case 4:
                EXPECT_TRUE(HeardSoon({}).empty());
                Tell(SDL_APP_DIDENTERFOREGROUND);
                return SecondsAway;
            case 5:
                EXPECT_EQ(HeardSoon({0.5f}), std::vector{0.5f});
                Tell(SDL_QUIT);
                break;
            default:
                if (picture > 5) Frame::RequestQuit();
        }
        return 1 / 60.0;
    });
    NativeScreen::Show(advertisement);
    RunFrames(1);
    Pace::Follow(nullptr);
    EXPECT_EQ(picture, 5) << "it has not heard of the end";
    EXPECT_LT(advertisement->seen, 1);
}

}
}
