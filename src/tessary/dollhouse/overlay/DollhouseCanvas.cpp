#include "tessary/dollhouse/overlay/DollhouseCanvas.h"

#include "engine/drawing/Camera.h"
#include "tessary/analytics/CoreGameABTest.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/avatar/AvatarData.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/dollhouse/overlay/DollhouseCanvasReferences.h"
#include "tessary/dollhouse/overlay/HexGamePlayButton.h"
#include "tessary/dollhouse/overlay/PetsCollectionButton.h"
#include "tessary/dollhouse/overlay/popups/BuyKapPiecesPopup.h"
#include "tessary/dollhouse/overlay/popups/RoomUnlockPopup.h"
#include "tessary/dollhouse/overlay/RewardStarBar.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/club/SubscriptionWrapper.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/DollhouseTutorialProgress.h"
#include "tessary/shared/progress/SessionData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"

using Tessary::Analytics::GameplayAnalytics;
using Tessary::Shared::AudioController;
using Tessary::Shared::DollhouseTutorialProgress;
using Tessary::Shared::Scene;
using Tessary::Shared::SceneTransitionManager;
using Tessary::Shared::SessionData;
using Tessary::Shared::SessionDataKeys;
using Tessary::Shared::SubscriptionWrapper;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseCanvas> registered{"DollhouseCanvas"};
const engine::Registered<DollhouseCanvasReferences> registeredReferences{"DollhouseCanvasReferences"};
}

void DollhouseCanvasReferences::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("playButton", playButton);
    field("collectionButton", collectionButton);
    field("avatarButton", avatarButton);
    field("subscriptionButton", subscriptionButton);
    field("coinsBar", coinsBar);
    field("starBar", starBar);
}

void DollhouseCanvas::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("worldCamera", worldCamera);
    field("popupsController", popupsController);
    field("collectionViewController", collectionViewController);
    field("referencesA", referencesA);
    field("referencesB", referencesB);
    field("zoomButtons", zoomButtons);
}

const DollhouseCanvasReferences& DollhouseCanvas::References() const {
    if (!references) {
        const bool isB = Analytics::CoreGameABTest::IsBVersion();
        references = isB ? referencesB : referencesA;
        referencesA->Object().SetActive(!isB);
        referencesB->Object().SetActive(isB);
    }
    return *references;
}

void DollhouseCanvas::OnWake() {
    collectionViewController->Initialize();
    collectionViewController->Hide(0);
    Shared::CoinsController::Instance->SetReferences(References().CoinsBar());
}

void DollhouseCanvas::OnEnable() {
    const DollhouseCanvasReferences& buttons = References();
    Listen(buttons.PlayButton().OnClick, [this] { GoToHexGame("Play button"); });
    Listen(buttons.CollectionButton().OnClick, &DollhouseCanvas::OnCollectionClicked);
    Listen(buttons.AvatarButton().OnClick, &DollhouseCanvas::OnAvatarClicked);
    Listen(collectionViewController->OnUpdateNotifications,
           [this](bool show) { References().CollectionButton().ShowNewAnimalNotification(show); });
    Listen(collectionViewController->OnHidden, &DollhouseCanvas::OnCollectionClosed);
    Listen(collectionViewController->OnAnimalBuy, &DollhouseCanvas::OfferPieces);
    Listen(RoomUnlockPopup::OnClickedPlayButton, [this] { GoToHexGame("Room unlock popup"); });
}

void DollhouseCanvas::OnStart() {
    References().CoinsBar().SetState();
    References().CollectionButton().ShowNewAnimalNotification(
        collectionViewController->CanShowNotification());
}

// --- what is shown -----------------------------------------------------------------------------------------

void DollhouseCanvas::ShowUI(float time) {
    const DollhouseCanvasReferences& buttons = References();
    if (DollhouseTutorialProgress::CanShowPlayButton()) {
        buttons.PlayButton().Show(time, 0);
        if (SubscriptionWrapper::IsSubscriptionEnabled()) buttons.SubscriptionButton().Show(time, 0);
    }
    if (DollhouseTutorialProgress::CanShowCollectionButton()) {
        buttons.CollectionButton().Show(time, 0);
        buttons.CoinsBar().Show(time, 0);
    }
    buttons.StarBar().Show(time, 0);
    if (!DollhouseTutorialProgress::HasPassedCoreGameStep()) return;
    buttons.AvatarButton().Show(time, 0);
    for (const auto& button : zoomButtons) button->Show(time, 0);
}

