#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Scrollbar;
class ScrollView;
}

namespace Tessary::Shared::UI {

enum class ScrollDirection { Vertical, Horizontal };

/// A list that scrolls: by the child's finger, or by itself until something has come into view.
class UIScrollViewBase : public Component {
public:
    virtual bool IsInitialized() const = 0;
    virtual void Hide();
    virtual void Show(bool resetScroll);
    /// Builds the content.
    virtual void InitScrollView() = 0;

    /// To the top of a vertical list, to the middle of a horizontal one.
    void ResetScroll();
    /// 0 to 1 from the lower or left end.
    void SetNormalizedScrollPosition(float position);
    float GetNormalizedScrollPosition() const;

    struct ScrollGoal {
        /// Lies below `contentParent`.
        Ref<SceneObject> target;
        Ref<SceneObject> contentParent;
        float contentOffset = 0;
        /// Of the screen, in place of its middle.
        bool alignedToTop = false;
    };
    /// For the caller to run on this list: brings something into view. It begins in the next frame, when new
    /// layouts are in place.
    Routine ScrollTo(float scrollTime, ScrollGoal goal, Action callback = {});
    void CancelScroll();
    void EnableScrollCancel(bool enable) { canCancelScroll = enable; }
    /// Whether the child can scroll.
    void EnableScrollRectInteraction(bool enable);

    /// One callback at a time; a second one is ignored until the first was cleared.
    void SetScrollValueChangeEvent(Action callback);
    void ClearScrollValueChangeEvent();
    /// Any number of them, with the new value.
    void AssignOnScrollValueChangedEvent(const engine::Callback<float>& listener);
    void RemoveOnScrollValueChangedEvent(const engine::Callback<float>& listener);

    Ref<SceneObject> GetViewport() const { return viewportRect; }
    bool IsVisibleInViewport(const SceneObject& rect) const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

    Ref<SceneObject> screenRect;
    Ref<SceneObject> viewportRect;
    /// Its height scales the content.
    Ref<SceneObject> scaleTransform;
    float scrollOffset = 0;
    /// Above what is scrolled to the top.
    float extraScrollOffsetFromTop = 0;
    Ref<engine::ScrollView> scrollRect;
    Ref<engine::Scrollbar> scrollbar;
    ScrollDirection scrollDirection = ScrollDirection::Vertical;

private:
    float PositionOf(const ScrollGoal& goal) const;
    void SetContentPosition(float position);
    void OnScrollValueChanged(float) { onScrollValueChanged(); }

    engine::TweenSlot scrollTweenId;
    bool isScrollValueChangeEventAssigned = false;
    Action onScrollValueChanged;
    bool canCancelScroll = true;
};

}
