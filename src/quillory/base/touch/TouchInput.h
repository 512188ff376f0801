#pragma once
#include "engine/events/Ref.h"
#include "engine/input/Touch.h"

namespace Quillory {

class IClickable;
class IDraggable;

/// One finger from its press until it leaves or is forgotten; a `Ref` to it tests false from then on. The
/// scene's router notes here what the finger is doing. Everything is measured in screen pixels.
class TouchInput : public engine::Referable {
public:
    enum class TOUCH_TYPE {
        NONE,
        SCROLL,  ///< moves the camera
        DRAG,
        CLICK,
        UI
    };

    explicit TouchInput(const engine::Touch& began);

    /// Counts a frame's movement.
    void AddNewFrame(const engine::Touch& touch);
    /// The same, and keeps the record.
    void UpdateTouch(const engine::Touch& touch);
    engine::vec2 GetOriginalTouchPosition() const { return OriginalTouchPos; }

    /// The length of the way it went, not the distance from its start.
    float ClickDistanceMoved = 0;
    engine::vec2 OriginalTouchPos;
    engine::vec2 LastTouchPos;
    engine::vec2 frameDeltaPosition{0};
    /// The newest record, but at the end the one before the last: a finger lets go where it was seen to rest.
    engine::Touch Touch;

    TOUCH_TYPE Type = TOUCH_TYPE::NONE;
    engine::Ref<IDraggable> DragObject;
    engine::Ref<IClickable> ClickObject;
};

}
