#include "engine/physics/DrawPlace.h"

#include <algorithm>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/SortingGroup.h"

namespace engine {

namespace {

const SortingGroup* GroupOf(const SceneObject& object) {
    const auto* group = object.Find<SortingGroup>();
    return group && group->IsRunning() ? group : nullptr;
}

}

DrawPlace::DrawPlace(const SceneObject& object) : depth(object.Position().z) {
    const SceneObject* at = &object;
    const Renderer* renderer = GroupOf(object) ? nullptr : object.FindInChildren<Renderer>();
    while (at && !renderer && !GroupOf(*at)) {
        at = at->Parent();
        if (at) renderer = at->Find<Renderer>();
    }
    if (!at) return;
    if (renderer) {
        levels.push_back({renderer->order, renderer->Object().Position().z});
        at = &renderer->Object();
    }
    isDrawn = true;
    for (; at; at = at->Parent()) {
        const SortingGroup* group = GroupOf(*at);
        if (!group) continue;
        levels.push_back({group->order, at->Position().z});
        if (group->isAtRoot) break;
    }
    std::reverse(levels.begin(), levels.end());
}

bool DrawPlace::IsInFrontOf(const DrawPlace& other) const {
    if (isDrawn != other.isDrawn) return isDrawn;
    for (std::size_t i = 0; i < std::min(levels.size(), other.levels.size()); ++i) {
        if (levels[i].order != other.levels[i].order) return levels[i].order > other.levels[i].order;
        if (levels[i].depth != other.levels[i].depth) return levels[i].depth < other.levels[i].depth;
    }
    // A part lies before the group that it belongs to.
    if (levels.size() != other.levels.size()) return levels.size() > other.levels.size();
    return depth < other.depth;
}

}
