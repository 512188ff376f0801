#include "quillory/club/games/details/DetailsViewNewContentGroup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/games/groups/FilledTexts.h"
#include "quillory/club/links/LinkOpener.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<DetailsViewNewContentGroup> registered{"DetailsViewNewContentGroup"};
}

void DetailsViewNewContentGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("groupHeader", groupHeader);
    field("image", image);
    field("eventHeader", eventHeader);
    field("eventBody", eventBody);
    field("tryNowButton", tryNowButton);
}

void DetailsViewNewContentGroup::OnEnable() {
    Listen(tryNowButton->OnClick, &DetailsViewNewContentGroup::OnTryNow);
}

void DetailsViewNewContentGroup::Setup(GamesTabGame& newGame, const std::string& headerText) {
    const bool hasNews = newGame.NewContentTexture &&
                         AreFilled({newGame.new_content_title, newGame.new_content_description_long});
    Object().SetActive(hasNews);
    if (!hasNews) return;

    game = &newGame;
    groupHeader->SetText(headerText);
    image->SetTexture(game->NewContentTexture.Get());
    eventHeader->SetText(game->new_content_title);
    eventBody->SetText(game->new_content_description_long);
}

void DetailsViewNewContentGroup::Dispose() {
    game = nullptr;
    image->SetTexture(nullptr);
}

void DetailsViewNewContentGroup::OnTryNow(BasicButton&) {
    if (game) LinkOpener::TryOpen(game->store_url, false);
}

}
