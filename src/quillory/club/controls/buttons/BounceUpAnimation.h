#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Lets an element leap up now and then, to be noticed.
class BounceUpAnimation : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override { moving.Cancel(); }

private:
    Routine Bounce();

    engine::Curve upCurve = engine::Curve::Line({0, 0}, {1, 1});
    engine::Curve downCurve = engine::Curve::Line({0, 0}, {1, 1});
    float upTime = 1;
    float downTime = 1;
    engine::vec3 upPosition{0};
    engine::vec3 downPosition{0};
    float cooldown = 7;
    float initialDelay = 0;
    engine::TweenSlot moving;
};

}
