#include "tessary/collection/view/CollectionViewPanel.h"

#include <algorithm>

#include "engine/ui/Canvas.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<CollectionViewPanel> registered{"CollectionViewPanel"};
}

void CollectionViewPanelSettings::Fields(engine::FieldVisitor& field) {
    field("posX", posX);
    field("width", width);
}

void CollectionViewPanel::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("canvasRectTransform", canvasRectTransform);
    field("rectTransform", rectTransform);
}

void CollectionViewPanel::OnWake() {
    if (!canvasRectTransform) canvasRectTransform = Object().FindInAncestors<engine::Canvas>()->Object();
}

void CollectionViewPanel::Set(const CollectionViewPanelSettings& newSettings, float time, Action callback) {
    settings = newSettings;
    sliding.Cancel();
    if (time <= 0) {
        Place(settings.posX, Width());
        return callback();
    }
    const vec2 start(rectTransform->Placement().anchoredPosition.x, rectTransform->LocalRect().size.x);
    const vec2 target(settings.posX, Width());
    sliding = engine::Tween::Value<float>(this, 0, 1, time,
                                          {this,
                                           [this, start, target](float share) {
                                               const vec2 now = engine::Mix(start, target, share);
                                               Place(now.x, now.y);
                                           }},
                                          {.easing = engine::Ease::InSine, .onEnd = std::move(callback)});
}

void CollectionViewPanel::OnUpdate() {
    const vec2 size = canvasRectTransform->LocalRect().size;
    if (size == canvasSize) return;
    canvasSize = size;
    if (!sliding.IsRunning()) Place(rectTransform->Placement().anchoredPosition.x, Width());
}

float CollectionViewPanel::Width() const {
    return std::clamp(settings.width, 0.0f, canvasRectTransform->LocalRect().size.x);
}

void CollectionViewPanel::Place(float posX, float width) {
    rectTransform->SetRectSize({width, rectTransform->LocalRect().size.y});
    rectTransform->SetAnchoredPosition({posX, rectTransform->Placement().anchoredPosition.y});
}

}
