#pragma once
#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// Tells everybody when the shape of the screen changes. It lives on a canvas of its own as long as the game;
/// a later one destroys its object.
class AspectChangeListener : public Component {
public:
    /// Always before the one with the new ratio.
    static inline Event<> OnAspectChanged;
    static inline Event<float> OnAspectValueChanged;

    /// Width to height.
    static float Aspect();

protected:
    void OnWake() override;
    void OnRectChanged() override;

private:
    static inline Ref<AspectChangeListener> listener;
};

/// Gives its object another size on another shape of screen.
class ScaleBasedOnAspect : public Component {
public:
    void OnAspectChanged(float aspect);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnStart() override;

    /// 0 at the narrowest aspect, 1 at the widest.
    virtual float Fraction(float aspect) const;
    virtual void Apply(float fraction);

private:
    float minAspect = 4 / 3.0f;
    float targetAspect = 16 / 9.0f;
    /// At the narrowest aspect and at the widest.
    vec2 minMaxScale{1};
    /// Authored width to height of the scale.
    float initScaleAspect = 1;
};

/// Moves it, too.
class MoveAndScaleBasedOnAspect : public ScaleBasedOnAspect {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    float Fraction(float aspect) const override;
    void Apply(float fraction) override;

private:
    /// At the widest aspect.
    vec3 targetPos{0};
    /// At the narrowest.
    vec3 otherPos{0};
    bool localPos = false;
    bool useFractionCurve = false;
    engine::Curve fractionCurve;
};

}
