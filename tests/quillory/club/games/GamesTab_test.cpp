#include "quillory/club/games/pages/GamesTab.h"

#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/games/GamesTabStage.h"

namespace Quillory::Subscription::UI {
namespace {

using testing::ElementsAre;

class TheGamesTab : public GamesTabStage {
protected:
    TheGamesTab() {
        SubscriptionQuilPulseAnalytics::OnEvent.Add(
            engine::Forever, [this](const SubscriptionQuilPulseAnalytics::PanelEvent& event) {
                events.push_back(event.action + " " + event.category.value_or("-"));
            });
    }
    ~TheGamesTab() override { SubscriptionQuilPulseAnalytics::OnEvent.Clear(); }

    static engine::SceneObject& Page() { return *Get("GamesTabMainView").Child("Scroll/Content"); }
    static engine::SceneObject& Row(std::string_view group) { return *Get(group).Child("Row/Content"); }
    static engine::vec2 PlaceOf(const engine::SceneObject& content) {
        return content.Placement().anchoredPosition;
    }
    static std::vector<std::string> TilesOf(const engine::SceneObject& content) {
        std::vector<std::string> names;
        for (const engine::SceneObject* tile : content.Children())
            if (tile->IsActive()) names.push_back(tile->name);
        return names;
    }
    /// Lets what still loads arrive and be released.
    static void Settle() {
        ASSERT_TRUE(RunUntil([] { return !SubscriptionAssets::GamesTab->IsLoading(); }));
        for (int i = 0; i < 3; ++i) Await(Pause());
    }
    static int PicturesInMemory() {
        int count = 0;
        for (const GamesTabGame& game : SubscriptionAssets::GamesTab->apps)
            count += (game.IconTexture ? 1 : 0) + (game.TopGamesTexture ? 1 : 0) +
                     (game.NewGamesTexture ? 1 : 0) + (game.NewContentTexture ? 1 : 0);
        return count;
    }

    static void HideAndShow() {
        engine::SceneObject& tab = Get("GamesTab");
        tab.SetActive(false);
        tab.SetActive(true);
    }

