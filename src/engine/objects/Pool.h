#pragma once
#include <functional>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

namespace detail {
/// The parent, and what was put below it as if it were new.
extern Event<SceneObject&, SceneObject&> OnPlacedAnew;
/// Puts an object where a new copy of the other one would stand.
void PlaceAnew(SceneObject& object, const SceneObject& original, SceneObject* parent, const Pose* pose);
}

/// Copies of templates that are used again once they are free.
///
///     Pool<Kap> kaps;
///     Kap& kap = kaps.Take(*kapPrefab, &tray);
///     kap.Object().SetActive(false);  // gives it back
///
/// A copy is free when it is switched off, or when the pool's own test says so, such as an effect's that ends
/// by itself. The pool owns nothing: copies go with their parents, and are then forgotten.
template <class T>
    requires std::derived_from<T, Component>
class Pool {
public:
    Pool() = default;
    explicit Pool(std::function<bool(const T&)> isFree) : isFree(std::move(isFree)) {}

    /// A free copy of this template, or a new one. It is switched on, and stands as a new one would; its
    /// components keep their state.
    T& Take(const T& original, SceneObject* parent = nullptr) { return Take(original, parent, nullptr); }
    T& Take(const T& original, SceneObject* parent, const Pose& pose) {
        return Take(original, parent, &pose);
    }

    /// Those that are not free, in the order in which they were made.
    std::vector<Ref<T>> Used() const {
        std::vector<Ref<T>> used;
        for (const Copy& copy : copies)
            if (copy.IsThere() && !IsFree(*copy.thing)) used.push_back(copy.thing);
        return used;
    }

private:
    struct Copy {
        LifeNumber original;
        Ref<T> thing;

        bool IsThere() const { return thing && !thing->IsDoomed() && !thing->Object().IsDoomed(); }
    };

    bool IsFree(const T& thing) const { return isFree ? isFree(thing) : !thing.Object().IsActive(); }

    T& Take(const T& original, SceneObject* parent, const Pose* pose) {
        std::erase_if(copies, [](const Copy& copy) { return !copy.IsThere(); });
        const auto free = std::find_if(copies.begin(), copies.end(), [&](const Copy& copy) {
            return copy.original == original.Life() && IsFree(*copy.thing);
        });
        if (free != copies.end()) {
            T& thing = *free->thing;
            detail::PlaceAnew(thing.Object(), original.Object(), parent, pose);
            thing.Object().SetActive(true);
            return thing;
        }
        T& made = pose ? Instantiate(original, parent, *pose) : Instantiate(original, parent);
        copies.push_back({original.Life(), made});
        return made;
    }

    std::function<bool(const T&)> isFree;
    std::vector<Copy> copies;
};

}
