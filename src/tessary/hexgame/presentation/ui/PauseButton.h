#pragma once
#include "tessary/frame/ui/buttons/AnimatableButton.h"
#include "tessary/hexgame/presentation/tutorial/TutorialOverlays.h"

namespace Tessary::HexGame {

/// Stops the level for a rest, but not while a tutorial speaks.
class PauseButton : public Shared::UI::AnimatableButton, public TutorialOverlays {
public:
    void Fields(engine::FieldVisitor& field) override;
};

}
