#include "tessary/dollhouse/tutorial/DollhouseTutorialController.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/dollhouse/overlay/DollhouseCanvasReferences.h"
#include "tessary/dollhouse/overlay/HexGamePlayButton.h"
#include "tessary/dollhouse/overlay/PetsCollectionButton.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/ui/hints/HintHand.h"

using Tessary::Shared::DollhouseTutorialProgress;
using Tessary::Shared::UI::HintDelayAction;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseTutorialController> registered{"DollhouseTutorialController"};

constexpr int CORE_GAME_TUTORIAL_LEVEL_COUNT = 1;
constexpr float DELAY_BEFORE_PLAY_HINT = 10;
/// Of a hint that was shown already when it was put aside.
constexpr float DELAY_BEFORE_REPETITION = 3;
constexpr float BUTTON_SHOW_TIME = 0.5f;
constexpr int HINT_TAPS = 2;
/// Seconds between two showings.
constexpr float DELAY_BETWEEN_BUTTON_HINTS = 10;

bool HasPassedFirstLevels() {
    return Shared::HexGameData::GetCurrentLevelNumber() > CORE_GAME_TUTORIAL_LEVEL_COUNT;
}

}

void DollhouseTutorialController::Fields(engine::FieldVisitor& field) {
    TutorialControllerBase::Fields(field);
    field("canvas", canvas);
    field("cameraController", cameraController);
    field("uiCamera", uiCamera);
    field("ignoreTutorial", ignoreTutorial);
}

void DollhouseTutorialController::OnEnable() {
    Listen(canvas->OnTransitionToCoreGame, &DollhouseTutorialController::OnGoToCoreGame);
    Listen(canvas->OnUIShown, &DollhouseTutorialController::CancelHints);
    Listen(canvas->OnUIHidden, &DollhouseTutorialController::ResumeHints);
    Listen(canvas->PopupsController().OnPopupShown, [this](auto) { CancelHints(); });
    Listen(canvas->PopupsController().OnPopupHidden, &DollhouseTutorialController::ResumeHints);
    Listen(Debugging::TessaryDebugTab::OnSkipTutorial, [this](bool skips) {
        if (skips) tutorialDelay = 0;  // what still waits never starts
    });
}

// --- which step is next ------------------------------------------------------------------------------------

void DollhouseTutorialController::Init() {
    if (ignoreTutorial || Debugging::TessaryDebugTab::IsSkipTutorialEnabled()) {
        DollhouseTutorialProgress::SetNext(Step::None);
    } else if (DollhouseTutorialProgress::Next() == Step::CoreGame && !HasPassedFirstLevels()) {
        // The child has left the first level without winning it.
        DollhouseTutorialProgress::SetNext(Step::ClickPlayButton);
    }
    TrySkipNextTutorial();
}

bool DollhouseTutorialController::CanSkip(Step step) {
    switch (step) {
        case Step::EggHatch:
            return std::ranges::none_of(
                Collection::AnimalManager::Instance->InitialAnimalKeys(),
                [](const auto& key) { return Collection::UnhatchedAnimalsData::IsAnimalUnhatched(key); });
        case Step::ClickPlayButton:
        case Step::CoreGame:
            return HasPassedFirstLevels();
        case Step::Optional:
        case Step::None:
            return false;
    }
    return false;
}

void DollhouseTutorialController::TrySkipNextTutorial() {
    Step next = DollhouseTutorialProgress::Next();
    while (CanSkip(next)) {
        lastTutorial = next;
        next = static_cast<Step>(static_cast<int>(next) + 1);
    }
    DollhouseTutorialProgress::SetNext(next);
}

float DollhouseTutorialController::DelayBefore(Step step) const {
    if (step == lastTutorial && tutorialDelay > 0) return tutorialDelay;
    const bool comesFromEggs = step != lastTutorial && lastTutorial == Step::EggHatch;
    return step == Step::ClickPlayButton || comesFromEggs ? DELAY_BEFORE_PLAY_HINT : 0;
}

