#pragma once
#include <map>
#include <memory>

#include "quillory/base/touch/ISceneTouchController.h"

namespace Quillory {

/// Follows every finger and hands it to the touch router of the scene. It never decides what a finger hits.
///
/// A finger is forgotten without a word to the router when touches are switched off, another router comes or
/// the scene changes; then it counts again from its next press. Only `CancelActiveTouches` tells.
class TouchControls : public engine::Component {
public:
    /// The first one that woke; later ones switch themselves off.
    static Ref<TouchControls> Instance;

    void SetTouchEnabled(bool enable);
    /// Nothing is dispatched until a scene brings a router, nor after that has gone.
    void SetTouchController(Ref<ISceneTouchController> newController);
    void ClearActiveTouches();
    /// An exception of the router reaches the caller, and the fingers stay.
    void CancelActiveTouches();

    bool TouchesEnabled = false;
    /// By finger.
    std::map<int, std::shared_ptr<TouchInput>> ActiveTouches;

    /// The mouse as a finger, to drive the operations below by hand.
    static engine::Touch CreateFakeTouch(engine::TouchPhase phase);

    /// What happens in each frame, and for each finger in it.
    void HandleTouches();
    std::shared_ptr<TouchInput> HandleTouchStart(const engine::Touch& touch);
    void HandleTouchContinue(const engine::Touch& touch);
    void HandleTouchEnd(const engine::Touch& touch);

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    bool IsDispatching() const { return TouchesEnabled && activeTouchController; }
    bool IsCovered(engine::vec2 point) const;
    void HandleTouch(engine::Touch touch);
    void EndExisting(std::shared_ptr<TouchInput> touch);

    Ref<ISceneTouchController> activeTouchController;
};

}
