#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/collection/AnimalData.h"

namespace engine {
class AudioClip;
class Camera;
class Image;
class Label;
class ParticleSystem;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
}

namespace Tessary::Collection {

class KapVisualsUI;
class NewKapEffect;

/// A kap of the collection. While its animal is not complete, a lid hides it, which goes up a little with
/// every piece.
class CollectionKap : public Component {
public:
    using Selected = engine::Callback<CollectionKap&>;

    /// Shows an animal; a tap calls back with this kap.
    virtual void Init(Asset<AnimalData> animal, Selected onSelected);
    /// Brings the kap in line with what the player has of its animal now.
    virtual void UpdateProgress();
    /// As it looks with so many pieces of a locked animal.
    void SetProgress(int current, int total);

    const Asset<AnimalData>& Animal() const { return animalData; }
    /// Its animal is complete.
    bool IsUnlocked() const { return animalData->IsUnlocked; }
    Shared::UI::AnimatableButton& Button() const;

    // Both count from the next `Init` or `UpdateProgress` on.
    void SetDoNotShowLockedFrame(bool doNotShow) { doNotShowLockedFrame = doNotShow; }
    void SetDoNotShowProgressText(bool doNotShow) { showProgressText = !doNotShow; }

    /// From nothing.
    void Appear(float time, float delay, Action callback = {});
    void Hide(float time);
    /// Not while it appears or hides.
    bool IsShown() const { return isShown; }
    /// The selected kap takes no taps.
    void Select(bool select);
    void EnableCheckMark(bool enable);

    /// From so many times its size. Something has landed on it.
    void Bounce(float size);
    void PlayUpdateParticles();
    void PlayUnlockParticles();
    void PlayNewKapEffect();
    void StopNewKapEffect();
    void PlayHappyAnimation();

    void ShowNewEntryNotification(bool show);
    bool IsNewEntryNotificationShown() const;

    bool IsVisibleInside(const SceneObject& rect) const;
    bool IsVisible(const engine::Camera& camera) const;
    /// Switches off what is costly to draw.
    void SetVisibility(bool visible);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void OnClicked();
    void ShowAnimal();
    void ShowLid();

    Ref<KapVisualsUI> kapVisuals;
    Ref<Shared::UI::AnimatableButton> button;
    Ref<SceneObject> checkmark;
    Ref<engine::Image> newEntryNotificationRenderer;
    Ref<engine::Image> lockedEgg;
    Ref<SceneObject> lockedFrame;
    Ref<SceneObject> lockedInside;
    Ref<engine::Label> progressText;
    bool showProgressText = true;
    /// What is seen of the lid. It hangs upside down: its top, which gives way, is the lower edge of the kap.
    Ref<SceneObject> progressMaskRect;
    float defaultProgressMaskTop = 0;
    float defaultProgressMaskBottom = 0;
    /// In place of the egg of an animal of which there is no piece yet.
    Ref<SceneObject> noProgressLockedEgg;
    /// In place of a count.
    Ref<SceneObject> questionMark;
    // May be missing.
    Ref<SceneObject> particlesParent;
    Ref<engine::ParticleSystem> updateParticles;
    Asset<engine::AudioClip> updateSfx;
    Ref<engine::ParticleSystem> unlockParticles;
    Asset<engine::AudioClip> unlockSfx;
    Ref<NewKapEffect> newKapEffect;

    Asset<AnimalData> animalData;
    Selected onKapSelected;
    bool doNotShowLockedFrame = false;
    vec3 initKapScale{1};
    engine::TweenSlot scaling;
    engine::TweenSlot checkmarkScaling;
    bool isShown = true;
};

}
