#include "tessary/hexgame/presentation/tutorial/TutorialController.h"

#include "engine/drawing/Camera.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/presentation/tutorial/TutorialSkipUILayer.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/hints/HintHand.h"

using Tessary::Shared::UI::ButtonBase;
using Tessary::Shared::UI::HintDelayAction;

namespace Tessary::HexGame {

namespace {

const engine::Registered<TutorialController> registered{"TutorialController"};

constexpr int HINT_TAPS = 2;
constexpr float HINT_FREEZE_TIME = 1;
constexpr float HINT_PAUSE = 5;

}

void TutorialController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skipUILayer", skipUILayer);
    field("hintHand", hintHand);
    field("overlayColor", overlayColor);
    field("overlayMaterial", newOverlayMaterial);
    field("spriteOverlayMaterial", newSpriteOverlayMaterial);
    field("spineOverlayMaterial", newSpineOverlayMaterial);
    field("highlightOverlayMaterial", highlightOverlayMaterial);
}

void TutorialController::SetReferences(engine::Camera& newUICamera,
                                       Tiles::TilesController& newTilesController) {
    uiCamera = newUICamera;
    tilesController = newTilesController;
}

bool TutorialController::IsBoosterTutorial(TutorialType tutorialType) {
    return tutorialType >= TutorialType::MagicWandBooster && tutorialType <= TutorialType::FishBooster;
}

void TutorialController::StartTutorial(TutorialType /*tutorialType*/, const Action& onTutorialEnded) {
    onTutorialEnded();
}

void TutorialController::PrepareForTileIntroduction(Tiles::TileBase& tile) {
    tilesController->PrepareForTileIntroduction(tile);
}

void TutorialController::IntroduceTiles(std::vector<Ref<Tiles::TileBase>> tiles, Action callback) {
    Run(PlayIntroductions(std::move(tiles), std::move(callback)));
}

Routine TutorialController::PlayIntroductions(std::vector<Ref<Tiles::TileBase>> tiles, Action callback) {
    skipUILayer->EnableLayer(true);
    skipUILayer->OnSkip.Add(this, &TutorialController::Skip);
    for (const auto& tile : tiles) {
        isSkipped = false;
        isIntroduced = false;
        tilesController->IntroduceTile(*tile, {this, [this] { isIntroduced = true; }},
                                       [this] { return isSkipped; });
        co_await engine::Until([this] { return isIntroduced; });
    }
    skipUILayer->OnSkip.Remove(this, &TutorialController::Skip);
    skipUILayer->EnableLayer(false);
    callback();
}

void TutorialController::ShowHintHand(ButtonBase& button, float delay, bool onceShown) {
    if (hintedButton) HideHintHand();
    hintedButton = button;
    button.OnClick.Add(this, &TutorialController::HideHintHand);
    pointing = Run(PointAt(button, delay, onceShown));
}

Routine TutorialController::PointAt(Ref<ButtonBase> button, float delay, bool onceShown) {
    co_await engine::Seconds(delay);
    if (onceShown) co_await engine::Until([button] { return !button || button->IsObjectShown(); });
    if (!button) co_return;
    hintHand->InitTapHint(button->GetHintPosSettings(), uiCamera, HINT_TAPS, HintDelayAction::FreezeAndDelay,
                          HINT_PAUSE, HINT_FREEZE_TIME);
    hintHand->Appear(true, false);
}

void TutorialController::HideHintHand() {
    if (hintedButton) hintedButton->OnClick.Remove(this, &TutorialController::HideHintHand);
    hintedButton = nullptr;
    Stop(pointing);
    hintHand->Hide(false);
}

}
