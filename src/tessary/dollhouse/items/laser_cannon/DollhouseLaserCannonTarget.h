#pragma once
#include "engine/maths/Curve.h"
#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class SortingGroup;
class Sprite;
class SpriteRenderer;
}
namespace Tessary {
class ParticlesVfx;
}

namespace Tessary::Dollhouse {

/// How a target looks, and what flies when it bursts.
struct LaserCannonTargetSettings {
    Asset<engine::Sprite> sprite;
    engine::Gradient gradient;

    void Fields(engine::FieldVisitor& field);
};

/// Floats in the air until it is shot.
class DollhouseLaserCannonTarget : public Component, public Quillory::IClickable {
public:
    /// The child wants it to be shot.
    Event<> OnClick;
    /// A shot is on its way.
    bool IsTargeted = false;

    void Appear();
    /// It bursts, shrinks and is gone.
    void DestroyTarget();

    bool CanClick() const override { return canClick && !IsTargeted; }
    void OnClickStart(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::SpriteRenderer> spriteRenderer;
    float targetScale = 1;
    /// Seconds in which it shrinks.
    float destroyTime = 0.2f;
    // It bobs by so much, and so fast.
    vec2 amplitudeYMinMax{0};
    float amplitudeChangeSpeed = 1;
    std::vector<LaserCannonTargetSettings> settingsList;
    Ref<ParticlesVfx> particlesVfx;
    Asset<engine::AudioClip> appearSfx;

    engine::Gradient burstColors;
    bool canClick = true;
    engine::TweenSlot scaling;
    vec3 initPos{0};
    float amplitudeY = 0;
    /// Radians.
    float phase = 0;
};

}
