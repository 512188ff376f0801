#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/shared/animation/characters/AvatarAnimationsData.h"
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
}
namespace Tessary::Shared::UI {
class ButtonBase;
}

namespace Tessary::Avatar {

class AvatarController;

/// One of the two whom the child can be. It waves, then it can be chosen, by its button or by itself.
class AvatarSelection : public Component {
public:
    Event<AvatarType> OnAvatarSelected;

    void Init(AvatarType avatarType, float delayBeforeHello, float delayBeforeButtonShow,
              float buttonShowTime);
    /// False when it was chosen already.
    bool TrySelect();
    /// It leaves, or just looks sad.
    void TryDeselect(bool hide, float hideTime);
    void HideButtons(float time);
    /// The choice stands.
    void DisableButtons();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    enum class Choice { None, Selected, Deselected };

    Routine SayHello(float delay, float delayBeforeButtonShow, float buttonShowTime);
    void PlayIdleAnimation();
    void OnClicked();

    Ref<Shared::UI::ButtonBase> selectionButton;
    Ref<AvatarController> avatarController;
    Shared::AvatarAnim helloAnim{};
    Shared::AvatarAnim idleAnim{};
    Shared::AvatarAnim happyAnim{};
    Shared::AvatarAnim sadAnim{};
    Ref<engine::ParticleSystem> selectedParticles;
    Ref<Shared::UI::ButtonBase> clickableArea;

    Choice choice = Choice::None;
    engine::TweenSlot scaleTweenId;
};

}
