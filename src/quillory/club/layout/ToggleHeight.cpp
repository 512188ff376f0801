#include "quillory/club/layout/ToggleHeight.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ToggleHeight> registered{engine::Registered<ToggleHeight>("ToggleHeight")
                                                      .Calls("Toggle", &ToggleHeight::Toggle)
                                                      .Calls("Expand", &ToggleHeight::Expand)
                                                      .Calls("Refresh", &ToggleHeight::Refresh)};
}

void ToggleHeight::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("target", target);
    field("time", time);
    field("predefinedHeights", predefinedHeights);
    field("contractedHeight", contractedHeight);
    field("expandedHeight", expandedHeight);
}

float ToggleHeight::GetHeight(bool ofExpanded) const {
    if (predefinedHeights) return ofExpanded ? expandedHeight : contractedHeight;
    return ofExpanded ? ExpandedHeight : ContractedHeight;
}

void ToggleHeight::Expand(bool expand) {
    if (expand != expanded) ChangeTo(expand);
}

void ToggleHeight::ChangeTo(bool newExpanded) {
    resizing.Cancel();
    expanded = newExpanded;
    ExpandStateChangeStarted(newExpanded);
    resizing = engine::Tween::Value<float>(
        this, target->Placement().sizeDelta.y, GetHeight(newExpanded), time,
        {this, &ToggleHeight::SetTargetHeight},
        {.easing = engine::Ease::InOutQuad,
         .onEnd = {this, [this, newExpanded] { ExpandStateChangeEnded(newExpanded); }}});
}

void ToggleHeight::SetExpanded(bool newExpanded) {
    resizing.Cancel();
    SetTargetHeight(GetHeight(newExpanded));
    expanded = newExpanded;
    ExpandStateChangeStarted(newExpanded);
    ExpandStateChangeEnded(newExpanded);
}

void ToggleHeight::SetTargetHeight(float newHeight) {
    engine::RectPlacement placement = target->Placement();
    placement.sizeDelta.y = newHeight;
    target->SetPlacement(placement);
}

}
