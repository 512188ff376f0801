#include "quillory/club/layout/AspectFollower.h"

#include "engine/drawing/Screen.h"
#include "engine/ui/Label.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"

using engine::vec2;
using engine::vec3;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<AspectPositionInterpolator> registeredPosition{"AspectPositionInterpolator"};
const engine::Registered<AspectPositionInterpolatorCurve> registeredPositionCurve{
    "AspectPositionInterpolatorCurve"};
const engine::Registered<AspectRatioScaler> registeredScaler{"AspectRatioScaler"};
const engine::Registered<AspectRatioScalerCurve> registeredScalerCurve{"AspectRatioScalerCurve"};
const engine::Registered<SizeDeltaBasedOnAspectRatio> registeredSize{"SizeDeltaBasedOnAspectRatio"};
const engine::Registered<TextFontSizeBasedOnAspectRatio> registeredFont{"TextFontSizeBasedOnAspectRatio"};
const engine::Registered<AspectRatioObjectPicker> registeredPicker{"AspectRatioObjectPicker"};
}

void AspectFollower::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("narrowestAspect", narrowestAspect);
    field("widestAspect", widestAspect);
}

void AspectFollower::OnEnable() {
    Listen(SafeAreaHelper::OnSafeAreaChanged, [this] { previousAspect = 0; });
}

void AspectFollower::OnUpdate() {
    const float aspect = engine::Screen::Aspect();
    if (!HasTarget() || aspect == previousAspect) return;
    previousAspect = aspect;
    const float range = narrowestAspect - widestAspect;
    Apply(range == 0 ? 0 : std::clamp((aspect - widestAspect) / range, 0.0f, 1.0f));
}

void AspectPositionInterpolator::Fields(engine::FieldVisitor& field) {
    AspectFollower::Fields(field);
    field("targetTransform", targetTransform);
    field("affectX", affectX);
    field("affectY", affectY);
    field("positionAtNarrowestResolution", positionAtNarrowestResolution);
    field("positionAtWidestResolution", positionAtWidestResolution);
}

void AspectPositionInterpolator::Apply(float share) {
    const vec2 wanted = engine::Mix(positionAtWidestResolution, positionAtNarrowestResolution, share);
    vec2 position = targetTransform->Placement().anchoredPosition;
    if (affectX) position.x = wanted.x;
    if (affectY) position.y = wanted.y;
    targetTransform->SetAnchoredPosition(position);
}

void AspectPositionInterpolatorCurve::Fields(engine::FieldVisitor& field) {
    AspectPositionInterpolator::Fields(field);
    field("ratioCurve", ratioCurve);
}

void AspectPositionInterpolatorCurve::Apply(float share) {
    AspectPositionInterpolator::Apply(std::clamp(ratioCurve.At(share), 0.0f, 1.0f));
}

void AspectRatioScaler::Fields(engine::FieldVisitor& field) {
    AspectFollower::Fields(field);
    field("targetTransform", targetTransform);
    field("x", x);
    field("y", y);
    field("z", z);
    field("scaleAtNarrowestResolution", scaleAtNarrowestResolution);
    field("scaleAtWidestResolution", scaleAtWidestResolution);
    field("onScaleChanged", onScaleChanged);
}

void AspectRatioScaler::OnWake() {
    if (targetTransform) initialScale = targetTransform->LocalScale();
}

void AspectRatioScaler::Apply(float share) {
    SetScale(engine::Mix(scaleAtWidestResolution, scaleAtNarrowestResolution, share));
}

void AspectRatioScaler::SetScale(float scale) {
    const vec3 wanted{x ? scale : initialScale.x, y ? scale : initialScale.y, z ? scale : initialScale.z};
    if (targetTransform->LocalScale() == wanted) return;
    targetTransform->SetLocalScale(wanted);
    engine::CallAll(onScaleChanged);
}

void AspectRatioScalerCurve::Fields(engine::FieldVisitor& field) {
    AspectRatioScaler::Fields(field);
    field("scaleCurve", scaleCurve);
}

void AspectRatioScalerCurve::Apply(float share) {
    SetScale(scaleCurve.At(share));
}

void SizeDeltaBasedOnAspectRatio::Fields(engine::FieldVisitor& field) {
    AspectFollower::Fields(field);
    field("targetTransform", targetTransform);
    field("affectWidth", affectWidth);
    field("affectHeight", affectHeight);
    field("sizeDeltaAtNarrowestResolution", sizeDeltaAtNarrowestResolution);
    field("sizeDeltaAtWidestResolution", sizeDeltaAtWidestResolution);
}

void SizeDeltaBasedOnAspectRatio::Apply(float share) {
    const vec2 size = engine::Mix(sizeDeltaAtWidestResolution, sizeDeltaAtNarrowestResolution, share);
    if (affectHeight) SetHeight(*targetTransform, size.y);
    if (affectWidth) SetWidth(*targetTransform, size.x);
}

void TextFontSizeBasedOnAspectRatio::Fields(engine::FieldVisitor& field) {
    AspectFollower::Fields(field);
    field("targetText", targetText);
    field("narrowestSize", narrowestSize);
    field("widestSize", widestSize);
}

void TextFontSizeBasedOnAspectRatio::Apply(float) {
    const float size = ScreenShape::GetDynamicSize(narrowestSize, widestSize);
    if (targetText->Style().size != size) targetText->SetFontSize(size);
}

void AspectRatioObjectPicker::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("aspectRatioBreakpoint", aspectRatioBreakpoint);
    field("lessThanBreakpointObject", lessThanBreakpointObject);
    field("moreThanBreakpointObject", moreThanBreakpointObject);
}

void AspectRatioObjectPicker::OnStart() {
    const bool isLess = engine::Screen::Aspect() < aspectRatioBreakpoint;
    if (lessThanBreakpointObject) lessThanBreakpointObject->SetActive(isLess);
    if (moreThanBreakpointObject) moreThanBreakpointObject->SetActive(!isLess);
}

}
