#include "engine/drawing/TrailRenderer.h"

#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

/// Places nearer to each other than this do not bend the trail.
constexpr float Nearest = 0.02f;

std::vector<TrailRenderer*> trails;

const Registered<TrailRenderer> registered{"TrailRenderer"};

}

struct TrailSteps {
    static void FollowAll() {
        for (TrailRenderer* trail : trails) trail->Follow();
    }
    static inline const AtStep registered{Step::Trails, &FollowAll};
};

void TrailRenderer::Fields(FieldVisitor& field) {
    Renderer::Fields(field);
    field("time", time);
    look.Fields(field);
}

void TrailRenderer::OnEnable() {
    Renderer::OnEnable();
    Clear();
    trails.push_back(this);
}

void TrailRenderer::OnDisable() {
    Renderer::OnDisable();
    std::erase(trails, this);
}

void TrailRenderer::Follow() {
    const double now = Time::Now();
    std::erase_if(places, [&](const Place& place) { return now - place.left > time; });
    const vec3 position = Object().Position();
    if (places.empty() ||
        glm::distance(places.back().position, position) > Nearest * Object().WorldScale().x) {
        places.push_back({position, now});
    }
}

std::span<const vec3> TrailRenderer::Points() const {
    points.assign({Object().Position()});
    for (auto place = places.rbegin(); place != places.rend(); ++place) points.push_back(place->position);
    return points;
}

void TrailRenderer::Draw(DrawList& list, DrawState state) {
    AddRibbon(list, state, Points(), look, color);
}

Bounds TrailRenderer::WorldBounds() const {
    return BoundsAround(Points(), std::max(look.startWidth, look.endWidth) / 2, Object().Position());
}

bool TrailRenderer::ReachesInto(const Frustum& picture) {
    return picture.Reaches(BoundsAround(Points(), look.Reach(), Object().Position()));
}

}
