#pragma once
#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Label;
class WorldWindow;
}

namespace Tessary::Dollhouse {

/// A closed room was tapped: the way to open it leads through the next level.
class RoomUnlockPopup : public Shared::UI::PopupBase {
public:
    static inline Event<> OnClickedPlayButton;

    void SetLevelNumber(int level);
    /// The room that was tapped, with the lock before it.
    void SetRoom(const SceneObject& room, engine::vec3 middle, engine::vec2 size);
    void Show(float time) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnPlayClicked();

    Ref<Shared::UI::ButtonBase> playButton;
    Ref<engine::Label> levelNumberText;
    Ref<engine::WorldWindow> roomWindow;
};

}
