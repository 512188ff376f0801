#include "engine/video/VideoPlayer.h"

#include <httplib.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "engine/drawing/Pixels.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/HeardSounds.h"
#include "engine/time/BackgroundWork.h"
#include "Movie.h"

namespace engine {

namespace {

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

    /// Every frame finds what it needs.
    static void RunWithVideo(double seconds) {
        for (int i = 0; i < std::lround(seconds * 60); ++i) {
            FinishBackgroundWork();
            RunFrames(1);
        }
    }

    const std::filesystem::path movie =
        std::filesystem::temp_directory_path() / ("movie-" + std::to_string(getpid()) + ".mp4");
    VideoPlayer& player = SceneObject::Create("Player").Add<VideoPlayer>();
    Texture& screen = Texture::FromPixels("VideoRT", {64, 48}, std::vector<std::uint8_t>(64 * 48 * 4));
    std::vector<std::string> told;
};

}

TEST_F(Videos, ShowTheirPicturesByTheClock) {
    player.Play();
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(player.Size(), ivec2(0));
    RunWithVideo(0.4);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_EQ(player.Size(), ivec2(64, 48));
    EXPECT_NEAR(player.Length(), 1, 0.1);
    EXPECT_NEAR(player.PlaybackTime(), 0.4, 0.05);
    EXPECT_EQ(ColorAt({0, 0}), "r");
    RunWithVideo(0.3);
    EXPECT_EQ(ColorAt({0, 0}), "b");

    player.Pause();
    RunWithVideo(1);
    EXPECT_NEAR(player.PlaybackTime(), 0.7, 0.05);
    player.Play();
    RunWithVideo(0.5);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(told, (std::vector<std::string>{"started", "started", "ended"}));

    player.Play();
    RunWithVideo(0.2);
    EXPECT_EQ(ColorAt({0, 0}), "r") << "it begins again";
}

TEST_F(Videos, Loop) {
    player.isLooping = true;
    player.Play();
    RunWithVideo(1.4);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_LT(player.PlaybackTime(), 0.5);
    EXPECT_EQ(ColorAt({0, 0}), "r");
    EXPECT_EQ(told, (std::vector<std::string>{"started", "ended"}));
}

TEST_F(Videos, AreHeardWhileTheGameIsPaused) {
    AudioListener::SetPaused(true);
    player.Play();
    RunWithVideo(0.1);
    EXPECT_EQ(HeardSoon({1}), std::vector{1.0f});
    player.isMuted = true;
    EXPECT_TRUE(HeardAfterFrame({}).empty());
    AudioListener::SetPaused(false);
}

TEST_F(Videos, ThatAreDamagedGiveAnError) {
    const auto whole = movie.string() + ".whole.mp4";
    std::filesystem::copy_file(movie, whole);
    std::filesystem::resize_file(movie, std::filesystem::file_size(movie) / 2);
    const auto noMovie = movie.string() + ".txt";
    std::ofstream(noMovie) << "This is no video.";
    const auto list = movie.string() + ".list.mp4";
    std::ofstream(list) << "#EXTM3U\n#EXTINF:1,\nfile://" << whole << "\n#EXT-X-ENDLIST\n";
    for (const std::string& address :
         {movie.string(), noMovie, list, std::string("/no/such/file.mp4"), std::string("http://127.0.0.1:1/"),
          std::string("concat:" + noMovie)}) {
        told.clear();
        player.SetAddress(address);
        player.Play();
        RunWithVideo(0.1);
        EXPECT_EQ(told, std::vector<std::string>{"error"}) << address;
        EXPECT_FALSE(player.IsPlaying());
    }
    for (const std::string& file : {whole, noMovie, list}) std::filesystem::remove(file);
}

TEST_F(Videos, ThatAreLargerThanScreensAreShownSmaller) {
    Movie{.size = {2560, 1440}, .picturesPerSecond = 10, .length = 0.3}.Write(movie);
    player.SetTarget(nullptr);
    player.Play();
    RunWithVideo(0.1);
    EXPECT_EQ(player.Size(), ivec2(2048, 1152));
    EXPECT_EQ(told, std::vector<std::string>{"started"});

    Movie{.size = {4112, 2320}, .picturesPerSecond = 10, .length = 0.1}.Write(movie);
    told.clear();
    player.OnError.Add(Forever, [](const std::string& error) {
        EXPECT_EQ(error, "Its pictures have no size, or far too many pixels");
    });
    player.SetAddress(movie);
    player.Play();
    RunWithVideo(0.1);
    EXPECT_EQ(told, std::vector<std::string>{"error"}) << "no memory has room for any size";
}

TEST_F(Videos, ComeFromTheWebAndNeverHoldUpTheGame) {
    std::atomic<bool> isAnswering = true;
    httplib::Server server;
    server.set_mount_point("/", movie.parent_path());
    server.Get("/never", [&](const httplib::Request&, httplib::Response&) {
        while (isAnswering) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    });
    const std::string address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    std::thread serving([&] { server.listen_after_bind(); });

    player.SetAddress(address + "/" + movie.filename().string());
    player.Play();
    RunWithVideo(0.7);
    EXPECT_EQ(ColorAt({0, 0}), "b");

    player.SetAddress(address + "/never");
    player.Play();
    RunFrames(10);
    player.Stop();
    FinishBackgroundWork();
    RunFrames(1);
    EXPECT_EQ(told, std::vector<std::string>{"started"});

    isAnswering = false;
    server.stop();
    serving.join();
}

}
