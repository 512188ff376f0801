#include "engine/authored/Record.h"
#include "engine/drawing/Picture.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/club/catalogue/media/MediaStage.h"

namespace Quillory::Subscription {
namespace {

using testing::ElementsAre;

class Catalogue : public MediaStage {
protected:
    static std::shared_ptr<GamesTabAssets> Read(const std::string& text) {
        return GamesTabAssets::ManualConstructor(SubscriptionAssets::GamesPath(), text, {});
    }
    static std::vector<int> Ids(const std::vector<GamesTabGame*>& games) {
        std::vector<int> ids;
        for (const GamesTabGame* game : games) ids.push_back(game->id);
        return ids;
    }
};

}

TEST_F(Catalogue, LeavesOutTheRunningAppOnce) {
    const std::string own = R"("bundle_id": ")" + SystemUtils::GetBundleID() + "\"";
    const std::string text = R"({"apps": [{"id": 1, )" + own + R"(}, {"id": 2}, {"id": 3, )" + own +
                             R"(}], "new_content": [3, 2]})";
    const auto catalogue = Read(text);
    EXPECT_EQ(catalogue->apps.size(), 2);
    EXPECT_THAT(Ids(catalogue->GetGamesFromIDs({3, 2, 1, 2})), ElementsAre(2, 1, 2));
    SubscriptionDataConfig::settings = SubscriptionSettings{.show_current_game_in_games_tab = true};
    EXPECT_EQ(Read(text)->apps.size(), 3);
}

TEST_F(Catalogue, FindsGamesByWhatAParentTypes) {
    const auto catalogue = Read(R"({"top_games_full": [5], "apps": [
        {"id": 1, "title": "The Zoo of Tales", "subtitle": "Abc for all"},
        {"id": 2, "title": "Farm", "subtitle": "Like a zoo"},
        {"id": 3, "title": "Zoo", "subtitle": "Zoo"},
        {"id": 4, "title": "Zoos"},
        {"id": 5, "title": "A very long name of a zoo"}]})");
    const std::pair<const char*, std::vector<int>> cases[] = {
        {"", {}},
        {"z", {}},
        {"zo", {}},
        {"zoo", {3, 5, 4, 1, 2}},
        {"  z!O-o ", {3, 5, 1, 4, 2}},
        {"Ab!c", {1}},
        {"zoo farm", {2, 3, 5, 1, 4}},
        {"cat", {}},
    };
    for (const auto& [term, found] : cases)
        EXPECT_EQ(Ids(catalogue->GetSearchedGameResults(term)), found) << term;
    EXPECT_FLOAT_EQ(GamesTabAssets::CalculateStringSimilarity("Zoo", "zoo"), 1 - 1 / 3.0f);
    EXPECT_FLOAT_EQ(GamesTabAssets::CalculateStringSimilarity("", ""), 1);
    EXPECT_EQ(GamesTabAssets::ComputeLevenshteinDistance("kitten", "sitting"), 3);
}

TEST_F(Catalogue, HoldsAPictureUntilTheLastPageHasReleasedIt) {
    Load(1);
    GamesTabAssets& catalogue = *SubscriptionAssets::GamesTab;
    GamesTabGame* const game = catalogue.GetGameByID(7);
    const auto resolve = [&] {
        const Task<> resolved = catalogue.ResolveAssets();
        ASSERT_TRUE(RunUntil([&] { return resolved.IsDone(); }));
    };
    catalogue.TryLoadAsset(game, GamesTabAssetType::Icon);
    catalogue.TryLoadAsset(game, GamesTabAssetType::Icon);
    catalogue.TryUnloadAsset(game, GamesTabAssetType::Icon);
    EXPECT_TRUE(catalogue.IsLoading());
    resolve();
    RunFor(0.3);
    ASSERT_TRUE(game->IconTexture);
    EXPECT_EQ(game->IconTexture->Size(), engine::ivec2(256, 256));
    catalogue.TryUnloadAsset(game, GamesTabAssetType::Icon);
    EXPECT_FALSE(game->IconTexture);

    // Pages that close before their pictures have come leave nothing behind.
    const Task<> page = catalogue.LoadMainPageAssets();
    catalogue.UnloadMainPageAssets();
    resolve();
    RunFor(0.3);
    for (const GamesTabGame& one : catalogue.apps) EXPECT_FALSE(one.IconTexture) << one.title;
}