void DollhouseCanvas::HideUI(float time) {
    const DollhouseCanvasReferences& buttons = References();
    buttons.PlayButton().Hide(time, 0);
    buttons.CollectionButton().Hide(time, 0);
    buttons.CoinsBar().Hide(time, 0);
    buttons.StarBar().Hide(time, 0);
    buttons.SubscriptionButton().Hide(time, 0);
    buttons.AvatarButton().Hide(time, 0);
    for (const auto& button : zoomButtons) button->Hide(time, 0);
}

void DollhouseCanvas::SetButtonInteraction(bool isInteractable) {
    const DollhouseCanvasReferences& buttons = References();
    buttons.PlayButton().SetInteractable(isInteractable);
    buttons.CollectionButton().SetInteractable(isInteractable);
    buttons.CoinsBar().SetInteractable(isInteractable);
    buttons.AvatarButton().SetInteractable(isInteractable);
}

bool DollhouseCanvas::IsCoinsOrStarBarShown() const {
    return References().CoinsBar().IsShown() || References().StarBar().IsShown();
}

// --- ways out of the house ---------------------------------------------------------------------------------

void DollhouseCanvas::GoToHexGame(const std::string& option) {
    AudioController::PlayButtonClick();
    GameplayAnalytics::TrackPlayOption(option);
    OnTransitionToCoreGame();
    AvatarType avatar{};
    const bool hasAvatar = Avatar::AvatarData::TryGetAvatarType(avatar);
    if (!hasAvatar) SessionData::SetEntry(SessionDataKeys::AVATAR_SELECTION_NEXT_SCENE, Scene::HexGame);
    SceneTransitionManager::Instance->LoadScene(hasAvatar ? Scene::HexGame : Scene::AvatarSelection, false);
}

void DollhouseCanvas::OnAvatarClicked() {
    AudioController::PlayButtonClick();
    SceneTransitionManager::Instance->LoadScene(Scene::AvatarSelection, false);
}

// --- the collection ----------------------------------------------------------------------------------------

void DollhouseCanvas::OnCollectionClicked() {
    AudioController::PlayButtonClick();
    GameplayAnalytics::TrackCollectionPopupOpened();
    OpenCollection();
}

void DollhouseCanvas::UpdateAnimal(const std::string& animalKey) {
    collectionViewController->UpdateAnimal(animalKey);
}

void DollhouseCanvas::OfferPieces(const Collection::AnimalData& animal) {
    popupsController->ShowPopup<BuyKapPiecesPopup>(Shared::UI::PopupType::BuyKapPieces)
        ->Init(animal, {this, [this, key = animal.FullKey()] { UpdateAnimal(key); }});
}

bool DollhouseCanvas::CanClaimRewards() const {
    return collectionViewController->CanSetRewardMode();
}

void DollhouseCanvas::ClaimRewards() {
    collectionViewController->ClaimRewards({});
    collectionViewController->SetRewardMode(
        {.onRewardSequenceCompleted = {this, [this] { collectionViewController->Hide(0); }}});
    OpenCollection();
}

void DollhouseCanvas::OpenCollection() {
    if (!std::exchange(isUIShown, true)) {
        OnUIShown();
        defaultLayers = std::exchange(worldCamera->layers, SceneObject::LayerBit("UI"));
    }
    collectionViewController->Show(0);
    // Nothing to show, or it was over at once.
    if (!collectionViewController->IsShown()) OnCollectionClosed();
}

void DollhouseCanvas::OnCollectionClosed() {
    if (!isUIShown || collectionViewController->IsShown()) return;
    isUIShown = false;
    worldCamera->layers = defaultLayers;
    OnUIHidden();
    OnCheckForNewThings();
}

}
