#pragma once
#include "tessary/shared/touch/TouchRouter.h"

namespace Tessary::Shared {

/// Lets fingers tap what is clickable in a scene, as many at a time as there are. It is for scenes in which
/// nothing can be dragged and the camera stands still; the others have routers of their own.
class TapRouter : public Component {
protected:
    void OnStart() override;

private:
    class Router : public TouchRouter {
        SceneObject* FindTouched(vec2 touchPos) const override;
    };
    Router router;
};

}
