#include "tessary/start/title/TitleScreenUIController.h"

#include "engine/sound/AudioClip.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Quillory::Subscription::ContentTabType;
using Quillory::Subscription::SubscriptionButtonPlacement;
using Quillory::Subscription::SubscriptionDisplaySettings;
using Quillory::Subscription::SubscriptionRoot;
using namespace Tessary::Shared;

namespace Tessary::Start {

namespace {
const engine::Registered<TitleScreenUIController> registered{"TitleScreenUIController"};
}

void TitleScreenUIController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("backgroundMusic", backgroundMusic);
    field("playButton", playButton);
    field("subscriptionBanner", subscriptionBanner);
}

void TitleScreenUIController::EnableSubscriptionNavigationBar(bool enable) {
    SubscriptionDisplaySettings::ShowNavigationBarVisual = enable;
}

void TitleScreenUIController::OnEnable() {
    Listen(playButton->OnClick, &TitleScreenUIController::OnPlayClicked);
    Listen(subscriptionBanner->OnClick, &TitleScreenUIController::OnBannerClicked);
    Listen(SubscriptionRoot::PlayButtonClicked, &TitleScreenUIController::OnClubPlayClicked);
}

void TitleScreenUIController::OnStart() {
    AudioController::PlayBackgroundMusic(backgroundMusic, false);
    Analytics::GameplayAnalytics::TrackFirstTime("Title screen shown");
    EnableSubscriptionNavigationBar(false);
    SubscriptionRoot::BackgroundOverlayEnabled = false;
    SubscriptionRoot::Open(ContentTabType::None, SubscriptionButtonPlacement::intro, {});
}

void TitleScreenUIController::OnPlayClicked() {
    AudioController::PlayButtonClick();
    SceneTransitionManager::Instance->LoadScene(Scene::Dollhouse, false);
    EnableSubscriptionNavigationBar(true);
    SubscriptionRoot::Close({}, false);
}

void TitleScreenUIController::OnBannerClicked() {
    AudioController::PlayButtonClick();
    // The bar brings its own.
    playButton->Object().SetActive(false);
    EnableSubscriptionNavigationBar(true);
    SubscriptionRoot::Open(ContentTabType::VezaRure, SubscriptionButtonPlacement::intro, {});
}

void TitleScreenUIController::OnClubPlayClicked() {
    EnableSubscriptionNavigationBar(true);
    SceneTransitionManager::Instance->LoadScene(Scene::Dollhouse, false);
}

}
