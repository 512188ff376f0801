#pragma once
#include "engine/drawing/Renderer.h"

namespace engine {

class Camera;

/// A window from a canvas into the world: one thing of it fills the rectangle and goes on living there.
class WorldWindow : public Renderer {
public:
    /// Shows it without whatever passes before it. What doesn't fit into the shape of the rectangle lies
    /// beyond its edges.
    void LookAt(const SceneObject& newThing, vec3 middle, vec2 size);

    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;

protected:
    void OnWake() override;
    void OnDestroy() override;

private:
    /// Stands in the world and draws for nobody but the window.
    Ref<Camera> eye;
    Ref<const SceneObject> thing;
    vec2 seenSize{0};
    DrawList seen;
};

}
