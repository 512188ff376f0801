#pragma once
#include "quillory/base/touch/ISceneTouchController.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Lets fingers tap what is clickable in a scene, as many at a time as there are. It is for scenes in which
/// nothing can be dragged and the camera stands still; the others have routers of their own.
class TapRouter : public Component {
protected:
    void OnStart() override;

private:
    class Router : public Quillory::ISceneTouchController {
    public:
        void TouchBegin(Quillory::TouchInput& touch) override;
        void TouchContinue(Quillory::TouchInput& touch, engine::TouchPhase phase) override;
        void TouchEnd(Quillory::TouchInput& touch) override;
        void TouchCancel(Quillory::TouchInput& touch) override;
    };
    Router router;
};

}