    std::vector<std::string> events;

private:
    static Task<int> Pause() {
        co_await Delay(0.11);
        co_return 0;
    }
};

}

TEST_F(TheGamesTab, LeadsFromItsRowsToTheFullListToAGameAndBack) {
    Open();
    EXPECT_THAT(TilesOf(Row("TopGames")), ElementsAre("Game_2", "Game_3", "Game_4"));
    TapOn(*Get("Shortcuts").Child("New"));
    RunFor(0.6);
    const engine::vec2 place = PlaceOf(Page());
    EXPECT_GT(place.y, 100);

    TapOn(*Get("NewGames").Child("Header/More"));
    ASSERT_TRUE(RunUntil([] { return IsShown("GamesTabMoreView"); }));
    EXPECT_FALSE(IsShown("GamesTabMainView"));
    const engine::SceneObject& list = *Get("GamesTabMoreView").Child("Scroll/Content");
    EXPECT_THAT(TilesOf(list), ElementsAre("Game_3", "Game_5", "Game_6", "Game_7", "Game_9", "Game_12"));
    RunFrames(2);

    events.clear();
    TapOn(*list.Child("Game_5"));
    EXPECT_THAT(events, ElementsAre("opened_game_card 105"));
    ASSERT_TRUE(RunUntil([] { return IsShown("GamesTabDetailsView"); }));
    TapOn(*Get("GamesTabDetailsView").Child("Back"));
    EXPECT_FALSE(IsShown("GamesTabDetailsView"));
    EXPECT_FALSE(IsShown("GamesTabMainView"));
    RunFor(0.4);
    TapOn(*Get("GamesTabMoreView").Child("Back"));
    EXPECT_TRUE(IsShown("GamesTabMainView"));
    EXPECT_EQ(PlaceOf(Page()), place);

    SubscriptionRoot::Close({}, false);
    Settle();
    EXPECT_EQ(PicturesInMemory(), 0);
}

TEST_F(TheGamesTab, AFingerMovesThePageOrARowAndNeverOpensAGame) {
    Open();
    const struct {
        const char* row;
        engine::vec2 way;
        bool movesPage;
    } cases[] = {
        {"TopGames", {30, 400}, true}, {"TopGames", {-400, 30}, false}, {"NewContent", {-300, -200}, false}};
    events.clear();
    for (const auto& [row, way, movesPage] : cases) {
        SCOPED_TRACE(testing::Message() << row << " " << way.x << " " << way.y);
        Get("GamesTabMainView").Child("Scroll")->Get<engine::ScrollView>().Halt();
        Page().SetAnchoredPosition({0, 300});
        Row(row).SetAnchoredPosition({-100, 0});
        RunFrames(2);
        const engine::vec2 start = CentreOf(Get(row));
        Press(start);
        Slide(start, way * 0.5f);
        // The rest of the way goes in the other direction.
        Slide(start + way * 0.5f, engine::vec2(way.y, way.x));
        EXPECT_EQ(PlaceOf(Page()).y != 300, movesPage);
        EXPECT_EQ(PlaceOf(Row(row)).x != -100, !movesPage);
        Release();
        RunFor(0.3);
    }
    EXPECT_THAT(events, testing::IsEmpty());
    EXPECT_TRUE(IsShown("GamesTabMainView"));
}

TEST_F(TheGamesTab, HoldsStillUnderAFinger) {
    Open();
    const engine::vec2 start = CentreOf(Get("NewGames"));
    Press(start);
    Slide(start, {0, 300});
    Release();
    ASSERT_NE(PlaceOf(Page()).y, 0);
    TapOn(*Get("Shortcuts").Child("All"));
    RunFor(0.2);
    Press(CentreOf(Get("NewContent")));
    const float held = PlaceOf(Page()).y;
    RunFor(0.3);
    EXPECT_EQ(PlaceOf(Page()).y, held);
    Release();
}

TEST_F(TheGamesTab, ShortcutsScrollAsFarAsThePageGoes) {
    Open();
    const auto& view = *Page().Parent();
    const float end = Page().LocalRect().size.y - view.LocalRect().size.y;
    const std::pair<const char*, std::function<float()>> cases[] = {
        {"New", [] { return -Get("NewGames").Placement().anchoredPosition.y - 40; }},
        {"All", [&] { return end; }},
        {"All", [&] { return end; }},
        {"Top", [] { return -Get("TopGames").Placement().anchoredPosition.y - 40; }},
    };
    for (const auto& [name, place] : cases) {
        Get("Shortcuts")
            .Child(name)
            ->Get<BasicButton>()
            .OnClick(Get("Shortcuts").Child(name)->Get<BasicButton>());
        RunFor(0.6);
        EXPECT_NEAR(PlaceOf(Page()).y, place(), 0.5f) << name;
    }
}

TEST_F(TheGamesTab, ShowsEachGameOnceHoweverOftenItIsHiddenWhileItLoads) {
    SubscriptionRoot::Open(ContentTabType::Games);
    HideAndShow();
    HideAndShow();
    ASSERT_TRUE(RunUntil([] { return IsShown("TopGames"); }));
    Settle();
    EXPECT_THAT(TilesOf(Row("TopGames")), ElementsAre("Game_2", "Game_3", "Game_4"));

    // A game that was asked for before does not open either.
    TapOn(*Row("TopGames").Child("Game_2"));
    HideAndShow();
    Settle();
    EXPECT_FALSE(IsShown("GamesTabDetailsView"));
    SubscriptionRoot::Close({}, false);
    Settle();
    EXPECT_EQ(PicturesInMemory(), 0);
}

TEST_F(TheGamesTab, OpensAGameForTheRestOfTheProgram) {
    SubscriptionRoot::OpenSpecificGameInGamesTab(SubscriptionButtonPlacement::intro, {}, 107);
    ASSERT_TRUE(RunUntil([] { return IsShown("GamesTabDetailsView"); }));
    EXPECT_FALSE(IsShown("GamesTabMainView"));
    // The running game is not in the catalogue.
    SubscriptionRoot::OpenSpecificGameInGamesTab(SubscriptionButtonPlacement::intro, {}, 101);
    EXPECT_THAT(log, testing::HasSubstr("Couldn't find game by app id '101'"));
}

TEST_F(TheGamesTab, SearchOpensOnlyOverTheList) {
    Open();
    const auto search = [] { return Get("GamesTabMainView").Child("Scroll/Content/Header/Top/Search"); };
    TapOn(*search());
    ASSERT_TRUE(RunUntil([] { return IsShown("GamesTabSearchView"); }));
    EXPECT_FALSE(IsShown("GamesTabMainView"));
    Get("GamesTabSearchView").SetActive(false);
    EXPECT_TRUE(IsShown("GamesTabMainView"));
}

TEST_F(TheGamesTab, CanBeASingleListWithDownloads) {
    engine::SceneObject& tab =
        engine::Instantiate(engine::Templates::Load("club/Prefabs/games-tab-one-selection"),
                            SubscriptionRoot::MainCanvasTransform());
    ASSERT_TRUE(RunUntil([] { return IsShown("SingleList"); }));
    RunFrames(3);
    const engine::SceneObject& list = *Get("SingleList").Child("List/Content");
    EXPECT_EQ(TilesOf(list).size(), 11);

    TapOn(*list.Child("Game_2"));
    ASSERT_TRUE(RunUntil([] { return IsShown("GamesTabDetailsView"); }));
    EXPECT_FALSE(IsShown("GamesTabOneSelectionMainView"));
    TapOn(*Get("GamesTabDetailsView").Child("Back"));
    EXPECT_TRUE(IsShown("GamesTabOneSelectionMainView"));

    events.clear();
    TapOn(*list.Child("Game_2/Face/Download"));
    EXPECT_THAT(events, ElementsAre("clicked_download 102"));
    EXPECT_FALSE(IsShown("GamesTabDetailsView"));

    tab.SetActive(false);
    Settle();
    EXPECT_EQ(PicturesInMemory(), 0);
}

}
