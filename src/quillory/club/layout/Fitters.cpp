#include "quillory/club/layout/Fitters.h"

#include "engine/ui/Canvas.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"

using engine::SceneObject;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<MatchHeight> registeredHeight{
    engine::Registered<MatchHeight>("MatchHeight").Calls("Execute", &MatchHeight::Execute)};
const engine::Registered<MatchWidth> registeredWidth{
    engine::Registered<MatchWidth>("MatchWidth").Calls("Execute", &MatchWidth::Execute)};
const engine::Registered<MatchSizeDelta> registeredSize{
    engine::Registered<MatchSizeDelta>("MatchSizeDelta").Calls("Execute", &MatchSizeDelta::Execute)};
const engine::Registered<MatchWidestTarget> registeredWidest{"MatchWidestTarget"};
const engine::Registered<MatchLocalScale> registeredScale{"MatchLocalScale"};
const engine::Registered<MatchPosition> registeredPosition{"MatchPosition"};
const engine::Registered<RotatedRTFitter> registeredRotated{"RotatedRTFitter"};
const engine::Registered<OnRectTransformDimensionsChanged> registeredChanged{
    "OnRectTransformDimensionsChanged"};
}

void LengthMatcher::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("referenceRect", referenceRect);
    field("updateNextFrame", updateNextFrame);
    field("updatedNextFrame", updatedNextFrame);
}

void LengthMatcher::OnEnable() {
    Listen(SafeAreaHelper::OnSafeAreaChanged, [this] {
        Execute();
        updateNextFrame = true;
    });
    Execute();
}

void LengthMatcher::OnUpdate() {
    if (!updateNextFrame && updatedNextFrame) return;
    Execute();
    updatedNextFrame = true;
}

void LengthMatcher::Execute() {
    if (referenceRect) Match(*referenceRect);
}

void MatchHeight::Match(const SceneObject& reference) {
    SetHeight(Object(), HeightOf(reference) * reference.LocalScale().y);
}

void MatchWidth::Match(const SceneObject& reference) {
    const SceneObject* parent = Object().Parent();
    const float scale =
        Object().LocalScale().x * (parent ? parent->LocalScale().x : 1) * reference.LocalScale().x;
    if (scale != 0) SetWidth(Object(), WidthOf(reference) / scale);
}

void MatchSizeDelta::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("target", target);
    field("reference", reference);
}

void MatchSizeDelta::Execute() {
    if (target && reference) target->SetRectSize(reference->LocalRect().size);
}

void MatchWidestTarget::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("local", local);
    field("targets", targets);
}

void MatchWidestTarget::OnUpdate() {
    if (!local) return;
    float widest = 0;
    for (const auto& target : targets)
        if (target) widest = std::max(widest, WidthOf(*target));
    if (WidthOf(*local) != widest) SetWidth(*local, widest);
}

void MatchLocalScale::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("target", target);
    field("reference", reference);
}

void MatchLocalScale::OnUpdate() {
    if (target && reference) ScaleTo(*target, reference->LocalScale());
}

void MatchPosition::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("target", target);
    field("reference", reference);
}

void MatchPosition::OnUpdate() {
    if (!target || !reference) return;
    // Nobody sees a hundredth of a pixel, and to move costs drawing anew.
    constexpr float UNSEEN = 0.01f;
    const engine::vec3 place = reference->Position();
    if (glm::distance(target->Position(), place) > UNSEEN) target->SetPosition(place);
}

void RotatedRTFitter::OnEnable() {
    Listen(SafeAreaHelper::OnSafeAreaChanged, &RotatedRTFitter::UpdateLayout);
    UpdateLayout();
}

void RotatedRTFitter::UpdateLayout() {
    const auto* canvas = Object().FindInAncestors<engine::Canvas>();
    if (!canvas) return;
    const engine::vec2 size = canvas->Root().Object().LocalRect().size;
    Object().SetRectSize({size.y, size.x});
}

void OnRectTransformDimensionsChanged::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("onChanged", onChanged);
}

}