void DollhouseTutorialController::TrySetNextTutorial(float extraDelay) {
    const Step next = DollhouseTutorialProgress::Next();
    if (currentTutorial != next) Prepare(next, DelayBefore(next) + extraDelay);
}

// --- the steps ---------------------------------------------------------------------------------------------

bool DollhouseTutorialController::CanStart(Step step) const {
    return step != Step::CoreGame && step != Step::None && !canvas->PopupsController().IsPopupShown() &&
           !canvas->CollectionView().IsShown();
}

void DollhouseTutorialController::Prepare(Step step, float delay) {
    currentTutorial = CanStart(step) ? step : Step::None;
    if (currentTutorial == Step::None) return;
    lastTutorial = step;
    tutorialDelay = delay;
    if (delay <= 0) Start();
}

void DollhouseTutorialController::OnUpdate() {
    TutorialControllerBase::OnUpdate();
    if (tutorialDelay <= 0) return;
    tutorialDelay -= engine::Time::Delta();
    if (tutorialDelay <= 0) Start();
}

void DollhouseTutorialController::Start() {
    if (currentTutorial == Step::ClickPlayButton) HintAtPlayButton();
    if (currentTutorial == Step::Optional) hinting = Run(HintAtCollection());
}

void DollhouseTutorialController::Complete() {
    if (currentTutorial == Step::None) return;
    engine::Log::Info("Tutorial completed: " + std::string(engine::NameOf(currentTutorial)));
    DollhouseTutorialProgress::SetNext(static_cast<Step>(static_cast<int>(currentTutorial) + 1));
    currentTutorial = Step::None;
    TrySetNextTutorial(0);
}

void DollhouseTutorialController::ResumeHints() {
    const Step next = DollhouseTutorialProgress::Next();
    if (currentTutorial != next && (next == Step::ClickPlayButton || next == Step::Optional))
        Prepare(next, DelayBefore(next));
}

void DollhouseTutorialController::CancelHints() {
    if (currentTutorial != Step::ClickPlayButton && currentTutorial != Step::Optional) return;
    Stop(std::exchange(hinting, {}));
    HideHintHand(true);
    lastTutorial = std::exchange(currentTutorial, Step::None);
}

void DollhouseTutorialController::OnGoToCoreGame() {
    if (DollhouseTutorialProgress::Next() != Step::ClickPlayButton) return CancelHints();
    HideHintHand(false);
    Analytics::OnboardingAnalytics::TrackClickedPlayButton();
    currentTutorial = Step::ClickPlayButton;
    Complete();
}

// --- the hand ----------------------------------------------------------------------------------------------

void DollhouseTutorialController::HintAtPlayButton() {
    HexGamePlayButton& button = canvas->References().PlayButton();
    button.Show(BUTTON_SHOW_TIME, 0);
    // Until the child leaves for the level, or something covers the house.
    PointAt(button.GetHintPosSettings(), uiCamera, true,
            {HINT_TAPS, HintDelayAction::FreezeAndHideAndDelay, DELAY_BETWEEN_BUTTON_HINTS});
}

Routine DollhouseTutorialController::HintAtCollection() {
    Collection::CollectionViewController& view = canvas->CollectionView();
    if (!view.CanShowNotification()) co_return;
    while (optionalTutorialDelay > 0) {
        co_await engine::NextFrame;
        optionalTutorialDelay -= engine::Time::Delta();
    }
    if (view.GetNewAnimalsCount() > 0) {
        optionalTutorialDelay = DELAY_BEFORE_REPETITION;
        auto& button = canvas->References().CollectionButton();
        button.Show(BUTTON_SHOW_TIME, 0);
        PointAt(button.GetHintPosSettings(), uiCamera, true,
                {HINT_TAPS, HintDelayAction::FreezeAndHideAndDelay});
    } else {
        optionalTutorialDelay = DELAY_BEFORE_COLLECTION_HINT;
        view.EnableAnimalPreviewOnShow(true);
    }
}

void DollhouseTutorialController::ShowHintHand(const Shared::UI::HintPosSettings& target) {
    PointAt(target, cameraController->GetCamera(), false, {HINT_TAPS, HintDelayAction::FreezeAndDelay});
}

}
