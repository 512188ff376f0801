#include "engine/drawing/RenderQueue.h"

#include "engine/drawing/OpenMasks.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteMask.h"

namespace engine {

namespace {

constexpr int Root = 0;
constexpr int Excluded = -1;

/// Where something takes part in the drawing. It is worked out anew only when the object moved, which it also
/// does when it gets another parent, or when the groups changed.
struct Place {
    std::uint32_t placeVersion = 0;
    std::uint32_t groupsVersion = 0;
    int group = Excluded;
    vec3 position{0};
};

struct Item {
    Renderer* renderer;
    std::uint32_t number;
    Place place;
};

struct Group {
    /// Nothing for a free place in the list, and for the root.
    SortingGroup* component = nullptr;
    std::uint32_t number = 0;
    bool isAtRoot = false;
    Place place{};
    /// Its share of the sorted entries.
    std::uint32_t first = 0;
    std::uint32_t end = 0;
};

struct Mask {
    SpriteMask* component;
    Place place;
};

/// A renderer or a group, as it is sorted within the group around it.
struct Entry {
    std::uint64_t groupAndOrder;
    std::uint64_t depthAndNumber;
    Renderer* renderer;
    int group;

    bool operator<(const Entry& other) const {
        return groupAndOrder != other.groupAndOrder ? groupAndOrder < other.groupAndOrder
                                                    : depthAndNumber < other.depthAndNumber;
    }
    int Order() const { return static_cast<int>(static_cast<std::uint32_t>(groupAndOrder) ^ 0x80000000u); }
};

struct Queue {
    std::vector<Item> items;
    bool hasGaps = false;
    std::vector<Group> groups{1};
    std::vector<Mask> masks;
    /// Objects below which things belong to a group.
    std::unordered_map<const SceneObject*, int> groupsOfObjects;
    /// Those below which they are drawn by others.
    std::vector<const SceneObject*> excluded;
    /// Grows whenever a group comes, goes or changes its kind.
    std::uint32_t groupsVersion = 1;
    std::uint32_t lastNumber = 0;

    std::vector<Entry> entries;
    OpenMasks openMasks;

