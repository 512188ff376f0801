#include "quillory/club/games/carousel/GamesTabImageCarouselView.h"

#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/games/carousel/ImageCarouselChildView.h"
#include "quillory/club/layout/Offsets.h"

using engine::SceneObject;
using engine::vec3;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<GamesTabImageCarouselView> registered{"GamesTabImageCarouselView"};

void SetX(SceneObject& element, float x) {
    const vec3 place = element.LocalPosition();
    element.SetLocalPosition({x, place.y, place.z});
}

void ScaleFlat(SceneObject& element, float scale) {
    ScaleTo(element, {scale, scale, 1});
}

}

void GamesTabImageCarouselView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("closeButton", closeButton);
    field("childViewPrefab", childViewPrefab);
    field("dynamicContainer", dynamicContainer);
    field("contentHolder", contentHolder);
    field("swipeDetector", swipeDetector);
    field("focusedViewScale", focusedViewScale);
    field("unfocusedViewScale", unfocusedViewScale);
    field("spacing", spacing);
    field("horizontalPadding", horizontalPadding);
    field("animTime", animTime);
}

void GamesTabImageCarouselView::OnWake() {
    Listen(closeButton->OnClick, [this](BasicButton&) { Object().SetActive(false); });
    Listen(swipeDetector->OnSwiped, &GamesTabImageCarouselView::OnSwiped);
}

void GamesTabImageCarouselView::OnDisable() {
    Dispose();
}

void GamesTabImageCarouselView::Setup(const std::vector<Ref<engine::Texture>>& screenshots,
                                      int initialIndex) {
    // Two fingers can open it twice.
    Dispose();
    Object().SetActive(!screenshots.empty());
    if (screenshots.empty()) return;

    const float maxWidth = WidthOf(*dynamicContainer) - 2 * horizontalPadding;
    float x = 0;
    for (const auto& screenshot : screenshots) {
        auto& view = pictures.Take(*childViewPrefab, contentHolder.Get());
        view.Setup(*screenshot, HeightOf(*contentHolder), maxWidth);
        const float half = (spacing + WidthOf(view.Root())) * 0.5f;
        if (!views.empty()) x += half;
        SetX(view.Root(), x);
        x += half;
        views.emplace_back(view);
    }
    SetWidth(*contentHolder, x);
    focusedViewID = std::clamp(initialIndex, 0, static_cast<int>(views.size()) - 1);
    ScaleToFocus();
    SetX(*contentHolder, -views[focusedViewID]->Root().LocalPosition().x);
}

void GamesTabImageCarouselView::Dispose() {
    sliding.Cancel();
    for (const auto& view : views) {
        if (!view) continue;
        view->Dispose();
        view->Object().SetActive(false);
    }
    views.clear();
}

void GamesTabImageCarouselView::OnSwiped(SwipeDirection direction) {
    if (direction == SwipeDirection::Left) TryScrollTo(focusedViewID - 1);
    if (direction == SwipeDirection::Right) TryScrollTo(focusedViewID + 1);
}

void GamesTabImageCarouselView::TryScrollTo(int newIndex) {
    newIndex = std::clamp(newIndex, 0, static_cast<int>(views.size()) - 1);
    if (newIndex == focusedViewID) return;
    SceneObject& before = views[std::exchange(focusedViewID, newIndex)]->Root();
    SceneObject& next = views[newIndex]->Root();
    if (sliding.IsRunning()) ScaleToFocus();

    const float start = contentHolder->LocalPosition().x;
    const float target = -next.LocalPosition().x;
    sliding = engine::Tween::Value<float>(
        this, 0, 1, animTime,
        {this, [this, &before, &next, start, target](float time) {
             SetX(*contentHolder, engine::Mix(start, target, engine::Eased(engine::Ease::InOutCubic, time)));
             ScaleFlat(next, engine::Mix(unfocusedViewScale, focusedViewScale, time));
             ScaleFlat(before, engine::Mix(focusedViewScale, unfocusedViewScale, time));
         }});
}

void GamesTabImageCarouselView::ScaleToFocus() {
    for (int i = 0; i < static_cast<int>(views.size()); ++i)
        ScaleFlat(views[i]->Root(), i == focusedViewID ? focusedViewScale : unfocusedViewScale);
}

}
