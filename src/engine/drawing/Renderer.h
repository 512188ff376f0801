#pragma once
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Frustum.h"
#include "engine/objects/Component.h"
#include "engine/objects/routines/Tween.h"

namespace engine {

/// The box around points of the world, wider by `margin`; only `otherwise` when there are none.
Bounds BoundsAround(std::span<const vec3> points, float margin, vec3 otherwise);

/// Anything that is drawn in the world: sprites, skeletons, particles, lines, meshes, texts. Renderers are
/// sorted by sorting group, then by order, then by distance to the camera, nearer in front.
class Renderer : public Component, public Tintable, public Shadable {
public:
    int order = 0;
    /// Nothing for the plain sprite shader.
    Asset<Material> material;
    MaskTest mask = MaskTest::None;
    /// Values of this renderer alone, over those of its material.
    Properties properties;

    Color GetColor() const override { return color; }
    void SetColor(const Color& newColor) override { color = newColor; }

    /// Adds its triangles, in world coordinates. `state` holds material, overrides and mask; the renderer
    /// adds its texture.
    virtual void Draw(DrawList& list, DrawState state) = 0;
    virtual Bounds WorldBounds() const = 0;
    /// Whether some of it may be seen in a picture. What is not is left out.
    virtual bool ReachesInto(const Frustum& picture) { return picture.Reaches(WorldBounds()); }

    /// What `Draw` is given by those who draw a renderer themselves, such as a canvas.
    DrawState State() const {
        return {.material = material.Get(),
                .overrides = properties.IsEmpty() ? nullptr : &properties,
                .shade = shade};
    }

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

    Color color;

private:
    friend class RenderQueue;
    int queueIndex = -1;
};

}
