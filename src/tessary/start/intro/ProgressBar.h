#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Label;
}

namespace Tessary::Start {

/// Shows its value, 0 to 1, as a fill and in percent, with image and label of its own object.
class ProgressBar : public Component {
public:
    float Value = 0;
    /// In every frame, with the whole percentage.
    Event<float> OnChangeEvent;
    /// Once, in the frame after the bar was full. Both events forget their handlers then.
    Event<> OnDoneEvent;

    /// Shows the value as it is now.
    void Refresh();

protected:
    void OnWake() override;
    void OnUpdate() override { Refresh(); }

private:
    Ref<engine::Image> fillImage;
    Ref<engine::Label> fillText;
    bool isDone = false;
};

}
