#include "quillory/club/games/pages/GamesTab.h"

#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/games/carousel/GamesTabImageCarouselView.h"
#include "quillory/club/games/details/GamesTabDetailsView.h"
#include "quillory/club/games/groups/BaseGamesGroup.h"
#include "quillory/club/games/groups/FilledTexts.h"
#include "quillory/club/games/pages/GamesTabMainView.h"
#include "quillory/club/games/pages/GamesTabMoreView.h"
#include "quillory/club/games/search/GamesTabSearchView.h"

namespace Quillory::Subscription::UI {

namespace {
const auto registered =
    engine::Registered<GamesTab>("GamesTab").Calls("OpenGameDetailView", &GamesTab::OpenGameDetailView);
}

void GamesTab::Fields(engine::FieldVisitor& field) {
    CatalogueTab::Fields(field);
    field("moreView", moreView);
    field("imageCarouselView", imageCarouselView);
    field("searchView", searchView);
}

std::vector<engine::SceneObject*> GamesTab::PagesOverList() const {
    return {&moreView->Object(), &detailsView->Object(), &imageCarouselView->Object(), &searchView->Object()};
}

void GamesTab::OnWake() {
    CatalogueTab::OnWake();
    auto& list = static_cast<GamesTabMainView&>(*mainView);
    Listen(list.MoreGamesButtonClicked, &GamesTab::MoreGamesButtonClicked);
    Listen(list.SearchButtonClicked, &GamesTab::TryOpenSearchView);
    Listen(detailsView->ScreenshotClicked, &GamesTab::ScreenshotClicked);
    const std::initializer_list<GamesTabPage*> pages{moreView.Get(), searchView.Get()};
    for (GamesTabPage* page : pages) {
        Listen(page->GameClicked, &GamesTab::OpenDetails);
        Listen(page->EnabledStateChaged, &GamesTab::UpdateViewsEnabledState);
    }
}

bool GamesTab::GameAssetsValid(const GamesTabGame& game, GamesTabGroupType type) {
    switch (type) {
        case GamesTabGroupType::Top:
            return AreFilled({game.title, game.large_icon, game.top_games_image});
        case GamesTabGroupType::New:
            return AreFilled({game.title, game.large_icon, game.new_games_image});
        case GamesTabGroupType::All:
        case GamesTabGroupType::Recommended:
            return AreFilled({game.title, game.large_icon});
        case GamesTabGroupType::Updated:
            break;
    }
    return true;
}

void GamesTab::OpenGameDetailView(int appId) {
    if (GamesTabGame* game = assets ? assets->GetGameByAppID(appId) : nullptr) return OpenDetails(*game);
    QuilLogger::LogFormat(engine::LogLevel::Info, "Couldn't find game by app id '{0}'",
                          {std::to_string(appId)});
}

void GamesTab::MoreGamesButtonClicked(BaseGamesGroup& group) {
    if (!assets) return;
    OpenWhenLoaded(
        assets->LoadMoreGamesViewAssets(group.Type()), moreView.Get(),
        [this, &group] {
            auto games = assets->GetGamesFromIDs(assets->GetGameIDsForGroupType(group.Type(), true));
            std::erase_if(games,
                          [&](const GamesTabGame* game) { return !GameAssetsValid(*game, group.Type()); });
            moreView->Setup(games, group.GameViewPrefab(), group.IconViewPrefab().Get(), group.HeaderText(),
                            group.Type());
        },
        [catalogue = assets, type = group.Type()] { catalogue->UnloadMoreGamesViewAssets(type); });
}

void GamesTab::TryOpenSearchView() {
    if (!assets || assets->IsLoading() || searchView->Object().IsActive() || !mainView->Object().IsActive())
        return;
    OpenWhenLoaded(
        assets->LoadSearchViewGameAssets(), searchView.Get(), [this] { searchView->Setup(assets); },
        [catalogue = assets] { catalogue->UnloadSearchViewGameAssets(); });
}

void GamesTab::ScreenshotClicked(const ScreenshotClickEventArgs& click) {
    const auto clicked = std::ranges::find(click.AllScreenshots, click.ClickedScreenshot);
    imageCarouselView->Setup(click.AllScreenshots, static_cast<int>(clicked - click.AllScreenshots.begin()));
}

}
