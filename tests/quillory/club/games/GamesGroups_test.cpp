#include "quillory/club/games/groups/GamesGroups.h"

#include "engine/ui/Image.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/games/groups/AccentColor.h"
#include "quillory/club/games/groups/GameViews.h"
#include "quillory/club/games/pages/GamesTabMoreView.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace Quillory::Subscription::UI {
namespace {

using testing::ElementsAre;

class GamesGroups : public ClubStage {
protected:
    GamesGroups() { Turn(UPRIGHT_PHONE); }

    BaseGamesGroup& Make(const std::string& name) {
        return engine::Instantiate(engine::Templates::Load("club/games/" + name), &page)
            .Get<BaseGamesGroup>();
    }
    /// Games that lack nothing.
    std::vector<GamesTabGame*> Games(int count) {
        for (int i = 0; i < count; ++i) {
            GamesTabGame& game = *games.emplace_back(std::make_unique<GamesTabGame>());
            game.id = i;
            for (const auto text :
                 {&GamesTabGame::title, &GamesTabGame::large_icon, &GamesTabGame::top_games_image,
                  &GamesTabGame::new_games_image, &GamesTabGame::new_content_image,
                  &GamesTabGame::new_content_title, &GamesTabGame::new_content_description_short})
                game.*text = "a";
        }
        std::vector<GamesTabGame*> list;
        for (const auto& game : games) list.push_back(game.get());
        return list;
    }
    static std::vector<engine::SceneObject*> TilesOf(const BaseGamesGroup& group) {
        std::vector<engine::SceneObject*> tiles;
        for (engine::SceneObject* tile : group.ScrollRect().content->Children())
            if (tile->IsActive()) tiles.push_back(tile);
        return tiles;
    }

    std::vector<std::unique_ptr<GamesTabGame>> games;
};

}

TEST_F(GamesGroups, ShowOnlyGamesThatHaveWhatTheyShowOfThem) {
    using Text = std::string GamesTabGame::*;
    const std::pair<const char*, std::vector<Text>> kinds[] = {
        {"all-games", {&GamesTabGame::title, &GamesTabGame::large_icon}},
        {"recommended-games", {&GamesTabGame::title, &GamesTabGame::large_icon}},
        {"single-list", {&GamesTabGame::title, &GamesTabGame::large_icon}},
        {"top-games", {&GamesTabGame::title, &GamesTabGame::large_icon, &GamesTabGame::top_games_image}},
        {"new-games", {&GamesTabGame::title, &GamesTabGame::large_icon, &GamesTabGame::new_games_image}},
        {"new-content",
         {&GamesTabGame::title, &GamesTabGame::large_icon, &GamesTabGame::new_content_image,
          &GamesTabGame::new_content_title, &GamesTabGame::new_content_description_short}},
    };
    for (const auto& [name, needed] : kinds) {
        SCOPED_TRACE(name);
        BaseGamesGroup& group = Make(name);
        games.clear();
        std::vector<GamesTabGame*> list = Games(static_cast<int>(needed.size()) + 1);
        for (std::size_t i = 0; i < needed.size(); ++i) list[i]->*needed[i] = " ";
        group.Setup(list, "Games");
        EXPECT_THAT(list, ElementsAre(games.back().get()));
        EXPECT_EQ(TilesOf(group).size(), 1);
        EXPECT_EQ(group.HeaderText(), "Games");

        group.Dispose();
        list.clear();
        group.Setup(list, "Games");
        EXPECT_FALSE(group.Object().IsActive());
    }
}

TEST_F(GamesGroups, UseTheirTilesAgainInTheSameOrder) {
    BaseGamesGroup& group = Make("top-games");
    auto list = Games(4);
    group.Setup(list, "");
    const auto first = TilesOf(group);
    group.Dispose();
    EXPECT_THAT(TilesOf(group), testing::IsEmpty());
    group.Setup(list, "");
    EXPECT_EQ(TilesOf(group), first);
    EXPECT_EQ(first[2]->name, "Game_2");
}

TEST_F(GamesGroups, AllGamesStandInTwoColumnsUnlessThereIsOne) {
    BaseGamesGroup& group = Make("all-games");
    auto& grid = group.ScrollRect().content->Get<engine::GridLayout>();
    for (const auto& [count, columns] : {std::pair(1, 1), {2, 2}, {5, 2}}) {
        games.clear();
        auto list = Games(count);
        group.Setup(list, "");
        EXPECT_EQ(grid.columns, columns);
        group.Dispose();
    }
}

