#pragma once
#include "engine/maths/Curve.h"
#include "engine/ui/widgets/WiredCall.h"
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory::Subscription::UI {

/// Sets something by the shape of the screen: `narrowestAspect` and `widestAspect` (width to height) are the
/// shapes at which its two values hold. It acts when the shape or the safe area has changed.
class AspectFollower : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    AspectFollower(float narrowest, float widest) : narrowestAspect(narrowest), widestAspect(widest) {}

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override { previousAspect = 0; }

    virtual bool HasTarget() const = 0;
    /// 1 at the narrowest aspect, 0 at the widest.
    virtual void Apply(float share) = 0;

private:
    float narrowestAspect;
    float widestAspect;
    float previousAspect = 0;
};

class AspectPositionInterpolator : public AspectFollower {
public:
    AspectPositionInterpolator() : AspectPositionInterpolator(1, 1) {}
    void Fields(engine::FieldVisitor& field) override;

protected:
    AspectPositionInterpolator(float narrowest, float widest) : AspectFollower(narrowest, widest) {}
    bool HasTarget() const override { return bool(targetTransform); }
    void Apply(float share) override;

private:
    Ref<engine::SceneObject> targetTransform;
    bool affectX = true;
    bool affectY = true;
    engine::vec2 positionAtNarrowestResolution{0};
    engine::vec2 positionAtWidestResolution{0};
};

class AspectPositionInterpolatorCurve : public AspectPositionInterpolator {
public:
    AspectPositionInterpolatorCurve() : AspectPositionInterpolator(2.7f, 1.2f) {}
    void Fields(engine::FieldVisitor& field) override;

protected:
    void Apply(float share) override;

private:
    engine::Curve ratioCurve = engine::Curve::Line({0, 1}, {1, 1});
};

class AspectRatioScaler : public AspectFollower {
public:
    AspectRatioScaler() : AspectFollower(1, 1) {}
    void Fields(engine::FieldVisitor& field) override;

protected:
    AspectRatioScaler(float narrowest, float widest) : AspectFollower(narrowest, widest) {}
    void OnWake() override;
    bool HasTarget() const override { return bool(targetTransform); }
    void SetScale(float scale);
    void Apply(float share) override;

private:
    Ref<engine::SceneObject> targetTransform;
    bool x = true;
    bool y = true;
    bool z = true;
    float scaleAtNarrowestResolution = 1;
    float scaleAtWidestResolution = 0.6f;
    std::vector<engine::WiredCall> onScaleChanged;
    engine::vec3 initialScale{1};
};

class AspectRatioScalerCurve : public AspectRatioScaler {
public:
    AspectRatioScalerCurve() : AspectRatioScaler(2.7f, 1.2f) {}
    void Fields(engine::FieldVisitor& field) override;

protected:
    void Apply(float share) override;

private:
    engine::Curve scaleCurve = engine::Curve::Line({0, 1}, {1, 1});
};

class SizeDeltaBasedOnAspectRatio : public AspectFollower {
public:
    SizeDeltaBasedOnAspectRatio() : AspectFollower(1, 1) {}
    void Fields(engine::FieldVisitor& field) override;

protected:
    bool HasTarget() const override { return bool(targetTransform); }
    void Apply(float share) override;

private:
    Ref<engine::SceneObject> targetTransform;
    bool affectWidth = true;
    bool affectHeight = true;
    engine::vec2 sizeDeltaAtNarrowestResolution{0};
    engine::vec2 sizeDeltaAtWidestResolution{0};
};

/// By the panel's own measure of the screen.
class TextFontSizeBasedOnAspectRatio : public AspectFollower {
public:
    TextFontSizeBasedOnAspectRatio() : AspectFollower(1, 1) {}
    void Fields(engine::FieldVisitor& field) override;

protected:
    bool HasTarget() const override { return bool(targetText); }
    void Apply(float share) override;

private:
    Ref<engine::Label> targetText;
    float narrowestSize = 100;
    float widestSize = 100;
};

/// Shows one of two objects by the shape that the screen has at first.
class AspectRatioObjectPicker : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    float aspectRatioBreakpoint = 0;
    Ref<engine::SceneObject> lessThanBreakpointObject;
    Ref<engine::SceneObject> moreThanBreakpointObject;
};

}
