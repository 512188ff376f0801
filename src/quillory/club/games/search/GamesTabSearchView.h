#pragma once
#include <memory>

#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/games/GamesTabPage.h"

namespace engine {
class InputField;
class ScrollView;
}

namespace Quillory::Subscription::UI {

class BaseGamesGroup;
class BasicButton;
class NoSearchResultsGroup;
class SearchedGamesGroup;
class SimpleVerticalLayout;

/// Finds games while a parent types.
class GamesTabSearchView : public GamesTabPage {
public:
    /// Opens with an empty field that takes the keyboard. The icons of all games have been loaded.
    void Setup(std::shared_ptr<GamesTabAssets> newAssets);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static bool SearchStringValid(const std::string& text);
    static bool GameAssetsValid(const GamesTabGame& game);
    void UpdateResults(const std::string& text);

    Ref<engine::ScrollView> rootScrollRect;
    Ref<SimpleVerticalLayout> scrollVerticalLayout;
    float resultsFoundSpacing = 80;
    float resultsFoundTopSpacing = 60;
    Ref<BasicButton> backButton;
    Ref<SearchedGamesGroup> searchedGamesGroup;
    Ref<NoSearchResultsGroup> noSearchResultsGroup;
    Ref<BaseGamesGroup> recommendedGamesGroup;
    Ref<SimpleVerticalLayout> recommendedGamesVerticalLayout;
    float recommendedGamesValidStringTopPadding = 40;
    /// Above the recommended games, while something is searched.
    Ref<engine::SceneObject> recommendedGamesSeparator;
    Ref<engine::InputField> searchField;
    std::shared_ptr<GamesTabAssets> assets;
};

}
