#include "quillory/club/games/pages/CatalogueTab.h"

#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/games/details/GamesTabDetailsView.h"
#include "quillory/club/games/pages/GamesListPage.h"
#include "quillory/club/games/pages/NativeStore.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace Quillory::Subscription::UI {

void CatalogueTab::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("mainView", mainView);
    field("detailsView", detailsView);
}

std::vector<engine::SceneObject*> CatalogueTab::PagesOverList() const {
    return {&detailsView->Object()};
}

void CatalogueTab::OnWake() {
    Listen(mainView->GameClicked, &CatalogueTab::OpenDetails);
    Listen(detailsView->GameClicked, &CatalogueTab::OpenDetails);
    Listen(mainView->EnabledStateChaged, &CatalogueTab::UpdateViewsEnabledState);
    Listen(detailsView->EnabledStateChaged, &CatalogueTab::UpdateViewsEnabledState);
    if (!SubscriptionFunctionalitySettings::GamesTabIOSNativeStoreDownload) return;
    Listen(SubscriptionRoot::OnClosed, [] { iOSNativeStoreController::TryHideBanner(); });
    Listen(SubscriptionRoot::TabOpened, [](ContentTabType) { iOSNativeStoreController::TryHideBanner(); });
}

// --- the list ----------------------------------------------------------------------------------------------

void CatalogueTab::OnEnable() {
    assets = SubscriptionAssets::GamesTab;
    for (engine::SceneObject* page : PagesOverList()) page->SetActive(false);
    mainView->Object().SetActive(true);
    if (assets) ShowList();
}

Task<> CatalogueTab::ShowList() {
    const int time = timesHidden;
    co_await assets->LoadMainPageAssets();
    if (time == timesHidden) mainView->Setup(assets);
}

void CatalogueTab::OnDisable() {
    ++timesHidden;
    // From now on no page brings another one back.
    const auto shown = std::exchange(assets, nullptr);
    if (mainView) {
        mainView->Object().SetActive(false);
        mainView->Dispose();
    }
    for (engine::SceneObject* page : PagesOverList()) page->SetActive(false);
    if (shown) shown->UnloadMainPageAssets();
}

void CatalogueTab::UpdateViewsEnabledState() {
    if (!assets) return;
    const auto pages = PagesOverList();
    mainView->Object().SetActive(
        std::ranges::none_of(pages, [](const engine::SceneObject* page) { return page->IsActive(); }));
}

// --- pages over it -----------------------------------------------------------------------------------------

Task<> CatalogueTab::OpenWhenLoaded(Task<> loading, GamesTabPage* page, std::function<void()> open,
                                    std::function<void()> release) {
    const int time = timesHidden;
    co_await loading;
    if (time != timesHidden) {
        release();
        co_return;
    }
    open();
    if (page->Object().IsActive()) {
        page->OnDispose.Add(engine::Forever, release);
    } else {
        release();
    }
}

void CatalogueTab::OpenDetails(GamesTabGame& game) {
    if (!assets) return;
    OpenWhenLoaded(
        assets->LoadGameDetailsViewAssets(game), detailsView.Get(),
        [this, &game] { detailsView->Setup(assets, game); },
        [catalogue = assets, &game] { catalogue->UnloadGameDetailsViewAssets(game); });
}

}
