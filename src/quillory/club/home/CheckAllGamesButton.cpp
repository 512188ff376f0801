#include "quillory/club/home/CheckAllGamesButton.h"

#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/links/LinkOpener.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<ZeruZevCheckAllGamesButton> registeredSitesButton{"ZeruZevCheckAllGamesButton"};
const engine::Registered<CheckAllGamesButton> registered{"CheckAllGamesButton"};

/// An empty one where the club's server has sent none.
VezaRureTabButtonAsset Asked() {
    const auto& tab = SubscriptionAssets::VezaRureTab;
    return tab ? tab->ChooseAllGamesButton() : VezaRureTabButtonAsset();
}

}

void ZeruZevCheckAllGamesButton::OnPointerClick(const engine::PointerEvent&) {
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
    ShowGames();
}

void ZeruZevCheckAllGamesButton::ShowGames() {
    SubscriptionRoot::Open(ContentTabType::Games);
}

void CheckAllGamesButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
}

void CheckAllGamesButton::OnStart() {
    holder->SetActive(Asked().subscribed_url_visible);
}

void CheckAllGamesButton::ShowGames() {
    const auto asked = Asked();
    if (asked.SubscribedURLValid()) {
        LinkOpener::TryOpen(asked.subscribed_url, false);
    } else {
        ZeruZevCheckAllGamesButton::ShowGames();
    }
}

}
