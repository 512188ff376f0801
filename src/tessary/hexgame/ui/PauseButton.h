#pragma once
#include "tessary/hexgame/light/TutorialObject.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace Tessary::HexGame {

/// Stops the level for a rest, but not while a tutorial speaks.
class PauseButton : public Shared::UI::AnimatableButton, public TutorialObject {};

}
