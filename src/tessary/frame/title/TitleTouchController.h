#pragma once
#include "quillory/base/touch/ISceneTouchController.h"

namespace Tessary::Shared {

/// Lets fingers tap what is clickable on the title screen, as many at a time as there are.
class TitleTouchController : public Quillory::ISceneTouchController {
public:
    void TouchBegin(Quillory::TouchInput& touch) override;
    void TouchContinue(Quillory::TouchInput& touch, engine::TouchPhase phase) override;
    void TouchEnd(Quillory::TouchInput& touch) override;
    void TouchCancel(Quillory::TouchInput& touch) override;
};

}
