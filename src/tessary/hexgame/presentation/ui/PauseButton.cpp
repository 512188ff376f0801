#include "tessary/hexgame/presentation/ui/PauseButton.h"

#include "engine/ui/Image.h"
#include "tessary/hexgame/presentation/tutorial/TutorialController.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<PauseButton> registered{"PauseButton"};
}

void PauseButton::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("tutorialOverlay", tutorialOverlay);
}

void PauseButton::SetAsTutorialObject(TutorialController& tutorialController) {
    tutorialOverlay->Object().SetActive(true);
    tutorialOverlay->material = tutorialController.OverlayMaterial();
}

void PauseButton::SetCustomTutorialOverlayAlpha(float alpha) {
    tutorialOverlayAlpha = alpha;
    tutorialOverlay->SetColor(engine::Color().WithAlpha(alpha));
}

void PauseButton::RemoveAsTutorialObject() {
    tutorialOverlay->Object().SetActive(false);
}

}
