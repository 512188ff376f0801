#include "quillory/club/games/details/GamesTabDetailsView.h"
#include "quillory/club/games/PagesStage.h"

namespace Quillory::Subscription::UI {
namespace {

using testing::ElementsAre;

class Details : public PagesStage {
protected:
    Details() {
        SubscriptionDataConfig::settings =
            SubscriptionSettings{.game_details_view_large_screenshots_enabled = true};
        page.ScreenshotClicked.Add(engine::Forever, [this](const ScreenshotClickEventArgs& args) {
            const auto& all = args.AllScreenshots;
            tapped = {static_cast<int>(all.size()),
                      static_cast<int>(std::ranges::find(all, args.ClickedScreenshot) - all.begin())};
        });
    }

    ~Details() override { page.Object().DestroyNow(); }

    GamesTabGame& Game(int id) const { return *catalogue->GetGameByID(id); }
    /// As the tab does.
    void Show(GamesTabGame& game) {
        Await(catalogue->LoadGameDetailsViewAssets(game));
        page.Setup(catalogue, game);
        page.OnDispose.Add(engine::Forever, [this, &game] {
            released.push_back(game.id);
            catalogue->UnloadGameDetailsViewAssets(game);
        });
    }
    void Arrive(GamesTabGame& game) {
        ASSERT_TRUE(RunUntil([&] { return !game.ScreenshotZipLoading(); }));
        ASSERT_TRUE(RunUntil([&] { return Row().first == Row().second; }));
    }
    /// Places in the row, and how many of them have a picture.
    std::pair<int, int> Row() const {
        std::pair<int, int> row;
        const engine::SceneObject& content = *page.Object().Child("Scroll/Content/Screenshots/Content");
        if (!content.IsActiveInHierarchy()) return row;
        for (const engine::SceneObject* tile : content.Children()) {
            row.first += tile->IsActive();
            row.second += tile->IsActive() && !tile->Child("Waiting")->IsActive();
        }
        return row;
    }
    /// Their names; each stands to the right of the one before.
    std::vector<std::string> SimilarGames() const {
        std::vector<std::string> names;
        float end = 0;
        for (const engine::SceneObject* tile :
             page.Object().Child("Scroll/Content/SimilarGames/Row/Content")->Children()) {
            if (!tile->IsActive()) continue;
            names.push_back(tile->name);
            EXPECT_GT(tile->LocalPosition().x, end) << tile->name;
            end = tile->LocalPosition().x + tile->LocalRect().size.x;
        }
        return names;
    }

    std::shared_ptr<GamesTabAssets> catalogue = LoadCatalogue();
    GamesTabDetailsView& page = Make<GamesTabDetailsView>("details-page");
    std::vector<int> released;
    std::pair<int, int> tapped;
};

}

TEST_F(Details, KeepsPlacesForScreenshotsThatAreOnTheirWay) {
    // Later than the pictures that the page waits for.
    publisher.Plan("/catalogue/links", "late", {{"seconds", "1"}});
    const struct {
        int game;
        std::pair<int, int> before, after;
    } cases[] = {{7, {5, 0}, {3, 3}}, {9, {5, 0}, {7, 7}}, {8, {0, 0}, {0, 0}}, {7, {3, 0}, {3, 3}}};
    for (const auto& [id, before, after] : cases) {
        Show(Game(id));
        EXPECT_EQ(Row(), before) << id;
        Arrive(Game(id));
        EXPECT_EQ(Row(), after) << id;
    }
}

TEST_F(Details, ATappedScreenshotComesWithAllOthers) {
    Show(Game(9));
    Arrive(Game(9));
    TapOn("Screenshot");
    EXPECT_EQ(tapped, std::pair(7, 0));

    SubscriptionDataConfig::settings->game_details_view_large_screenshots_enabled = false;
    tapped = {};
    Show(Game(9));
    Arrive(Game(9));
    TapOn("Screenshot");
    EXPECT_EQ(tapped, std::pair(0, 0));
}

TEST_F(Details, LetsGoOfOneGameBeforeItShowsTheNext) {
    Game(7).similar_games = {2, 7, 8, 99};
    Show(Game(7));
    RunFrames(1);
    EXPECT_THAT(SimilarGames(), ElementsAre("Game_2", "Game_8"));
    Arrive(Game(7));
    const Ref<engine::Texture> icon = Game(7).IconTexture;
    ASSERT_TRUE(icon);

    Show(Game(9));
    RunFrames(1);
    EXPECT_THAT(SimilarGames(), ElementsAre("Game_2", "Game_12"));
    EXPECT_THAT(released, ElementsAre(7));
    EXPECT_FALSE(icon);
    EXPECT_TRUE(Game(9).IconTexture);
    TapOn("Back");
    EXPECT_FALSE(page.Object().IsActive());
    EXPECT_THAT(released, ElementsAre(7, 9));
    EXPECT_FALSE(Game(9).IconTexture);
    // What arrives now finds nobody.
    Arrive(Game(9));
    EXPECT_EQ(Row(), std::pair(0, 0));
}

}
