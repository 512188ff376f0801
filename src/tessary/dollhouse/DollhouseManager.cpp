#include "tessary/dollhouse/DollhouseManager.h"

#include <algorithm>

#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/touch/TouchControls.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/DollhouseController.h"
#include "tessary/dollhouse/items/hints/ItemHintsManager.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/dollhouse/touch/DollhouseTouchController.h"
#include "tessary/dollhouse/tutorial/DollhouseTutorialController.h"
#include "tessary/shared/audio/AudioController.h"

using Quillory::TouchControls;
using Quillory::Subscription::SubscriptionRoot;
using Tessary::Shared::AudioController;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseManager> registered{"DollhouseManager"};
}

void DollhouseManager::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("cameraController", cameraController);
    field("dollhouseController", dollhouseController);
    field("itemHintsManager", itemHintsManager);
    field("tutorialController", tutorialController);
    field("canvas", canvas);
    field("ear", ear);
    field("touchedCanvases", touchedCanvases);
    field("backgroundMusic", backgroundMusic);
    field("sfxDistanceMinMax", sfxDistanceMinMax);
    field("sfxDistanceCurve", sfxDistanceCurve);
}

void DollhouseManager::OnEnable() {
    Listen(canvas->OnTransitionToCoreGame, [] { Collection::DollhouseRoomTypeHelper::ClearRoomType(); });
    Listen(canvas->OnUIShown, &DollhouseManager::OnUIShown);
    Listen(canvas->OnUIHidden, &DollhouseManager::OnUIHidden);
    Listen(canvas->OnCheckForNewThings, [this] { dollhouseController->CheckForNewThings(); });
    Listen(canvas->CollectionView().OnAnimalSummoned,
           [this](const std::string& animalKey) { dollhouseController->SpawnAnimalFromKap(animalKey); });
    Listen(cameraController->OnUpdateOrthoSize, &DollhouseManager::UpdateAudioSourceDistance);
    Listen(SubscriptionRoot::TabOpened, [](auto) { TouchControls::Instance->CancelActiveTouches(); });
}

void DollhouseManager::OnStart() {
    UpdateAudioSourceDistance(cameraController->ZoomFraction());
    touchController = std::make_unique<DollhouseTouchController>(*cameraController, touchedCanvases);
    Listen(touchController->OnDragStart, [this] { itemHintsManager->ShowItemHints(); });
    Listen(touchController->OnDragEnd, [this] { itemHintsManager->HideItemHints(); });
    Listen(touchController->OnDragCanceled, [this] { itemHintsManager->HideItemHints(); });

    tutorialController->Init();
    TouchControls::Instance->SetTouchController(touchController.get());
    TouchControls::Instance->SetTouchEnabled(true);
    dollhouseController->Init();
    AudioController::PlayBackgroundMusic(backgroundMusic, false);
    Analytics::GameplayAnalytics::TrackFirstTime("Dollhouse screen shown");
}

void DollhouseManager::OnUIShown() {
    constexpr vec3 OUT_OF_HEARING{0, 1000, 0};
    OnChangeInputState(false);
    ear->SetLocalPosition(OUT_OF_HEARING);
}

void DollhouseManager::OnUIHidden() {
    OnChangeInputState(true);
    ear->SetLocalPosition(vec3(0));
}

void DollhouseManager::OnChangeInputState(bool isInputEnabled) {
    if (!isInputEnabled) TouchControls::Instance->CancelActiveTouches();
    TouchControls::Instance->SetTouchEnabled(isInputEnabled);
    cameraController->IsDragEnabled = isInputEnabled && dollhouseController->IsTouchEnabled();
}

void DollhouseManager::UpdateAudioSourceDistance(float zoomFraction) {
    const float share = std::clamp(sfxDistanceCurve.At(1 - zoomFraction), 0.0f, 1.0f);
    AudioController::Instance->CalculateSourceDistance(
        engine::Mix(sfxDistanceMinMax.x, sfxDistanceMinMax.y, share), cameraController->GetMinOrthoSize());
}

}
