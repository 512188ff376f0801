#include "engine/ui/layout/Layout.h"

#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

/// The enabled ones.
std::vector<LayoutController*> controllers;

struct Entry {
    Ref<LayoutController> controller;
    int depth;
    bool isForced;
};

int DepthOf(const SceneObject& object) {
    int depth = 0;
    for (const SceneObject* at = object.Parent(); at; at = at->Parent()) ++depth;
    return depth;
}

bool ArrangeAll(const std::vector<Entry>& entries, int axis, bool mayForce) {
    bool hasChanged = false;
    for (const Entry& entry : entries)
        if (entry.controller)
            Guarded(entry.controller->Class().name,
                    [&] { hasChanged |= entry.controller->Arrange(axis, entry.isForced && mayForce); });
    return hasChanged;
}

void Run(std::vector<Entry> entries) {
    std::stable_sort(entries.begin(), entries.end(),
                     [](const Entry& a, const Entry& b) { return a.depth < b.depth; });
    // A height can change a width again, as with a fixed aspect. More rounds than these would only swing to
    // and fro.
    constexpr int MaximumRounds = 4;
    for (int round = 0; round < MaximumRounds; ++round) {
        const bool hasNewWidths = ArrangeAll(entries, 0, round == 0);
        const bool hasNewHeights = ArrangeAll(entries, 1, round == 0);
        if (!hasNewWidths && !hasNewHeights) return;
    }
}

void ArrangeFrame() {
    std::vector<Entry> entries;
    for (LayoutController* controller : controllers)
        if (!controller->IsDoomed() && !controller->Object().IsDoomed())
            entries.push_back({controller, DepthOf(controller->Object()), false});
    if (!entries.empty()) Run(std::move(entries));
}
const AtStep registered{Step::Layout, &ArrangeFrame};

}

void LayoutController::OnEnable() {
    controllers.push_back(this);
}

void LayoutController::OnDisable() {
    std::erase(controllers, this);
}

void Layout::Rebuild(SceneObject& object) {
    std::vector<Entry> entries;
    for (LayoutController* controller : object.FindAllInChildren<LayoutController>())
        if (controller->IsEnabled()) entries.push_back({controller, DepthOf(controller->Object()), true});
    // Its own room may come from layouts around it.
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        for (Component* component : above->Components())
            if (auto* controller = dynamic_cast<LayoutController*>(component);
                controller && controller->IsRunning())
                entries.push_back({controller, DepthOf(*above), false});
    Run(std::move(entries));
}

}
