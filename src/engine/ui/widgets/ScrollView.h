#pragma once
#include "engine/events/Event.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Component.h"
#include "engine/ui/pointer/PointerEvents.h"

namespace engine {

class Scrollbar;

/// Lets a finger move a content that is larger than its viewport. Everybody may place the content; the view
/// keeps no place of its own and only pulls back what has left the bounds. The viewport clips if it has a
/// `ClippingRect`.
class ScrollView : public Component,
                   public IPotentialDrag,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IDragDirection {
public:
    enum class Movement {
        /// Beyond the ends it gives way and springs back.
        Elastic,
        Clamped,
        Free
    };

    /// What moves. Its parent is the viewport.
    Ref<SceneObject> content;
    bool isHorizontal = false;
    bool isVertical = true;
    Movement movement = Movement::Elastic;
    /// Goes on moving when the finger has left.
    bool hasInertia = true;

    /// Whenever another part of the content is seen, whoever moved it.
    Event<vec2> OnChanged;

    /// 0 is the left or lower end, 1 the right or upper one.
    vec2 NormalizedPosition() const;
    void SetNormalizedPosition(vec2 position);
    void SetHorizontalPosition(float position);
    void SetVerticalPosition(float position);
    /// Ends the movement after a finger.
    void Halt() { velocity = vec2(0); }

    void OnPotentialDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    bool FitsDrag(vec2 movement) const override;

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    /// Where the viewport and the content lie, in the units of the viewport.
    struct Areas {
        Rectangle view;
        Rectangle content;
        vec2 pivot;
        /// How far the content must move to be within its bounds. One that is shorter than the viewport has
        /// its place by its pivot.
        float Back(int axis) const;
        bool IsLonger(int axis) const { return content.size[axis] > view.size[axis] + 0.01f; }
    };
    Areas Measure() const;
    bool Scrolls(int axis) const { return axis == 0 ? isHorizontal : isVertical; }
    void MoveContent(vec2 way);
    void FollowWheel();
    void Glide(float seconds);
    void Report();
    void ShowOn(Scrollbar* bar, float position, float visibleShare);
    void OnBar(int axis, float value);

    Ref<Scrollbar> horizontalBar;
    Ref<Scrollbar> verticalBar;
    /// Units of the viewport in a real second.
    vec2 velocity{0};
    vec2 dragged{0};
    bool isDragged = false;
    bool isShowingOnBars = false;
    vec2 reported{-1};
};

}
