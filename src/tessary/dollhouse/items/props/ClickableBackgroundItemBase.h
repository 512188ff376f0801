#pragma once
#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/dollhouse/items/DollhouseIdleItemBase.h"

namespace engine {
class AudioClip;
}
namespace Tessary::Shared {
class AnimationEventTrigger;
class AudioObject;
}

namespace Tessary::Dollhouse {

/// What is heard when a clip of the prop calls this name.
struct EventSfx {
    std::string eventName;
    Asset<engine::AudioClip> sfx;

    void Fields(engine::FieldVisitor& field);
};

/// A prop that answers a tap. It gives way under the finger and springs back. An item that animals use can
/// have one to be tapped in its place.
class ClickableBackgroundItemBase : public DollhouseIdleItemBase, public Quillory::IClickable {
public:
    /// A tap has brought it into its clicked state, or out of it.
    Event<bool> OnClicked;

    bool IsClickEnabled = true;
    virtual bool IsClicked() const { return false; }
    /// What the tap has started is over, or something else has taken its place. Nothing shows and nobody
    /// hears.
    virtual void CancelItemClick() = 0;

    void Init(bool isLocked) override;

    bool CanClick() const override { return IsClickEnabled; }
    void OnClickStart(vec3 touchPos) override;
    void OnClickEnd(vec3 touchPos) override;
    void OnClickCanceled(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    /// A finger was lifted on it.
    virtual void OnItemClicked() = 0;
    virtual void PlayClickSfx();
    void StopClickSfx();
    Shared::AudioObject* PlaySfx(const Asset<engine::AudioClip>& sfx, bool isKept) const;

private:
    void Press(float scale);
    void OnAnimationEvent(const std::string& eventName);

    /// The prop itself if there is none.
    Ref<SceneObject> scaleObject;
    float scaleMultiplier = 0.9f;
    /// The list goes before the one.
    Asset<engine::AudioClip> clickSfx;
    std::vector<Asset<engine::AudioClip>> clickSfxList;
    float clickSfxVolume = 1;
    /// The next tap ends the sound of the one before.
    bool canCancelClickSfx = false;
    Ref<Shared::AnimationEventTrigger> sfxEventTrigger;
    std::vector<EventSfx> eventSfxList;

    vec3 initScale{1};
    engine::TweenSlot pressing;
    bool isBeingClicked = false;
    Ref<Shared::AudioObject> clickAudioObject;
    Ref<Shared::AudioObject> eventAudioObject;
};

}
