#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Named by the side that the finger comes from: one that moves to the right gives `Left`.
enum class SwipeDirection { None = 0, Up = 1, Down = 2, Left = 3, Right = 4 };

/// Turns the movement of a finger into one step, at most one for each press.
class SwipeDetector : public engine::Component,
                      public engine::IPointerDown,
                      public engine::IPointerUp,
                      public engine::IDrag,
                      public engine::IBeginDrag {
public:
    Event<SwipeDirection> OnSwiped;

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override { Evaluate(event.position); }
    void OnDrag(const engine::PointerEvent& event) override { Evaluate(event.position); }
    void OnBeginDrag(const engine::PointerEvent& event) override { Evaluate(event.position); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void Evaluate(engine::vec2 position);

    float minSwipeLength = 200;
    engine::vec2 referenceResolution{2000};
    engine::vec2 pointerDownPos{0};
    float adjustedMinSwipeLength = 0;
    bool swipeOccured = false;
};

}
