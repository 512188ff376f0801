#include <fcntl.h>
#include <spawn.h>
#include <sys/resource.h>

#include <csignal>

#include "engine/authored/Record.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Content.h"
#include "quillory/club/catalogue/Banners.h"
#include "quillory/club/catalogue/media/MediaStage.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/layout/ScreenShape.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class MediaCache : public MediaStage {
protected:
    static bool CanBeShown(const fs::path& picture) {
        engine::Texture* const texture = Await(SubscriptionAssetLoader::LoadTextureAsync(picture));
        if (texture) texture->Destroy();
        return texture != nullptr;
    }
};

/// No file can be longer, as on a disk that is full.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes) {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit now{bytes, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &now);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }

private:
    rlimit before{};
};

// --- a game that is killed ---------------------------------------------------------------------------------

constexpr const char* FOLDER_VARIABLE = "KILLED_CLUB_FOLDER";
constexpr const char* URL_VARIABLE = "KILLED_CLUB_URL";

void FetchUntilKilled(const fs::path& folder) {
    engine::DataFolder::Set(folder);
    engine::Time::SetStepped(true);
    SubscriptionAssets::Start();
    SubscriptionData document;
    document.media_files.app_assets = std::getenv(URL_VARIABLE);
    SubscriptionAssets::Init(document);
    engine::Files::Write(folder / "started", "");
    while (true) {
        engine::Frame::Run(1 / 60.0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

/// Files and their sizes.
std::vector<std::string> ContentsOf(const fs::path& folder) {
    std::vector<std::string> contents;
    for (const fs::path& path : engine::Files::List(folder))
        if (fs::is_regular_file(path))
            contents.push_back(path.lexically_relative(folder).native() + " " +
                               std::to_string(fs::file_size(path)));
    return contents;
}

class Game {
public:
    Game(const fs::path& folder, const std::string& url) {
        fs::remove(folder / "started");
        setenv(FOLDER_VARIABLE, folder.c_str(), 1);
        setenv(URL_VARIABLE, url.c_str(), 1);
        posix_spawn_file_actions_t silence;
        posix_spawn_file_actions_init(&silence);
        posix_spawn_file_actions_addopen(&silence, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
        const char* arguments[] = {"game", "--gtest_filter=KilledClub.*", nullptr};
        EXPECT_EQ(posix_spawn(&process, "/proc/self/exe", &silence, nullptr, const_cast<char**>(arguments),
                              environ),
                  0);
        posix_spawn_file_actions_destroy(&silence);
        unsetenv(FOLDER_VARIABLE);
        EXPECT_TRUE(WaitFor(folder / "started"));
    }
    ~Game() {
        kill(process, SIGKILL);
        waitpid(process, nullptr, 0);
    }
    static bool WaitFor(const fs::path& path) {
        for (int i = 0; i < 60'000 && !fs::exists(path); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return fs::exists(path);
    }

private:
    pid_t process = 0;
};

}

TEST_F(MediaCache, BringsAllThatThePublisherOffers) {
    const auto answer = httplib::Client(publisher.Address()).Get("/catalogue/configuration");
    ASSERT_TRUE(answer);
    SubscriptionAssets::Init(engine::ReadRecord<SubscriptionData>(answer->body));
    ASSERT_TRUE(RunUntil([] {
        return SubscriptionAssets::GamesTab != nullptr &&
               !Banners::IsAnyLoading(*SubscriptionAssets::VezaRureTab);
    }));
    for (const VezaRureTabVisualAsset* banner : SubscriptionAssets::VezaRureTab->Banners()) {
        EXPECT_TRUE(fs::exists(Banners::Path(*banner, true)));
        EXPECT_TRUE(!banner->IsImage(true) || CanBeShown(Banners::Path(*banner, true)));
    }
    GamesTabAssets& catalogue = *SubscriptionAssets::GamesTab;
    const Task<> page = catalogue.LoadMainPageAssets();
    ASSERT_TRUE(RunUntil([&] { return page.IsDone(); }));
    for (const GamesTabGame* game : catalogue.GetGamesFromIDs(catalogue.top_games_short))
        EXPECT_TRUE(game->IconTexture && game->TopGamesTexture) << game->title;
    for (const GamesTabGame* game : catalogue.GetGamesFromIDs(catalogue.new_content))
        EXPECT_TRUE(game->IconTexture && game->NewContentTexture) << game->title;
}

TEST_F(MediaCache, KeepsWhatWasGoodUntilTheNewOneIsWhole) {
    Load(9);
    std::shared_ptr<GamesTabAssets> shown = SubscriptionAssets::GamesTab;
    ASSERT_TRUE(shown);
    const auto kept = Kept();

    const std::string good = Archive("config.json", R"({"apps": [{"id": 1}]})");
    std::string damaged = good;
    damaged[damaged.find("apps")] = 'A';
    struct Case {
        const char* what;
        const char* kind;
        std::string status, body;
    };
    for (const Case& one : {
             Case{"cut download", "half", "200", ""},
             Case{"error of the server", "wrong", "500", good},
             Case{"page of a hotel's network", "wrong", "200", "<html>Welcome</html>"},
             Case{"nothing at all", "wrong", "200", ""},
             Case{"cut archive", "wrong", "200", good.substr(0, good.size() / 2)},
             Case{"damaged archive", "wrong", "200", damaged},
             Case{"name that climbs out", "wrong", "200", Archive("../../../climbed", "out")},
             Case{"absolute name", "wrong", "200", Archive("/tmp/climbed-out-of-the-club", "out")},
             Case{"no catalogue in it", "wrong", "200", Archive("readme.txt", "Hello")},
             Case{"damaged catalogue", "wrong", "200", Archive("config.json", R"({"apps": [)")},
             Case{"foreign catalogue", "wrong", "200", Archive("config.json", R"({"apps": 5})")},
             Case{"list in its place", "wrong", "200", Archive("config.json", R"([{"id": 1}])")},
             Case{"catalogue without games", "wrong", "200", Archive("config.json", "{}")},
             Case{"groups of no games", "wrong", "200",
                  Archive("config.json", R"({"apps": null, "top_games_short": [1]})")},
         }) {
        SCOPED_TRACE(one.what);
        PassADay();
        publisher.Plan("/catalogue/games", one.kind, {{"status", one.status}, {"body", one.body}});
        Load(10);
        EXPECT_EQ(SubscriptionAssets::GamesTab, shown);
        EXPECT_EQ(Kept(), kept);
        EXPECT_FALSE(fs::exists("/tmp/climbed-out-of-the-club"));
        EXPECT_FALSE(fs::exists(engine::DataFolder::Persistent() / "climbed"));

        // The next start.
        SubscriptionAssets::GamesTab = nullptr;
        PassADay();
        SubscriptionAssets::Init(Document(10));
        ASSERT_TRUE(SubscriptionAssets::GamesTab) << "before anything has come";
        Load(10);
        EXPECT_EQ(SubscriptionAssets::GamesTab->DataRootPath().filename(), "games_media_9");
        EXPECT_EQ(Kept(), kept);
        SubscriptionAssets::GamesTab = shown;
    }

    // The same version once more, since one of its pictures is damaged.
    PassADay();
    Load(9);
    SubscriptionAssetLoader::OnUnreadable(SubscriptionAssets::GamesPath() / "games_media_9/icons/1.png");
    EXPECT_TRUE(SubscriptionAssets::IsMediaFileDownloadInProgress("games_media_9.zip"));
    ASSERT_TRUE(
        RunUntil([] { return !SubscriptionAssets::IsMediaFileDownloadInProgress("games_media_9.zip"); }));
    EXPECT_EQ(Kept(), kept) << "what has come was no catalogue";
    SubscriptionAssets::GamesTab = shown;

    publisher.Plan("/catalogue/games", "well");
    PassADay();
    {
        const FullDisk fullDisk(5000);
        Load(10);
    }
    EXPECT_EQ(Kept(), kept);

    PassADay();
    Load(10);
    ASSERT_NE(SubscriptionAssets::GamesTab, shown);
    EXPECT_EQ(SubscriptionAssets::GamesTab->DataRootPath().filename(), "games_media_10");
    RunFor(3);
    EXPECT_THAT(Kept(), Contains("games/games_media_9/config.json")) << "a page still shows it";
    const Task<> icons = shown->LoadSearchViewGameAssets();
    ASSERT_TRUE(RunUntil([&] { return icons.IsDone(); }));
    EXPECT_TRUE(shown->apps.at(0).IconTexture);
    shown->UnloadSearchViewGameAssets();
    shown = nullptr;
    EXPECT_TRUE(RunUntil([] { return !fs::exists(SubscriptionAssets::GamesPath() / "games_media_9"); }));
    EXPECT_THAT(Kept(), Contains("games/games_media_10/config.json"));
}

TEST_F(MediaCache, ReadsNothingThatASmallArchiveHasBlownUp) {
    const fs::path folder = SubscriptionAssets::GamesPath() / "games_media_9";
    fs::create_directories(folder);
    engine::Files::Write(folder / "config.json", "{" + std::string(5 << 20, ' ') + "}");
    publisher.Plan("/catalogue/games", "wrong");
    Load(9);
    EXPECT_FALSE(SubscriptionAssets::GamesTab);

    const fs::path picture = engine::DataFolder::Persistent() / "picture.png";
    fs::copy_file(engine::ContentFolder() / "catalogue/banners/mid_wide.png", picture);
    EXPECT_TRUE(CanBeShown(picture));
    fs::resize_file(picture, 33 << 20);
    EXPECT_FALSE(CanBeShown(picture));

    const fs::path blownUp = engine::DataFolder::Get() / "blown-up";
    fs::create_directories(blownUp);
    engine::Files::Write(blownUp / "film.mp4", "");
    fs::resize_file(blownUp / "film.mp4", 130 << 20);
    engine::MakeZip(blownUp, blownUp / "../7_1.zip", engine::ZipLevel::Fastest);
    EXPECT_FALSE(Await(SubscriptionAssetLoader::ExtractMediaFromArchivePath(
                           "7_1.zip", SubscriptionAssets::GameScreenshotsPath(), blownUp / "../7_1.zip"))
                     .success);
}

TEST_F(MediaCache, FindsTheSizeOfAPictureBehindALongDescription) {
    using namespace std::string_literals;
    std::string picture =
        engine::Files::Read(engine::ContentFolder() / "catalogue/banners/mid_wide.png").value();
    const auto path = engine::DataFolder::Persistent() / "described.png";
    engine::Files::Write(path, picture);
    const auto size = SubscriptionAssetLoader::SizeOf(path);
    EXPECT_TRUE(size);

    constexpr std::size_t AfterTheHeader = 33;
    picture.insert(AfterTheHeader, "\0\3\0\0tEXt"s + std::string(3 << 16, 'x') + "none");
    engine::Files::Write(path, picture);
    EXPECT_EQ(SubscriptionAssetLoader::SizeOf(path), size);
    EXPECT_TRUE(CanBeShown(path));
}

TEST_F(MediaCache, FetchesARefusedArchiveOnceADay) {
    const auto requests = [&] { return publisher.Received("/catalogue/games").size(); };
    publisher.Plan("/catalogue/games", "wrong",
                   {{"status", "200"}, {"body", Archive("readme.txt", "Hello")}});
    for (int start = 0; start < 3; ++start) Load(1);
    EXPECT_EQ(requests(), 1);
    PassADay();
    publisher.Plan("/catalogue/games", "half");
    for (int start = 0; start < 3; ++start) Load(1);
    EXPECT_EQ(requests(), 4) << "a connection that breaks off says nothing about the archive";
    publisher.Plan("/catalogue/games", "wrong", {{"status", "200"}, {"body", "<html>Welcome to our hotel"}});
    for (int start = 0; start < 3; ++start) Load(1);
    EXPECT_EQ(requests(), 7) << "nor does the page of another network";

    // There is room neither for the archive nor, the second time, for what is in it.
    const std::string large = R"({"apps": []})" + std::string(100'000, ' ');
    publisher.Plan("/catalogue/games", "wrong",
                   {{"status", "200"}, {"body", Archive("config.json", large, engine::ZipLevel::Optimal)}});
    for (const int bytes : {100, 50'000}) {
        const FullDisk fullDisk(bytes);
        Load(1);
        EXPECT_FALSE(SubscriptionAssets::GamesTab);
    }
    Load(1);
    EXPECT_TRUE(SubscriptionAssets::GamesTab) << "the archive was not to blame";
}

TEST_F(MediaCache, ATroubleIsForgottenAfterADayWhateverTheClockDoes) {
    for (const int hours : {-25, 25}) {
        MediaTroubles::Remember("today");
        EXPECT_TRUE(MediaTroubles::Know("today"));
        fs::last_write_time(MediaTroubles::Folder() / "today",
                            fs::file_time_type::clock::now() + std::chrono::hours(hours));
        EXPECT_FALSE(MediaTroubles::Know("today")) << "the game need not start anew";
    }
    EXPECT_FALSE(MediaTroubles::Know(std::string(300, 'a'))) << "no file can have this name";
}

TEST_F(MediaCache, FetchesAgainWhatCannotBeShown) {
    SubscriptionData document = Document(1);
    document.screenshot_files = {"7_1"};
    auto& banners = document.vezarure_main_page.landscape;
    banners.top_banner.mobile = {
        .default_asset = publisher.Address() + "/catalogue/films/who-is-in-there_1.mp4",
        .default_type = "video"};
    banners.mid_banner.mobile = {.default_asset = publisher.Address() + "/catalogue/banners/mid_wide_1.png",
                                 .default_type = "image"};
    const auto visit = [&] {
        SubscriptionAssets::Init(document);
        ASSERT_TRUE(RunUntil([] {
            return SubscriptionAssets::GamesTab && !Banners::IsAnyLoading(*SubscriptionAssets::VezaRureTab) &&
                   !SubscriptionAssets::IsMediaFileDownloadInProgress("games_media_1.zip");
        }));
        CanBeShown(Banners::Path(SubscriptionAssets::VezaRureTab->MidBanner(), true));
        const auto catalogue = SubscriptionAssets::GamesTab;
        GamesTabGame* game = catalogue->GetGameByID(7);
        Await(catalogue->LoadGameDetailsViewAssets(*game));
        ASSERT_TRUE(RunUntil([&] { return !game->ScreenshotZipLoading(); }));
        for (const fs::path& path : catalogue->ScreenshotAssets().GetScreenshotAssetPaths(*game))
            CanBeShown(path);
        catalogue->UnloadGameDetailsViewAssets(*game);
        ASSERT_TRUE(RunUntil([&] {
            return !game->ScreenshotZipLoading() &&
                   !SubscriptionAssets::IsMediaFileDownloadInProgress("games_media_1.zip");
        }));
    };
    visit();
    const auto whole = ContentsOf(SubscriptionAssets::SubscriptionFilesPath());
    ASSERT_GT(whole.size(), 15);

    std::vector<fs::path> damaged;
    for (const fs::path& path : engine::Files::List(SubscriptionAssets::SubscriptionFilesPath()))
        if (path.extension() == ".png" || path.extension() == ".mp4") damaged.push_back(path);
    // The second kind begins well.
    for (const bool isEmptied : {true, false}) {
        PassADay();
        for (const fs::path& path : damaged) fs::resize_file(path, isEmptied ? 0 : 100);
        SubscriptionAssetLoader::OnUnreadable(SubscriptionAssets::VezarurePath() / "who-is-in-there_1.mp4");
        visit();
        visit();
        PassADay();
        EXPECT_EQ(ContentsOf(SubscriptionAssets::SubscriptionFilesPath()), whole) << isEmptied;
    }

    // What comes as it is stays as it is.
    const std::size_t before = publisher.Received("/catalogue/games").size();
    publisher.Plan("/catalogue/games", "half");
    for (const fs::path& path : damaged) fs::resize_file(path, 0);
    for (int i = 0; i < 3; ++i) visit();
    EXPECT_EQ(publisher.Received("/catalogue/games").size(), before + 1);
}

TEST_F(MediaCache, OpensTheNewestGoodCatalogueOnThisDevice) {
    for (const char* name : {"games_media_9", "games_media_10", "games_media_11", "games_media_12"})
        fs::create_directories(SubscriptionAssets::GamesPath() / name);
    engine::Files::Write(SubscriptionAssets::GamesPath() / "games_media_9/config.json", R"({"apps": []})");
    engine::Files::Write(SubscriptionAssets::GamesPath() / "games_media_10/config.json", R"({"apps": []})");
    engine::Files::Write(SubscriptionAssets::GamesPath() / "games_media_11/half a picture.png", "");
    engine::Files::Write(SubscriptionAssets::GamesPath() / "games_media_12/config.json", "{}");
    SubscriptionAssets::Init({});
    ASSERT_TRUE(SubscriptionAssets::GamesTab);
    EXPECT_EQ(SubscriptionAssets::GamesTab->DataRootPath().filename(), "games_media_10");
    Load(10);
    EXPECT_EQ(publisher.Received("/catalogue").size(), 0);
}

TEST_F(MediaCache, NamesFromOutsideNeverLeaveIt) {
    Load(1);
    const auto kept = Kept();
    for (const char* name : {"..", "..zip", "...zip", ".", "", "../x.zip", "a/b.zip"}) {
        const auto extraction = SubscriptionAssetLoader::ExtractMediaFromMemoryStream(
            name, SubscriptionAssets::GamesPath(), Archive("config.json", "{}"));
        EXPECT_FALSE(Await(extraction).success) << name;
    }
    SubscriptionData document = Document(1);
    document.screenshot_files = {"7_/../../../../x", "7_1/../.."};
    document.vezarure_main_page.landscape.top_banner.mobile = {.default_asset = publisher.Address() + "/..",
                                                               .default_type = "image"};
    SubscriptionAssets::Init(document);
    EXPECT_EQ(SubscriptionAssets::GameScreenshotAssets.GetDownloadedZipData(7), std::nullopt);
    RunFor(1);
    EXPECT_EQ(Kept(), kept);
    EXPECT_EQ(publisher.Received("/catalogue").size(), 1);
}

TEST_F(MediaCache, KeepsABannerUntilItsNextVersionIsWhole) {
    SubscriptionData document = Document(1);
    const auto show = [&](const std::string& name) {
        auto& page = document.vezarure_main_page;
        for (auto* orientation : {&page.landscape, &page.portrait})
            for (auto* banner : {&orientation->top_banner.mobile, &orientation->top_banner.tablet})
                *banner = {.default_asset = publisher.Address() + "/catalogue/banners/" + name,
                           .default_type = "image"};
        SubscriptionAssets::Init(document);
        ASSERT_TRUE(RunUntil([] { return !Banners::IsAnyLoading(*SubscriptionAssets::VezaRureTab); }));
        RunFrames(2);
    };
    const auto shown = [] {
        return Banners::Path(SubscriptionAssets::VezaRureTab->TopBanner(), true).filename().native();
    };
    engine::Files::Write(SubscriptionAssets::VezarurePath() / "mid_wide_1.png", "<html>");
    engine::Files::Write(SubscriptionAssets::VezarurePath() / "left_wide_4.png.part0", "of a killed game");
    show("mid_wide_1.png");
    EXPECT_EQ(shown(), "mid_wide_1.png");
    EXPECT_TRUE(CanBeShown(Banners::Path(SubscriptionAssets::VezaRureTab->TopBanner(), true)))
        << "what was no picture is fetched again";

    publisher.Plan("/catalogue/banners", "half");
    show("mid_wide_2.png");
    EXPECT_EQ(shown(), "mid_wide_1.png");
    publisher.Plan("/catalogue/banners", "well");
    show("mid_wide_2.png");
    EXPECT_EQ(shown(), "mid_wide_2.png");
    const auto files = engine::Files::List(SubscriptionAssets::VezarurePath());
    EXPECT_THAT(files, ElementsAre(SubscriptionAssets::VezarurePath() / "mid_wide_2.png"));
}

TEST_F(MediaCache, BringsBannersForTheScreenAlsoBeforeThereIsAPanel) {
    SubscriptionData document = Document(1);
    const auto show = [&](VezaRureTabOrientation& orientation, const char* name) {
        orientation.top_banner.mobile = {.default_asset = publisher.Address() + "/catalogue/banners/" + name,
                                         .default_type = "image"};
    };
    show(document.vezarure_main_page.landscape, "mid_wide_1.png");
    show(document.vezarure_main_page.portrait, "mid_tall_1.png");
    publisher.Plan("/catalogue/banners/mid_tall", "late", {{"seconds", "1"}});
    engine::Window::Resize({1080, 2340});
    SubscriptionAssets::Start();
    SubscriptionAssets::Init(document);
    // The screen is turned while half of the banner is here.
    const fs::path half = SubscriptionAssets::VezarurePath() / "mid_tall_1.png.part0";
    engine::Files::Write(half, "half");
    engine::Window::Resize({2340, 1080});
    ScreenShape::UpdateOrientationPlacement();
    SubscriptionAssets::LoadVezarureTabAssets();
    EXPECT_TRUE(fs::exists(half));
    const std::string& tall = document.vezarure_main_page.portrait.top_banner.mobile.default_asset;
    EXPECT_TRUE(SubscriptionAssetLoader::IsLoading(tall));
    ASSERT_TRUE(RunUntil([&] {
        return !SubscriptionAssetLoader::IsLoading(tall) &&
               !Banners::IsAnyLoading(*SubscriptionAssets::VezaRureTab);
    }));
    RunFrames(2);
    EXPECT_THAT(log, Not(testing::HasSubstr("was not stored")));
    EXPECT_THAT(engine::Files::List(SubscriptionAssets::VezarurePath()),
                ElementsAre(SubscriptionAssets::VezarurePath() / "mid_wide_1.png"));
}

TEST_F(MediaCache, FetchesAGamesScreenshotsWhenSomebodyLooksAtIt) {
    SubscriptionData document = Document(1);
    document.screenshot_files = {"71_5", "7_1"};
    SubscriptionAssets::Init(document);
    ASSERT_TRUE(RunUntil([] { return SubscriptionAssets::GamesTab != nullptr; }));
    const auto look = [&] {
        GamesTabGame* game = SubscriptionAssets::GamesTab->GetGameByID(7);
        const Task<> loaded = SubscriptionAssets::GamesTab->LoadGameDetailsViewAssets(*game);
        EXPECT_TRUE(RunUntil([&] { return loaded.IsDone() && !game->ScreenshotZipLoading(); }));
        SubscriptionAssets::GamesTab->UnloadGameDetailsViewAssets(*game);
        return SubscriptionAssets::GamesTab->ScreenshotAssets().GetScreenshotAssetPaths(*game);
    };
    for (const char* path : {"/catalogue/links", "/catalogue/screenshots"}) {
        publisher.Plan(path, "half");
        EXPECT_EQ(look().size(), 0);
        publisher.Plan(path, "well");
    }
    const auto pictures = look();
    ASSERT_GE(pictures.size(), 3);
    EXPECT_TRUE(SubscriptionAssetLoader::IsValidImage(pictures[0]));
    const std::size_t before = publisher.Received("/catalogue/links").size();
    EXPECT_EQ(look(), pictures);
    EXPECT_EQ(publisher.Received("/catalogue/links").size(), before);

    document.screenshot_files = {"71_5", "7_2"};
    SubscriptionAssets::Init(document);
    publisher.Plan("/catalogue/screenshots", "wrong", {{"status", "200"}, {"body", Archive("1.png", "")}});
    EXPECT_EQ(look(), pictures) << "until there are others";
    publisher.Plan("/catalogue/screenshots", "well");
    PassADay();
    look();
    EXPECT_THAT(Kept(), AllOf(Contains("screenshots/7_2"), Not(Contains("screenshots/7_1"))));
}

TEST(KilledClub, FindsWholeCataloguesWheneverItDies) {
    if (const char* folder = std::getenv(FOLDER_VARIABLE)) FetchUntilKilled(folder);

    const LocalPublisher publisher;
    const fs::path folder = engine::DataFolder::Get() / "killed";
    const fs::path games = folder / "persistent/subscription/games";
    fs::create_directories(folder);
    std::chrono::duration<double> length{};
    {
        const Game game(folder, CatalogueUrl(publisher.Address(), 1));
        const auto start = std::chrono::steady_clock::now();
        ASSERT_TRUE(Game::WaitFor(games / "games_media_1"));
        length = std::chrono::steady_clock::now() - start;
    }
    const auto whole = ContentsOf(games / "games_media_1");
    ASSERT_GT(whole.size(), 12);

    int killsInTime = 0;
    for (int version = 2; version <= 3; ++version) {
        const fs::path fresh = games / ("games_media_" + std::to_string(version));
        for (auto delay = 0 * length; !fs::exists(fresh); delay += length / 12) {
            {
                const Game game(folder, CatalogueUrl(publisher.Address(), version));
                std::this_thread::sleep_for(delay);
            }
            killsInTime += !fs::exists(fresh);
            const fs::path newest =
                fs::exists(fresh) ? fresh : games / ("games_media_" + std::to_string(version - 1));
            ASSERT_EQ(ContentsOf(newest), whole) << "killed after " << delay.count() << " s";
        }
    }
    EXPECT_GT(killsInTime, 2);
    const Game last(folder, CatalogueUrl(publisher.Address(), 3));
    EXPECT_FALSE(fs::exists(games.parent_path() / "games.part")) << "leftovers go at the next start";
}

}
