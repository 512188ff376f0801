#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/club/games/PagesStage.h"
#include "quillory/club/games/search/GamesTabSearchView.h"
#include "quillory/club/layout/SimpleLayout.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {
namespace {

using testing::ElementsAre;

class Search : public PagesStage {
protected:
    /// The names of the games that were found.
    std::vector<std::string> Found() const {
        std::vector<std::string> names;
        const engine::SceneObject& games = *content.Child("Found/Games");
        if (!games.IsActiveInHierarchy()) return names;
        for (const engine::SceneObject* tile : games.Children())
            if (tile->IsActive()) names.push_back(tile->name);
        return names;
    }
    bool SaysNothingWasFound() const { return content.Child("NothingFound")->IsActiveInHierarchy(); }
    engine::InputField& Field() const {
        return page.Object().Child("SearchField")->Get<engine::InputField>();
    }

    std::shared_ptr<GamesTabAssets> catalogue = LoadCatalogue();
    GamesTabSearchView& page = Make<GamesTabSearchView>("search-page");
    engine::SceneObject& content = *page.Object().Child("Scroll/Content");
};

}

TEST_F(Search, FollowsWhatIsTyped) {
    catalogue->GetGameByID(8)->title = " ";  // "Rhythm for small hands"
    const struct {
        const char* text;
        std::vector<std::string> found;
        bool saysNothing;
        float spacing, topPadding, recommendedPadding;
    } cases[] = {
        {"zo", {}, false, 0, 40, 0},      {"zoo", {"Game_7"}, false, 80, 60, 40},
        {"   ", {}, false, 0, 40, 0},     {"?!.", {}, true, 40, 40, 40},
        {"rhythm", {}, true, 40, 40, 40}, {"school star", {"Game_9", "Game_11"}, false, 80, 60, 40},
        {"", {}, false, 0, 40, 0},
    };
    page.Setup(catalogue);
    for (const auto& [text, found, saysNothing, spacing, topPadding, recommendedPadding] : cases) {
        Field().SelectAll();
        Field().SetText(text);
        RunFrames(1);
        EXPECT_THAT(Found(), testing::UnorderedElementsAreArray(found)) << text;
        EXPECT_EQ(SaysNothingWasFound(), saysNothing) << text;
        EXPECT_EQ(content.Get<SimpleVerticalLayout>().Spacing(), spacing) << text;
        EXPECT_EQ(content.Get<SimpleVerticalLayout>().TopPadding(), topPadding) << text;
        const engine::SceneObject& recommended = *content.Child("Recommended");
        EXPECT_EQ(recommended.Child("Column")->Get<SimpleVerticalLayout>().TopPadding(), recommendedPadding);
        EXPECT_EQ(recommended.Child("Line")->IsActive(), !found.empty() || saysNothing) << text;
    }
}

TEST_F(Search, ShowsEachRecommendedGameOnceHoweverOftenItIsOpened) {
    page.Setup(catalogue);
    page.Setup(catalogue);
    const auto tiles = content.Child("Recommended/Column/SimilarGames/Row/Content")->Children();
    EXPECT_EQ(std::ranges::count_if(tiles, &engine::SceneObject::IsActive),
              catalogue->recommended_for_you_short.size());
}

TEST_F(Search, TakesTheKeyboardAndForgetsTheTextWhenItCloses) {
    SubscriptionLocalizationManager::SetUIBindings(
        engine::Json::Parse(R"({"no_results_label": "*SEARCH_STRING*? No *SEARCH_STRING*."})"));
    std::vector<int> opened;
    page.GameClicked.Add(engine::Forever, [&](GamesTabGame& game) { opened.push_back(game.id); });
    for (int opening = 0; opening < 2; ++opening) {
        page.Setup(catalogue);
        EXPECT_EQ(Field().GetText(), "");
        engine::Keyboard::Type("zoo<b>");
        RunFrames(1);
        ASSERT_TRUE(SaysNothingWasFound());
        EXPECT_EQ(content.Child("NothingFound/Text")->Get<engine::Label>().GetText(), "zoo<b>? No zoo<b>.");
        for (int i = 0; i < 3; ++i) engine::Keyboard::Press({.key = engine::Key::Backspace});
        RunFrames(2);
        EXPECT_THAT(Found(), ElementsAre("Game_7"));
        TapOn("Game_7");
        TapOn("Back");
        EXPECT_FALSE(page.Object().IsActive());
    }
    EXPECT_THAT(opened, ElementsAre(7, 7));
}

}
