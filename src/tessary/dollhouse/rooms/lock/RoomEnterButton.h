#pragma once
#include "tessary/shared/ui/buttons/ClickableButton.h"

namespace Tessary::Dollhouse {

/// The padlock of a closed room. It gleams together with the house's play button: that one is the key.
class RoomEnterButton : public Shared::UI::ShinyButton {
protected:
    void OnEnable() override;
};

}
