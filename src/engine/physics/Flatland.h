#pragma once
#include <limits>
#include <span>
#include <utility>
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {

class Collider2D;
struct Ray;

/// All 2D colliders that are switched on: who lies where, and who meets whom.
class Flatland {
public:
    /// See `Physics::CollidersAt`.
    static std::vector<Collider2D*> At(vec2 point,
                                       std::size_t limit = std::numeric_limits<std::size_t>::max());
    /// See `Physics::CollidersAlong`.
    static std::vector<Collider2D*> Along(const Ray& ray, std::size_t limit);
    /// Who touches whom where at least one can move, each pair once, in the order of waking.
    static std::vector<std::pair<Collider2D*, Collider2D*>> Pairs();

private:
    friend class Collider2D;
    static void Add(Collider2D& collider);
    static void Remove(Collider2D& collider);
    static std::vector<Collider2D*> FrontFirst(std::span<Collider2D* const> colliders, std::size_t limit);
    /// Everybody may have been moved since the last question.
    static void Refresh();
    template <class Visit>
    static void ForEachIn(const Rectangle& area, Visit visit);
};

}
