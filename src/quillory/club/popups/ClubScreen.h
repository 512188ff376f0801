#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Canvas;
class CanvasGroup;
}

namespace Quillory::Subscription {

/// What views and popups share: a canvas of their own at the top of the scene, a panel that slides in, a fade
/// at the end.
class ClubScreen : public engine::Component {
public:
    /// Called once, when it is switched off or destroyed.
    Event<> OnClosed;

    /// Slides in.
    virtual void Show();
    /// What the close button calls.
    virtual void OnClickClose() { Close(); }
    /// Fades out and goes. A second call does nothing.
    virtual void Close();
    bool IsClosing() const { return isClosing; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    static constexpr float SLIDE_TIME = 0.35f;
    /// In sizes of the screen.
    static constexpr float SLIDE_DISTANCE = 2.1f;

    void OnDisable() override;

    /// Out of sight, in units of the canvas.
    virtual engine::vec2 StartOfSlide() const = 0;
    /// The panel has arrived.
    virtual void Opened() {}
    void TakeNoInput();

    Ref<engine::Canvas> rootCanvas;
    Ref<engine::SceneObject> holder;
    Ref<engine::CanvasGroup> rootCanvasGroup;
    engine::TweenSlot sliding;
    bool isClosing = false;

private:
    engine::TweenSlot closing;
};

}
