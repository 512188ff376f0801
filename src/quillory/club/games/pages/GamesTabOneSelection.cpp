#include "quillory/club/games/pages/GamesTabOneSelection.h"

#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/games/groups/GamesGroups.h"
#include "quillory/club/games/groups/GameViews.h"
#include "quillory/club/games/pages/GamesTab.h"
#include "quillory/club/links/LinkOpener.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<GamesTabOneSelection> registeredTab{"GamesTabOneSelection"};
const engine::Registered<GamesTabOneSelectionMainView> registeredList{"GamesTabOneSelectionMainView"};

void Download(const GamesTabGame& game) {
    SubscriptionQuilPulseAnalytics::ClickedDownload(game.app_id, game.bundle_id, true);
    LinkOpener::TryOpen(game.store_url, false);
}

}

void GamesTabOneSelection::OnWake() {
    CatalogueTab::OnWake();
    Listen(static_cast<GamesTabOneSelectionMainView&>(*mainView).DownloadClicked,
           [](GamesTabGame& game) { Download(game); });
}

void GamesTabOneSelectionMainView::Fields(engine::FieldVisitor& field) {
    GamesListPage::Fields(field);
    field("rootScrollRect", rootScrollRect);
    field("singleSelectionGroup", singleSelectionGroup);
}

void GamesTabOneSelectionMainView::OnWake() {
    singleSelectionGroup->Object().SetActive(false);
    Listen(singleSelectionGroup->GameClicked, [this](BaseGameView& tile) { GameClicked(*tile.Game()); });
    Listen(singleSelectionGroup->DownloadClicked,
           [this](OneSelectionGameView& tile) { DownloadClicked(*tile.Game()); });
}

void GamesTabOneSelectionMainView::Setup(std::shared_ptr<GamesTabAssets> newAssets) {
    assets = std::move(newAssets);
    Fill();
}

Task<> GamesTabOneSelectionMainView::Fill() {
    const int time = timesDisposed;
    const GamesTabGroupType type = singleSelectionGroup->Type();
    co_await assets->LoadMoreGamesViewAssets(type);
    if (time != timesDisposed) co_return;

    auto games = assets->GetGamesFromIDs(assets->GetGameIDsForGroupType(type, true));
    std::erase_if(games,
                  [type](const GamesTabGame* game) { return !GamesTab::GameAssetsValid(*game, type); });
    singleSelectionGroup->Setup(games,
                                SubscriptionLocalizationManager::GetUIValue("games_tab_single_header"));
}

void GamesTabOneSelectionMainView::Dispose() {
    ++timesDisposed;
    singleSelectionGroup->Dispose();
    singleSelectionGroup->Object().SetActive(false);
    rootScrollRect->content->SetAnchoredPosition({0, 0});
    if (const auto shown = std::exchange(assets, nullptr))
        shown->UnloadMoreGamesViewAssets(singleSelectionGroup->Type());
}

}
