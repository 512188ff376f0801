#include "tessary/shared/ui/panels/UIScrollViewBase.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Scrollbar.h"
#include "engine/ui/widgets/ScrollView.h"
#include "tessary/shared/maths/RectTransformExtensions.h"

using engine::Tween;

namespace Tessary::Shared::UI {

void UIScrollViewBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("screenRect", screenRect);
    field("viewportRect", viewportRect);
    field("scaleTransform", scaleTransform);
    field("scrollOffset", scrollOffset);
    field("extraScrollOffsetFromTop", extraScrollOffsetFromTop);
    field("scrollRect", scrollRect);
    field("scrollbar", scrollbar);
    field("scrollDirection", scrollDirection);
}

void UIScrollViewBase::OnWake() {
    if (!screenRect) screenRect = Object().FindInAncestors<engine::Canvas>()->Object();
}

void UIScrollViewBase::Show(bool resetScroll) {
    InitScrollView();
    Object().SetActive(true);
    if (resetScroll) ResetScroll();
}

void UIScrollViewBase::Hide() {
    Object().SetActive(false);
}

void UIScrollViewBase::ResetScroll() {
    scrollTweenId.Cancel();
    SetNormalizedScrollPosition(scrollDirection == ScrollDirection::Vertical ? 1 : 0.5f);
}

void UIScrollViewBase::SetNormalizedScrollPosition(float position) {
    if (scrollDirection == ScrollDirection::Vertical) {
        scrollRect->SetVerticalPosition(position);
    } else {
        scrollRect->SetHorizontalPosition(position);
    }
}

float UIScrollViewBase::GetNormalizedScrollPosition() const {
    const vec2 position = scrollRect->NormalizedPosition();
    return scrollDirection == ScrollDirection::Vertical ? position.y : position.x;
}

Routine UIScrollViewBase::ScrollTo(float scrollTime, ScrollGoal goal, Action callback) {
    co_await engine::NextFrame;
    const float position = PositionOf(goal);
    scrollTweenId.Cancel();
    scrollRect->Halt();
    if (scrollTime > 0) {
        scrollTweenId =
            Tween::Value<float>(this, scrollRect->content->Placement().anchoredPosition.y, position,
                                scrollTime, {this, &UIScrollViewBase::SetContentPosition},
                                {.easing = engine::Ease::InSine, .onEnd = callback});
    } else {
        SetContentPosition(position);
        callback();
    }
}

float UIScrollViewBase::PositionOf(const ScrollGoal& goal) const {
    const float offset = goal.contentOffset + scrollOffset;
    const float height = screenRect->LocalRect().size.y;
    const float scale = scaleTransform->LocalScale().y;
    float position =
        std::abs(goal.contentParent->ToLocal(goal.target->Position()).y) + (offset - height / 2) / scale;
    if (goal.alignedToTop)
        position +=
            height / 2 - scrollOffset - goal.target->LocalRect().size.y / 2 - extraScrollOffsetFromTop;

    const float last = scrollRect->content->LocalRect().size.y - (height - offset) / scale;
    return std::clamp(position, 0.0f, std::max(last, 0.0f));
}

void UIScrollViewBase::SetContentPosition(float position) {
    SceneObject& content = *scrollRect->content;
    content.SetAnchoredPosition({content.Placement().anchoredPosition.x, position});
    onScrollValueChanged();
}

void UIScrollViewBase::CancelScroll() {
    if (canCancelScroll) scrollTweenId.Cancel();
}

void UIScrollViewBase::EnableScrollRectInteraction(bool enable) {
    scrollRect->SetEnabled(enable);
    if (scrollbar) scrollbar->SetInteractable(enable);
}

void UIScrollViewBase::SetScrollValueChangeEvent(Action callback) {
    if (std::exchange(isScrollValueChangeEventAssigned, true)) return;
    onScrollValueChanged = std::move(callback);
    scrollbar->OnChanged.Add(this, &UIScrollViewBase::OnScrollValueChanged);
}

void UIScrollViewBase::ClearScrollValueChangeEvent() {
    if (!std::exchange(isScrollValueChangeEventAssigned, false)) return;
    onScrollValueChanged = {};
    scrollbar->OnChanged.Remove(this, &UIScrollViewBase::OnScrollValueChanged);
}

void UIScrollViewBase::AssignOnScrollValueChangedEvent(const engine::Callback<float>& listener) {
    scrollbar->OnChanged.Add(listener);
}

void UIScrollViewBase::RemoveOnScrollValueChangedEvent(const engine::Callback<float>& listener) {
    scrollbar->OnChanged.Remove(listener);
}

bool UIScrollViewBase::IsVisibleInViewport(const SceneObject& rect) const {
    return viewportRect && RectTransformExtensions::Overlaps(*viewportRect, rect);
}

}
