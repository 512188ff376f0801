#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteShape.h"

namespace engine {

/// A sprite in the world, held at its pivot.
class SpriteRenderer : public Renderer {
public:
    Asset<Sprite> sprite;
    bool flipX = false;
    bool flipY = false;
    /// The drawn size in world units, before the object's scale; zero for the sprite's own.
    vec2 size{0};
    /// How the sprite fills `size`.
    SpriteFit fit = SpriteFit::Sliced;

    /// `size`, or the sprite's own.
    vec2 DrawnSize() const;

    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;
    bool ReachesInto(const Frustum& picture) override;

    void Fields(FieldVisitor& field) override;

private:
    /// What the corners were made from, so that a sprite at rest costs nothing.
    struct Shape {
        const Sprite* sprite = nullptr;
        vec2 size{0};
        std::uint32_t placeVersion = 0;
        bool flipX = false;
        bool flipY = false;
        bool operator==(const Shape&) const = default;
    };

    mat4 Flipped() const;
    /// Where it draws, in its object's units.
    Rectangle Area() const;
    void UpdateCorners();

    Shape shape;
    /// Of what is drawn.
    std::array<vec3, 4> corners;
    vec3 centre;
    float squaredRadius = 0;
};

}