TEST_F(GamesGroups, TheSingleListColoursItsTilesInTurn) {
    auto& group = static_cast<SingleSelectionGroup&>(Make("single-list"));
    auto list = Games(10);
    group.Setup(list, "");
    const auto colorOf = [&](std::size_t i) {
        return TilesOf(group)[i]->Child("Face/Ground")->Get<engine::Image>().GetColor();
    };
    EXPECT_EQ(colorOf(0), (engine::Color{0.98f, 0.92f, 1, 1}));
    EXPECT_EQ(colorOf(8), colorOf(0));
    EXPECT_EQ(colorOf(9), colorOf(1));
    EXPECT_NE(colorOf(1), colorOf(0));

    std::vector<std::string> heard;
    group.GameClicked.Add(engine::Forever, [&](BaseGameView&) { heard.emplace_back("game"); });
    group.DownloadClicked.Add(engine::Forever, [&](OneSelectionGameView& tile) {
        heard.push_back("download " + std::to_string(tile.Game()->id));
    });
    RunFrames(2);
    const engine::SceneObject& button = *TilesOf(group)[1]->Child("Face/Download");
    Tap(engine::vec2(button.ToWorld(engine::vec3(button.LocalRect().Centre(), 0))));
    EXPECT_THAT(heard, ElementsAre("download 1"));
}

TEST_F(GamesGroups, ARowSlidesOnceToShowThatThereIsMore) {
    BaseGamesGroup& group = Make("recommended-games");
    const engine::SceneObject& content = *group.ScrollRect().content;
    const auto place = [&] { return content.Placement().anchoredPosition.x; };
    const auto show = [&](int count) {
        group.Dispose();
        games.clear();
        auto list = Games(count);
        group.Setup(list, "");
        RunFrames(3);
    };
    // Tiles of 240 with gaps of 20 between margins of 56 on a screen of 1080: 5 are 312 wider, 6 are 572.
    show(5);
    EXPECT_EQ(place(), 0);
    show(6);
    EXPECT_LT(place(), -400);
    RunFor(0.8);
    const float underway = place();
    EXPECT_GT(underway, -400);
    EXPECT_LT(underway, -100);
    Press(engine::vec2(group.ScrollRect().Object().ToWorld({20, -20, 0})));
    const float held = place();
    RunFor(0.3);
    EXPECT_EQ(place(), held) << "a finger stops it where it is";
    Release();
    show(6);
    EXPECT_EQ(place(), held) << "it has been seen";
    SubscriptionRoot::OnClosed();
    RunFrames(2);
    EXPECT_LT(place(), -400);
    RunFor(2);
    EXPECT_EQ(place(), 0);
}

TEST_F(GamesGroups, AFullListTakesThePlaceOfTheOneBefore) {
    auto& list =
        engine::Instantiate(engine::Templates::Load("club/games/more-page"), &page).Get<GamesTabMoreView>();
    int disposed = 0;
    list.OnDispose.Add(engine::Forever, [&] { ++disposed; });
    const engine::SceneObject& prefab = engine::Templates::Load("club/games/card-tile");
    const engine::SceneObject& content = *list.Object().Child("Scroll/Content");
    const auto all = Games(100);
    list.Setup(all, prefab, nullptr, "All", GamesTabGroupType::All);
    RunFrames(30);
    EXPECT_EQ(content.Children().size(), 100);
    EXPECT_EQ(disposed, 0);
    list.Setup({all[3], all[1]}, prefab, nullptr, "Two", GamesTabGroupType::Top);
    RunFrames(2);
    ASSERT_EQ(content.Children().size(), 2);
    EXPECT_EQ(content.Children()[0]->name, "Game_3");
    EXPECT_EQ(disposed, 1);
    list.Setup({}, prefab, nullptr, "None", GamesTabGroupType::Top);
    EXPECT_FALSE(list.Object().IsActive());
}

TEST(AccentColorOfGames, ReadsWhatWebPagesWrite) {
    const std::pair<const char*, std::optional<engine::Color>> cases[] = {
        {"#ff0000", engine::Color{1, 0, 0, 1}},
        {"#0f0", engine::Color{0, 1, 0, 1}},
        {"#00f0", engine::Color{0, 0, 1, 0}},
        {"#ffffff00", engine::Color{1, 1, 1, 0}},
        {"red", engine::Color{1, 0, 0, 1}},
        {"", {}},
        {"#12345", {}},
        {"ff0000", {}},
        {"#ggg", {}},
        {"reddish", {}},
    };
    for (const auto& [text, color] : cases) EXPECT_EQ(AccentColor(text), color) << text;
}

}
