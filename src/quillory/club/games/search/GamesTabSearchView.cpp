#include "quillory/club/games/search/GamesTabSearchView.h"

#include "engine/text/Utf8.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/games/groups/BaseGamesGroup.h"
#include "quillory/club/games/groups/FilledTexts.h"
#include "quillory/club/games/search/NoSearchResultsGroup.h"
#include "quillory/club/games/search/SearchedGamesGroup.h"
#include "quillory/club/layout/SimpleLayout.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<GamesTabSearchView> registered{"GamesTabSearchView"};

/// In UTF-16 units.
constexpr std::size_t SHORTEST_SEARCH = 3;
/// Between the blocks of the page, and above them, while no games are found.
constexpr float NOTHING_FOUND_SPACING = 40;

}

void GamesTabSearchView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rootScrollRect", rootScrollRect);
    field("scrollVerticalLayout", scrollVerticalLayout);
    field("resultsFoundSpacing", resultsFoundSpacing);
    field("resultsFoundTopSpacing", resultsFoundTopSpacing);
    field("backButton", backButton);
    field("searchedGamesGroup", searchedGamesGroup);
    field("noSearchResultsGroup", noSearchResultsGroup);
    field("recommendedGamesGroup", recommendedGamesGroup);
    field("recommendedGamesVerticalLayout", recommendedGamesVerticalLayout);
    field("recommendedGamesValidStringTopPadding", recommendedGamesValidStringTopPadding);
    field("recommendedGamesSeparator", recommendedGamesSeparator);
    field("searchField", searchField);
}

void GamesTabSearchView::OnWake() {
    const auto clicked = [this](BaseGameView& tile) { GameClicked(*tile.Game()); };
    Listen(searchedGamesGroup->GameClicked, clicked);
    Listen(recommendedGamesGroup->GameClicked, clicked);
    Listen(backButton->OnClick, [this](BasicButton&) { Object().SetActive(false); });
}

void GamesTabSearchView::OnEnable() {
    Listen(searchField->OnChanged, &GamesTabSearchView::UpdateResults);
    Listen(searchField->OnSubmit, &GamesTabSearchView::UpdateResults);
    EnabledStateChaged();
}

void GamesTabSearchView::OnDisable() {
    EnabledStateChaged();
    rootScrollRect->content->SetAnchoredPosition(engine::vec2(0));
    recommendedGamesGroup->Dispose();
    searchedGamesGroup->Dispose();
    searchField->SetText("");
    Disposed();
    assets = nullptr;
}

void GamesTabSearchView::Setup(std::shared_ptr<GamesTabAssets> newAssets) {
    assets = std::move(newAssets);
    Object().SetActive(true);
    // A second tap on the way here may open it twice.
    recommendedGamesGroup->Dispose();
    std::vector<GamesTabGame*> recommended = assets->GetGamesFromIDs(assets->recommended_for_you_short);
    recommendedGamesGroup->Setup(recommended,
                                 SubscriptionLocalizationManager::GetUIValue("recommended_games_header"));
    searchField->BeginEdit();
    UpdateResults(searchField->GetText());
}

bool GamesTabSearchView::SearchStringValid(const std::string& text) {
    return AreFilled({text}) && engine::Utf16Length(text) >= SHORTEST_SEARCH;
}

bool GamesTabSearchView::GameAssetsValid(const GamesTabGame& game) {
    return AreFilled({game.title, game.large_icon});
}

void GamesTabSearchView::UpdateResults(const std::string& text) {
    const bool isSearching = SearchStringValid(text);
    std::vector<GamesTabGame*> results;
    if (isSearching) results = assets->GetSearchedGameResults(text);
    std::erase_if(results, [](const GamesTabGame* game) { return !GameAssetsValid(*game); });
    const bool hasFound = !results.empty();

    searchedGamesGroup->Object().SetActive(hasFound);
    noSearchResultsGroup->Object().SetActive(isSearching && !hasFound);
    recommendedGamesSeparator->SetActive(isSearching);
    recommendedGamesVerticalLayout->SetTopPadding(isSearching ? recommendedGamesValidStringTopPadding : 0);
    scrollVerticalLayout->SetSpacing(hasFound      ? resultsFoundSpacing
                                     : isSearching ? NOTHING_FOUND_SPACING
                                                   : 0);
    scrollVerticalLayout->SetTopPadding(hasFound ? resultsFoundTopSpacing : NOTHING_FOUND_SPACING);
    if (hasFound) searchedGamesGroup->Setup(results);
    if (isSearching && !hasFound) noSearchResultsGroup->Setup(text);
}

}
