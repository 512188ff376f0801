#include "tessary/hexgame/ui/PauseButton.h"

#include "engine/ui/Image.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<PauseButton> registered{"PauseButton"};
}

void PauseButton::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("tutorialOverlay", overlays);
}

}