TEST_F(Catalogue, HasRoomForTheIconsOfFiveHundredGamesWhateverElseAPageShows) {
    const auto paint = [](const std::string& name, engine::ivec2 size) {
        const auto bytes = static_cast<std::size_t>(4 * size.x * size.y);
        engine::SavePng({size, std::vector<std::uint8_t>(bytes, 255)},
                        SubscriptionAssets::GamesPath() / name);
    };
    paint("icon", {300, 300});
    paint("wide", {768, 432});
    const auto copy = [](const std::string& name, int id) {
        const std::string copied = name + std::to_string(id);
        const auto folder = SubscriptionAssets::GamesPath();
        std::filesystem::create_hard_link(folder / name, folder / copied);
        return copied;
    };
    GamesTabAssets made;
    for (int id = 1; id <= 500; ++id) {
        GamesTabGame& game = made.apps.emplace_back();
        game.id = id;
        game.large_icon = copy("icon", id);
        if (id <= 25) game.top_games_image = copy("wide", id);
        made.top_games_full.push_back(id);
    }
    const auto catalogue = Read(engine::WriteRecord(made).Write());
    const Task<> loaded = catalogue->LoadMoreGamesViewAssets(GamesTabGroupType::Top);
    ASSERT_TRUE(RunUntil([&] { return loaded.IsDone(); }));
    for (const GamesTabGame& game : catalogue->apps) ASSERT_TRUE(game.IconTexture) << game.id;
    EXPECT_EQ(catalogue->apps[0].IconTexture->Size(), engine::ivec2(256, 256));
    const auto hasPicture = [](const GamesTabGame& game) { return bool(game.TopGamesTexture); };
    EXPECT_EQ(std::ranges::count_if(catalogue->apps, hasPicture), 20);
}

TEST_F(Catalogue, IsCutToWhatAPageCanHold) {
    std::string apps, ids;
    for (int id = 1; id <= 600; ++id) {
        apps += R"({"id": )" + std::to_string(id) + R"(, "title": "Zoo"},)";
        ids += std::to_string(id) + ",";
    }
    ids.pop_back();
    const std::string title = std::string(99, 'a') + "\u00e4" + std::string(100'000, 'b');
    const auto catalogue = Read(R"({"top_games_short": [)" + ids + R"(], "top_games_full": [)" + ids +
                                R"(], "apps": [{"id": 7000, "similar_games": [)" + ids + R"(], "title": ")" +
                                title + "\"}," + apps + R"({"id": 601}]})");
    EXPECT_EQ(catalogue->apps.size(), 500);
    EXPECT_EQ(catalogue->apps[0].title, title.substr(0, 101));
    EXPECT_EQ(catalogue->apps[0].similar_games.size(), 30);
    EXPECT_EQ(catalogue->apps[1].title, "Zoo");
    EXPECT_EQ(catalogue->top_games_short.size(), 30);
    EXPECT_EQ(catalogue->top_games_full.size(), 500);
    for (const char* cut : {"602 games of apps", "600 games of top_games_short", "similar_games of game 7000",
                            "letters of title of game 7000"})
        EXPECT_THAT(log, testing::HasSubstr(cut));
}

TEST_F(Catalogue, LoadsNoPictureFromOutsideItsFolder) {
    engine::Files::Write(engine::DataFolder::Persistent() / "secret.png", "");
    const auto catalogue =
        Read(R"({"apps": [{"large_icon": "../../secret.png", "top_games_image": "/etc/x.png",
                                              "new_games_image": " "}]})");
    for (const auto type : {GamesTabAssetType::Icon, GamesTabAssetType::Top, GamesTabAssetType::New,
                            GamesTabAssetType::Updated, GamesTabAssetType::Screenshot}) {
        catalogue->TryLoadAsset(&catalogue->apps[0], type);
        EXPECT_FALSE(catalogue->IsLoading());
    }
}

}
