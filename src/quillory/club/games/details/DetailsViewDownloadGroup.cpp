#include "quillory/club/games/details/DetailsViewDownloadGroup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/links/LinkOpener.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<DetailsViewDownloadGroup> registered{"DetailsViewDownloadGroup"};
}

void DetailsViewDownloadGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("image", image);
    field("title", title);
    field("subtitle", subtitle);
    field("description", description);
    field("downloadButton", downloadButton);
}

void DetailsViewDownloadGroup::OnEnable() {
    Listen(downloadButton->OnClick, &DetailsViewDownloadGroup::OnDownload);
}

void DetailsViewDownloadGroup::Setup(GamesTabGame& newGame) {
    game = &newGame;
    image->SetTexture(game->IconTexture.Get());
    title->SetText(game->title);
    subtitle->SetText(game->subtitle);
    description->SetText(game->description);
}

void DetailsViewDownloadGroup::Dispose() {
    game = nullptr;
    image->SetTexture(nullptr);
}

void DetailsViewDownloadGroup::OnDownload(BasicButton&) {
    if (!game) return;
    SubscriptionQuilPulseAnalytics::ClickedDownload(game->app_id, game->bundle_id, true);
    LinkOpener::TryOpen(game->store_url, false);
}

}
