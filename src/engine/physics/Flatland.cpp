#include "engine/physics/Flatland.h"

#include <box2d/b2_dynamic_tree.h>

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Contacts.h"
#include "engine/physics/DrawPlace.h"

namespace engine {

namespace {

struct State {
    /// In the order in which they were switched on.
    std::vector<Collider2D*> colliders;
    std::uint64_t lastOrder = 0;
    b2DynamicTree tree;
};
State& Land() {
    static auto* state = new State;  // components may go after static objects
    return *state;
}

b2AABB ToBox(const Rectangle& area) {
    b2AABB box;
    box.lowerBound.Set(area.min.x, area.min.y);
    box.upperBound.Set(area.Max().x, area.Max().y);
    return box;
}

}

void Flatland::Add(Collider2D& collider) {
    State& land = Land();
    collider.order = ++land.lastOrder;
    collider.leaf = land.tree.CreateProxy(ToBox(collider.Shape().bounds), &collider);
    land.colliders.push_back(&collider);
}

void Flatland::Remove(Collider2D& collider) {
    State& land = Land();
    land.tree.DestroyProxy(std::exchange(collider.leaf, -1));
    std::erase(land.colliders, &collider);
    Contacts::Forget(collider);
}

void Flatland::Refresh() {
    State& land = Land();
    for (Collider2D* collider : land.colliders) {
        const Rectangle& bounds = collider->Shape().bounds;
        if (std::exchange(collider->isLeafStale, false))
            land.tree.MoveProxy(collider->leaf, ToBox(bounds), b2Vec2(0, 0));
    }
}

template <class Visit>
void Flatland::ForEachIn(const Rectangle& area, Visit visit) {
    struct Visitor {
        Visit& visit;
        bool QueryCallback(int32 leaf) {
            auto& collider = *static_cast<Collider2D*>(Land().tree.GetUserData(leaf));
            if (!collider.Object().IsDoomed()) visit(collider);
            return true;
        }
    } visitor{visit};
    Land().tree.Query(&visitor, ToBox(area));
}

std::vector<Collider2D*> Flatland::At(vec2 point, std::size_t limit) {
    std::vector<Collider2D*> hits;
    Refresh();
    ForEachIn({point, vec2(0)}, [&](Collider2D& collider) {
        if (collider.Contains(point)) hits.push_back(&collider);
    });
    return FrontFirst(hits, limit);
}

std::vector<Collider2D*> Flatland::Along(const Ray& ray, std::size_t limit) {
    std::vector<Collider2D*> hits;
    for (Collider2D* collider : Land().colliders) {
        const SceneObject& object = collider->Object();
        const float way = (object.Position().z - ray.origin.z) / ray.direction.z;
        if (!object.IsDoomed() && way >= 0 && collider->Contains(ray.origin + ray.direction * way))
            hits.push_back(collider);
    }
    return FrontFirst(hits, limit);
}

std::vector<Collider2D*> Flatland::FrontFirst(std::span<Collider2D* const> colliders, std::size_t limit) {
    struct Hit {
        Collider2D* collider;
        DrawPlace place;
    };
    std::vector<Hit> hits;
    for (Collider2D* collider : colliders) hits.push_back({collider, DrawPlace(collider->Object())});
    // What cannot be told apart keeps a steady order: the latest comes first, since it was laid on top.
    std::sort(hits.begin(), hits.end(), [](const Hit& a, const Hit& b) {
        if (a.place.IsInFrontOf(b.place)) return true;
        if (b.place.IsInFrontOf(a.place)) return false;
        return a.collider->order > b.collider->order;
    });
    std::vector<Collider2D*> found;
    for (const Hit& hit : std::span(hits).first(std::min(limit, hits.size()))) found.push_back(hit.collider);
    return found;
}

std::vector<std::pair<Collider2D*, Collider2D*>> Flatland::Pairs() {
    std::vector<std::pair<Collider2D*, Collider2D*>> pairs;
    Refresh();
    for (Collider2D* collider : Land().colliders) {
        if (!collider->canMove || collider->Object().IsDoomed()) continue;
        const auto first = static_cast<std::ptrdiff_t>(pairs.size());
        ForEachIn(collider->Shape().bounds, [&](Collider2D& other) {
            const bool isItsTurn = !other.canMove || collider->order < other.order;
            if (&other != collider && isItsTurn && collider->Overlaps(other))
                pairs.emplace_back(collider, &other);
        });
        std::sort(pairs.begin() + first, pairs.end(),
                  [](const auto& a, const auto& b) { return a.second->order < b.second->order; });
    }
    return pairs;
}

}