    int GroupAround(const SceneObject* object) const;
    void Refresh(Place& place, const SceneObject& object, const SceneObject* inside, bool isAtRoot);
    void RefreshAll();
    void Collect(const Camera& camera);
    void Emit(int group, DrawList& list);
};

Queue& TheQueue() {
    static auto* queue = new Queue;  // objects may go after the end of `main`
    return *queue;
}

int Queue::GroupAround(const SceneObject* object) const {
    for (; object; object = object->Parent()) {
        if (std::find(excluded.begin(), excluded.end(), object) != excluded.end()) return Excluded;
        if (const auto found = groupsOfObjects.find(object); found != groupsOfObjects.end())
            return found->second;
    }
    return Root;
}

/// `inside` is the object from which on the groups around count: for a group that is its parent.
void Queue::Refresh(Place& place, const SceneObject& object, const SceneObject* inside, bool isAtRoot) {
    const std::uint32_t version = object.PlaceVersion();
    if (place.placeVersion == version && place.groupsVersion == groupsVersion) return;
    place = {version, groupsVersion, GroupAround(inside), object.Position()};
    // The outermost things below a canvas are still the canvas's.
    while (isAtRoot && place.group > Root)
        place.group = GroupAround(groups[static_cast<std::size_t>(place.group)].component->Object().Parent());
}

void Queue::RefreshAll() {
    for (Group& group : groups)
        if (group.component &&
            std::exchange(group.isAtRoot, group.component->isAtRoot) != group.component->isAtRoot)
            ++groupsVersion;
    for (Group& group : groups) {
        if (!group.component) continue;
        const SceneObject& object = group.component->Object();
        Refresh(group.place, object, object.Parent(), group.isAtRoot);
    }
    for (Item& item : items) Refresh(item.place, item.renderer->Object(), &item.renderer->Object(), false);
    for (Mask& mask : masks) Refresh(mask.place, mask.component->Object(), &mask.component->Object(), false);
}

void Queue::Collect(const Camera& camera) {
    const vec3 eye = camera.Object().Position();
    const vec3 forward = camera.Object().Rotation() * vec3(0, 0, 1);
    const auto add = [&](const Place& place, int order, std::uint32_t number, Renderer* renderer, int group) {
        // Steps far below the 0.001 by which things are put before each other, so that rounding decides
        // nothing.
        constexpr float StepsPerUnit = 1 << 14;
        constexpr float Limit = 1 << 30;
        const float depth = std::clamp(glm::dot(forward, place.position - eye) * StepsPerUnit, -Limit, Limit);
        const auto fromBehind =
            static_cast<std::uint32_t>(static_cast<int>(Limit) - static_cast<int>(std::round(depth)));
        entries.push_back({static_cast<std::uint64_t>(place.group) << 32 |
                               (static_cast<std::uint32_t>(order) ^ 0x80000000u),
                           static_cast<std::uint64_t>(fromBehind) << 32 | number, renderer, group});
    };

    entries.clear();
    for (const Item& item : items) {
        const SceneObject& object = item.renderer->Object();
        if (item.place.group == Excluded || !(object.LayerBit() & camera.layers) || object.IsDoomed())
            continue;
        add(item.place, item.renderer->order, item.number, item.renderer, Excluded);
    }
    for (int i = 1; i < static_cast<int>(groups.size()); ++i) {
        const Group& group = groups[static_cast<std::size_t>(i)];
        if (group.component && group.place.group != Excluded)
            add(group.place, group.component->order, group.number, nullptr, i);
    }
    std::sort(entries.begin(), entries.end());

    for (Group& group : groups) group.first = group.end = 0;
    for (std::uint32_t i = 0; i < entries.size(); ++i) {
        Group& group = groups[entries[i].groupAndOrder >> 32];
        if (group.end == 0) group.first = i;
        group.end = i + 1;
    }
}

void Queue::Emit(int groupIndex, DrawList& list) {
    const Group& group = groups[static_cast<std::size_t>(groupIndex)];
    for (std::uint32_t i = group.first; i < group.end; ++i) {
        const Entry& entry = entries[i];
        if (entry.renderer && entry.renderer->mask == MaskTest::None) {
            entry.renderer->Draw(list, entry.renderer->State());
            continue;
        }
        const std::size_t outerMasks = openMasks.Count();
        for (const Mask& mask : masks)
            if (mask.place.group == groupIndex) openMasks.Add(*mask.component, entry.Order());
        if (entry.renderer) {
            DrawState state = entry.renderer->State();
            if (openMasks.Test(list, entry.renderer->mask, state)) entry.renderer->Draw(list, state);
        } else {
            Emit(entry.group, list);
        }
        openMasks.ShrinkTo(outerMasks);
    }
}

}

void RenderQueue::Add(Renderer& renderer) {
    Queue& queue = TheQueue();
    renderer.queueIndex = static_cast<int>(queue.items.size());
    queue.items.push_back({&renderer, ++queue.lastNumber, {}});
}

void RenderQueue::Remove(Renderer& renderer) {
    Queue& queue = TheQueue();
    queue.items[static_cast<std::size_t>(renderer.queueIndex)].renderer = nullptr;
    queue.hasGaps = true;
}

void RenderQueue::CloseGaps() {
    auto& items = TheQueue().items;
    if (!std::exchange(TheQueue().hasGaps, false)) return;
    std::erase_if(items, [](const Item& item) { return !item.renderer; });
    for (std::size_t i = 0; i < items.size(); ++i) items[i].renderer->queueIndex = static_cast<int>(i);
}

void RenderQueue::Add(SortingGroup& group) {
    Queue& queue = TheQueue();
    auto& groups = queue.groups;
    auto free =
        std::find_if(groups.begin() + 1, groups.end(), [](const Group& known) { return !known.component; });
    if (free == groups.end()) free = groups.insert(free, Group());
    *free = {.component = &group, .number = ++queue.lastNumber, .isAtRoot = group.isAtRoot};
    queue.groupsOfObjects[&group.Object()] = static_cast<int>(free - groups.begin());
    ++queue.groupsVersion;
}

void RenderQueue::Remove(SortingGroup& group) {
    Queue& queue = TheQueue();
    const auto known = std::find_if(queue.groups.begin(), queue.groups.end(),
                                    [&](const Group& other) { return other.component == &group; });
    *known = {};
    queue.groupsOfObjects.erase(&group.Object());
    ++queue.groupsVersion;
}

void RenderQueue::Add(SpriteMask& mask) {
    TheQueue().masks.push_back({&mask, {}});
}

void RenderQueue::Remove(SpriteMask& mask) {
    std::erase_if(TheQueue().masks, [&](const Mask& known) { return known.component == &mask; });
}

void RenderQueue::Exclude(const SceneObject& root) {
    TheQueue().excluded.push_back(&root);
    ++TheQueue().groupsVersion;
}

void RenderQueue::Include(const SceneObject& root) {
    std::erase(TheQueue().excluded, &root);
    ++TheQueue().groupsVersion;
}

void RenderQueue::Fill(const Camera& camera, DrawList& list) {
    Queue& queue = TheQueue();
    CloseGaps();
    queue.RefreshAll();
    queue.Collect(camera);
    queue.openMasks.Clear();
    queue.Emit(Root, list);
}

}
