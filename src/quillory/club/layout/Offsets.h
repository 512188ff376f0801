#pragma once
#include "engine/objects/SceneObject.h"

namespace Quillory::Subscription::UI {

/// How far the corners of an element lie from its anchors, the lower left and the upper right one.
inline engine::vec2 OffsetMin(const engine::SceneObject& element) {
    const auto& placement = element.Placement();
    return placement.anchoredPosition - placement.sizeDelta * placement.pivot;
}
inline engine::vec2 OffsetMax(const engine::SceneObject& element) {
    return OffsetMin(element) + element.Placement().sizeDelta;
}
inline void SetOffsets(engine::SceneObject& element, engine::vec2 min, engine::vec2 max) {
    engine::RectPlacement placement = element.Placement();
    placement.sizeDelta = max - min;
    placement.anchoredPosition = min + placement.sizeDelta * placement.pivot;
    element.SetPlacement(placement);
}

/// The size that an element has now.
inline float WidthOf(const engine::SceneObject& element) {
    return element.LocalRect().size.x;
}
inline float HeightOf(const engine::SceneObject& element) {
    return element.LocalRect().size.y;
}
inline void SetWidth(engine::SceneObject& element, float width) {
    element.SetRectSize({width, HeightOf(element)});
}
inline void SetHeight(engine::SceneObject& element, float height) {
    element.SetRectSize({WidthOf(element), height});
}

// For those who say it in every frame: what is there already is left alone, with everything below it.
inline void PutAt(engine::SceneObject& element, engine::vec2 anchoredPosition) {
    if (!engine::AreSame(element.Placement().anchoredPosition, anchoredPosition))
        element.SetAnchoredPosition(anchoredPosition);
}
inline void PutAtLocal(engine::SceneObject& element, engine::vec3 place) {
    if (!engine::AreSame(element.LocalPosition(), place)) element.SetLocalPosition(place);
}
inline void ScaleTo(engine::SceneObject& element, engine::vec3 scale) {
    if (!engine::AreSame(element.LocalScale(), scale)) element.SetLocalScale(scale);
}
inline void ResizeTo(engine::SceneObject& element, engine::vec2 size) {
    if (!engine::AreSame(element.LocalRect().size, size)) element.SetRectSize(size);
}

}
