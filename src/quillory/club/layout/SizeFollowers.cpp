#include "quillory/club/layout/SizeFollowers.h"

#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "quillory/club/layout/Offsets.h"

using engine::SceneObject;
using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<MinMaxRectSizeBasedOnTargets> registeredSum{"MinMaxRectSizeBasedOnTargets"};
const engine::Registered<FitRemainingSpace> registeredRest{"FitRemainingSpace"};

/// The lower limit counts where the two cross.
float Within(float value, float lowest, float highest) {
    return value < lowest ? lowest : std::min(value, highest);
}

}

void MinMaxRectSizeBasedOnTargets::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("isLayoutElement", isLayoutElement);
    field("height", height);
    field("width", width);
    field("checkIfActiveRT", checkIfActiveRT);
    field("local", local);
    field("layoutElement", layoutElement);
    field("targets", targets);
    field("minHeight", minHeight);
    field("maxHeight", maxHeight);
    field("minWidth", minWidth);
    field("maxWidth", maxWidth);
    field("widthPadding", widthPadding);
    field("heightPadding", heightPadding);
}

void MinMaxRectSizeBasedOnTargets::AddTargetRectTransform(SceneObject& newTarget) {
    if (std::find(targets.begin(), targets.end(), &newTarget) == targets.end())
        targets.emplace_back(newTarget);
}

void MinMaxRectSizeBasedOnTargets::RemoveTargetRectTransform(SceneObject& oldTarget) {
    std::erase(targets, Ref<SceneObject>(oldTarget));
}

vec2 MinMaxRectSizeBasedOnTargets::WantedSize() const {
    vec2 sum{widthPadding, heightPadding};
    for (const auto& target : targets)
        if (target && (!checkIfActiveRT || target->IsActive()))
            sum += target->LocalRect().size * target->LocalScale().y;
    return {Within(sum.x, minWidth, maxWidth), Within(sum.y, minHeight, maxHeight)};
}

void MinMaxRectSizeBasedOnTargets::Fit() {
    const vec2 wanted = WantedSize();
    if (isLayoutElement) {
        if (layoutElement && width) layoutElement->preferredSize.x = wanted.x;
        if (layoutElement && height) layoutElement->preferredSize.y = wanted.y;
        return;
    }
    if (!local) return;
    engine::RectPlacement placement = local->Placement();
    if (width) placement.sizeDelta.x = wanted.x;
    if (height) placement.sizeDelta.y = wanted.y;
    if (engine::AreSame(placement.sizeDelta, local->Placement().sizeDelta)) return;
    local->SetPlacement(placement);
    engine::Layout::Rebuild(*local);
}

void FitRemainingSpace::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("local", local);
    field("target", target);
    field("targetParent", targetParent);
    field("height", height);
    field("width", width);
    field("setMinSizes", setMinSizes);
    field("minHeight", minHeight);
    field("minWidth", minWidth);
}

void FitRemainingSpace::OnUpdate() {
    if (!local || !target || !targetParent) return;
    vec2 left = targetParent->LocalRect().size - target->LocalRect().size;
    if (setMinSizes) left = glm::max(left, vec2(minWidth, minHeight));
    if (height && HeightOf(*local) != left.y) SetHeight(*local, left.y);
    if (width && WidthOf(*local) != left.x) SetWidth(*local, left.x);
}

}
