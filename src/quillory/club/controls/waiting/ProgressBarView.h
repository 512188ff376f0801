#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Image;
}

namespace Quillory::Subscription::UI {

/// A bar that fills from its left edge.
class ProgressBarView : public engine::Component {
public:
    /// 0 to 1.
    void SetFillPercent(float percent);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> backgroundImage;
    Ref<engine::Image> fillImage;
};

class TimeFormatter {
public:
    /// Whether a display of minutes and seconds shows something else. Hours don't count.
    static bool ShouldUpdateTimeString(double previousSeconds, double currentSeconds);
};

}
