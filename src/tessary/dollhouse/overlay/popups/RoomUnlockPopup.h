#pragma once
#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Label;
}

namespace Tessary::Dollhouse {

/// A closed room was tapped: the way to open it leads through the next level.
class RoomUnlockPopup : public Shared::UI::PopupBase {
public:
    static inline Event<> OnClickedPlayButton;

    void SetLevelNumber(int level);
    void Show(float time) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnPlayClicked();

    Ref<Shared::UI::ButtonBase> playButton;
    Ref<engine::Label> levelNumberText;
};

}
