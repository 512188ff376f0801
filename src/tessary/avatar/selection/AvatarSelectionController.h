#pragma once
#include "tessary/shared/world/AvatarType.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}
namespace Tessary::Shared::UI {
class UIPanel;
}

namespace Tessary::Avatar {

class AvatarSelection;
class SelectionBackground;

/// The dressing room: a child chooses whom it wants to be, and goes on to where it came for.
class AvatarSelectionController : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    void OnAvatarSelected(AvatarType avatarType);
    void Select(AvatarSelection& selected, AvatarSelection& other);
    void OnSelectionCompleted();

    Ref<Shared::UI::UIPanel> titlePanel;
    Ref<SelectionBackground> selectionBackground;
    /// The first choice ends the scene.
    bool oneTimeSelection = true;
    Ref<AvatarSelection> leftSideAvatarSelection;
    AvatarType leftSideAvatarType = AvatarType::Boy;
    Ref<AvatarSelection> rightSideAvatarSelection;
    AvatarType rightSideAvatarType = AvatarType::Girl;
    Asset<engine::AudioClip> backgroundMusic;
    Asset<engine::AudioClip> selectSfx;

    /// Other fingers come too late.
    bool isDecided = false;
};

}
