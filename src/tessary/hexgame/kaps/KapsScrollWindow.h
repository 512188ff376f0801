#pragma once
#include "quillory/base/touch/IClickable.h"
#include "quillory/base/touch/IDraggable.h"
#include "tessary/hexgame/touch/HeldFinger.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Camera;
}
namespace Tessary::Shared {
class Wobble;
}

namespace Tessary::HexGame {

/// The strip behind the kaps, by which a finger pulls the tray up and down. The tray answers each finger on
/// it, also when there is nothing to pull.
class KapsScrollWindow : public Component, public Quillory::IDraggable, public Quillory::IClickable {
public:
    /// A tutorial's switch, beside that of the owner (`SetEnabled`).
    bool Interactable = true;

    /// Switched off under a finger, it is let go.
    void SetEnabled(bool isEnabled);
    bool IsEnabled() const { return isScrollEnabled; }

    void SetUICamera(engine::Camera& newUICamera);
    /// `newOnScroll` gets how far the finger went up, in the world.
    void SetEventCallbacks(Action newOnScrollStart, engine::Callback<float> newOnScroll,
                           Action newOnScrollEnd);

    /// Whether a finger that went this way (in pixels) means to scroll: far enough, and within `maxAngle`
    /// degrees of straight up or down.
    bool TryDrag(vec3 direction, float maxAngle) const;

    bool CanDrag() const override { return isScrollEnabled; }
    void OnDragStart(vec3 touchPos) override;
    void OnDragContinue(vec3 touchPos, engine::TouchPhase phase) override;
    void OnDragEnd(vec3 touchPos) override { LetGo(); }
    void OnDragCanceled(vec3 touchPos) override { LetGo(); }
    SceneObject& GetTransform() const override { return Object(); }
    /// The level's router does not rank what it finds; an error.
    int GetPriority() const override;

    bool CanClick() const override { return Interactable; }
    void OnClickStart(vec3 touchPos) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override { LetGo(); }

private:
    void LetGo();

    /// What moves under a finger, and how that sounds.
    std::vector<Ref<Shared::Wobble>> wobbles;
    Asset<engine::AudioClip> touchSfx;
    /// Pixels.
    float minScrollOffset = 10;
    Ref<engine::Camera> uiCamera;
    vec3 prevTouchWorldPos{0};
    engine::Callback<float> onScroll;
    Action onScrollStart;
    Action onScrollEnd;
    bool isScrollEnabled = false;
    bool isScrolling = false;
    HeldFinger finger;
};

}
