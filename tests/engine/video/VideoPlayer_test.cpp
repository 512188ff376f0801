#include "engine/video/VideoPlayer.h"

#include <httplib.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "Movie.h"
#include "engine/drawing/Pixels.h"
#include "engine/time/BackgroundWork.h"
#include "engine/video/VideoReader.h"

namespace engine {

namespace {

const std::filesystem::path movie =
    std::filesystem::temp_directory_path() / ("movie-" + std::to_string(getpid()) + ".mp4");

/// A screen that shows what the player plays, and a list of what the player tells.
class Videos : public PixelStage {
protected:
    Videos() {
        Movie().Write(movie);
        player.SetTarget(&screen);
        player.SetAddress(movie);
        AddSquare({0, 0, 0}, 4, {1, 1, 1, 1}).sprite = Sprite::FromTexture(screen);
        player.OnStarted.Add(Forever, [this] { told.push_back("started"); });
        player.OnEnded.Add(Forever, [this] { told.push_back("ended"); });
        player.OnError.Add(Forever, [this](const std::string& error) {
            told.push_back("error");
            EXPECT_FALSE(error.empty());
        });
    }
    ~Videos() override { std::filesystem::remove(movie); }

    /// As scripted runs do, it lets work in the background keep up.
    static void RunWithVideo(double seconds) {
        for (int i = 0; i < std::lround(seconds * 60); ++i) {
            RunFrames(1);
            while (IsWorkUnderWay()) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                if (i == 0) RunFrames(0);
                break;
            }
        }
    }

    VideoPlayer& player = SceneObject::Create("Player").Add<VideoPlayer>();
    Texture& screen = Texture::FromPixels("VideoRT", {64, 48}, std::vector<std::uint8_t>(64 * 48 * 4));
    std::vector<std::string> told;
};

}

}
