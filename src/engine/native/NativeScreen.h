#pragma once
#include <memory>
#include <string>

#include "engine/objects/SceneObject.h"

namespace engine {

/// A screen of the phone's own over the whole game, as ads and store pages are. It is made of scene objects,
/// which come with it and go with it, but it has a loop of its own: frames stand still, so nothing on it
/// moves unless `Update` moves it, and the game hears of no touch.
class NativeScreen {
public:
    virtual ~NativeScreen() = default;

    /// Opens at the end of this frame; the game goes on once it has closed.
    static void Show(std::shared_ptr<NativeScreen> screen);
    /// The canvas of the one that is open, nothing without one.
    static SceneObject* Shown();

protected:
    /// Puts everything below a canvas that covers the window.
    virtual void Build(SceneObject& canvas) = 0;
    /// Before each picture, with the real seconds since the last one.
    virtual void Update(double /*seconds*/) {}
    /// A finger pressed and left the same element, the topmost one there.
    virtual void OnTap(SceneObject& /*element*/) {}

    void Close() { isOpen = false; }

private:
    void Run();
    void TakeTouches();

    Ref<SceneObject> pressed;
    bool isOpen = true;
};

}
