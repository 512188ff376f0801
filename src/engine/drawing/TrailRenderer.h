#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Ribbon.h"

namespace engine {

/// Follows its object and shows where it was in the last `time` seconds, from the newest place to the oldest.
class TrailRenderer : public Renderer {
public:
    float time = 0.5f;
    RibbonLook look;

    /// Forgets where the object was.
    void Clear() { places.clear(); }

    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;
    bool ReachesInto(const Frustum& picture) override;

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct TrailSteps;
    struct Place {
        vec3 position;
        double left;
    };
    void Follow();
    std::span<const vec3> Points() const;

    /// The oldest first.
    std::vector<Place> places;
    mutable std::vector<vec3> points;
};

}
