#pragma once
#include "quillory/Quillory.h"

namespace engine {
class CanvasGroup;
}

namespace Quillory::Subscription::UI {

/// The controls over a film. They stay while it doesn't play, and leave the picture alone some time after.
class VideoControlsBar : public engine::Component {
public:
    void Show(bool show);
    bool Shown() const;

    /// Shows it until the film has played on for so many seconds.
    void ShowFor(float seconds);
    /// In every frame. It comes by itself, for `seconds`, when the film stands still.
    void Follow(bool isPlaying, float seconds);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::CanvasGroup> canvasGroup;
    engine::TweenSlot showAnimationID;
    float secondsLeft = 0;
};

}
