#include "quillory/club/games/details/GamesTabDetailsView.h"

#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/games/details/DetailsViewDownloadGroup.h"
#include "quillory/club/games/details/DetailsViewNewContentGroup.h"
#include "quillory/club/games/details/DetailsViewScreenshotGroup.h"
#include "quillory/club/games/groups/BaseGamesGroup.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<GamesTabDetailsView> registered{"GamesTabDetailsView"};
}

void GamesTabDetailsView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rootScrollRect", rootScrollRect);
    field("backButton", backButton);
    field("downloadGroup", downloadGroup);
    field("screenshotGroup", screenshotGroup);
    field("newContentGroup", newContentGroup);
    field("recommendedGamesGroup", recommendedGamesGroup);
}

void GamesTabDetailsView::OnWake() {
    Listen(backButton->OnClick, &GamesTabDetailsView::OnBack);
    Listen(recommendedGamesGroup->GameClicked, [this](BaseGameView& tile) { GameClicked(*tile.Game()); });
    Listen(screenshotGroup->ScreenshotClicked, [this](GameScreenshotView& tile) {
        ScreenshotClicked({screenshotGroup->GetCurrentScreenshots(), tile.Screenshot()});
    });
}

void GamesTabDetailsView::OnEnable() {
    EnabledStateChaged();
}

void GamesTabDetailsView::OnDisable() {
    EnabledStateChaged();
    Dispose();
}

void GamesTabDetailsView::Setup(std::shared_ptr<GamesTabAssets> assets, GamesTabGame& newGame) {
    if (game) Dispose();
    catalogue = std::move(assets);
    game = &newGame;
    Object().SetActive(true);

    using Texts = SubscriptionLocalizationManager;
    downloadGroup->Setup(*game);
    newContentGroup->Setup(*game, Texts::GetUIValue("new_content_games_header"));
    std::vector<int> similar = game->similar_games;
    if (const auto own = std::ranges::find(similar, game->id); own != similar.end()) similar.erase(own);
    std::vector<GamesTabGame*> similarGames = catalogue->GetGamesFromIDs(similar);
    recommendedGamesGroup->Setup(similarGames, Texts::GetUIValue("recommended_games_header"));
    screenshotGroup->Setup(*game, catalogue);
}

void GamesTabDetailsView::Dispose() {
    rootScrollRect->content->SetAnchoredPosition(engine::vec2(0));
    rootScrollRect->Halt();
    downloadGroup->Dispose();
    screenshotGroup->Dispose();
    newContentGroup->Dispose();
    recommendedGamesGroup->Dispose();
    game = nullptr;
    Disposed();
    catalogue = nullptr;
}

void GamesTabDetailsView::OnBack(BasicButton&) {
    SubscriptionQuilPulseAnalytics::CloesGameView("details_view");
    Object().SetActive(false);
}

}
