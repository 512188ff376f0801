#include "engine/drawing/RenderQueue.h"

#include "engine/drawing/OpenMasks.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteMask.h"

namespace engine {

namespace {

constexpr int Root = 0;
constexpr int Excluded = -1;

/// Where something takes part in the drawing. The position is looked up again when the object moved, the
/// group when groups or parents changed.
struct Place {
    std::uint32_t placeVersion = 0;
    std::uint32_t groupsVersion = 0;
    std::uint32_t parentsVersion = 0;
    int group = Excluded;
    vec3 position{0};
};

/// What things are sorted by.
struct Rank {
    int group = Excluded;
    int order = 0;
    float depth = 0;
    bool operator==(const Rank&) const = default;
};

/// A renderer, or a group as one unit within the group around it.
struct Item {
    /// Nothing for a group, and for a free place in the list.
    Renderer* renderer = nullptr;
    /// That it stands for; `Root` for a renderer.
    int group = Root;
    std::uint32_t number = 0;
    Place place{};
    int order = 0;
    /// For which its entry was made.
    Rank rank{};
};

struct Group {
    /// Nothing for a free place in the list, and for the root.
    SortingGroup* component = nullptr;
    bool isAtRoot = false;
    int item = 0;
    /// Its share of the sorted entries.
    std::uint32_t first = 0;
    std::uint32_t end = 0;
};

struct Mask {
    SpriteMask* component;
    Place place;
};

/// An item's place in the order of drawing.
struct Entry {
    std::uint64_t groupAndOrder = 0;
    std::uint64_t depthAndNumber = 0;
    int item = 0;
    /// Since the entries were last sorted.
    bool hasChanged = true;

    bool operator<(const Entry& other) const {
        return groupAndOrder != other.groupAndOrder ? groupAndOrder < other.groupAndOrder
                                                    : depthAndNumber < other.depthAndNumber;
    }
};

struct Queue {
    /// They keep their places, since the renderers know them.
    std::vector<Item> items;
    std::vector<int> freeItems;
    /// Whose entries are still there.
    std::vector<int> removedItems;
    std::vector<Group> groups{1};
    std::vector<Mask> masks;
    /// Objects below which things belong to a group.
    std::unordered_map<const SceneObject*, int> groupsOfObjects;
    /// Those below which they are drawn by others.
    std::vector<const SceneObject*> excluded;
    /// Grows whenever a group comes, goes or changes its kind.
    std::uint32_t groupsVersion = 1;
    std::uint32_t lastNumber = 0;

    /// Sorted for a camera that looked that way. They stay from frame to frame.
    std::vector<Entry> entries;
    vec3 forward{0};
    OpenMasks openMasks;

    int Add(Item item);
    void Remove(int item);
    int GroupAround(const SceneObject* object) const;
    bool Refresh(Place& place, const SceneObject& object, const SceneObject* inside, bool isAtRoot);
    bool Refresh(Item& item);
    void RefreshMasks();
    void DropRemoved();
    Entry EntryOf(int item) const;
    void Sort(vec3 newForward);
    struct View {
        const Camera& camera;
        Frustum picture;
        /// Nothing for the whole world.
        const SceneObject* thing;
        bool Shows(Renderer& renderer) const;
    };
    void Emit(int group, const View& view, DrawList& list);
};

Queue& TheQueue() {
    static auto* queue = new Queue;  // objects may go after the end of `main`
    return *queue;
}

int Queue::Add(Item item) {
    item.number = ++lastNumber;
    int index = static_cast<int>(items.size());
    if (freeItems.empty()) {
        items.push_back(item);
    } else {
        index = freeItems.back();
        freeItems.pop_back();
        items[static_cast<std::size_t>(index)] = item;
    }
    entries.push_back({.item = index});
    return index;
}

void Queue::Remove(int item) {
    items[static_cast<std::size_t>(item)] = {};
    removedItems.push_back(item);
}

int Queue::GroupAround(const SceneObject* object) const {
    for (; object; object = object->Parent()) {
        if (std::find(excluded.begin(), excluded.end(), object) != excluded.end()) return Excluded;
        if (const auto found = groupsOfObjects.find(object); found != groupsOfObjects.end())
            return found->second;
    }
    return Root;
}

/// `inside` is the object from which on the groups around count: for a group that is its parent. False when
/// nothing has changed.
bool Queue::Refresh(Place& place, const SceneObject& object, const SceneObject* inside, bool isAtRoot) {
    const std::uint32_t version = object.PlaceVersion(), parentsVersion = SceneObject::ParentsVersion();
    const bool isInSameGroup = place.groupsVersion == groupsVersion && place.parentsVersion == parentsVersion;
    if (place.placeVersion == version && isInSameGroup) return false;
    place.placeVersion = version;
    place.position = object.Position();
    if (isInSameGroup) return true;
    place.groupsVersion = groupsVersion;
    place.parentsVersion = parentsVersion;
    place.group = GroupAround(inside);
    // The outermost things below a canvas are still the canvas's.
    while (isAtRoot && place.group > Root)
        place.group = GroupAround(groups[static_cast<std::size_t>(place.group)].component->Object().Parent());
    return true;
}

bool Queue::Refresh(Item& item) {
    if (item.renderer) {
        const SceneObject& object = item.renderer->Object();
        const bool hasMoved = Refresh(item.place, object, &object, false);
        return std::exchange(item.order, item.renderer->order) != item.order || hasMoved;
    }
    const SortingGroup& group = *groups[static_cast<std::size_t>(item.group)].component;
    const bool hasMoved = Refresh(item.place, group.Object(), group.Object().Parent(), group.isAtRoot);
    return std::exchange(item.order, group.order) != item.order || hasMoved;
}

void Queue::RefreshMasks() {
    bool hasChanged = false;
    for (Mask& mask : masks) {
        const SceneObject& object = mask.component->Object();
        hasChanged |= Refresh(mask.place, object, &object, false);
    }
    if (hasChanged) std::ranges::stable_sort(masks, {}, [](const Mask& mask) { return mask.place.group; });
}

void Queue::DropRemoved() {
    if (removedItems.empty()) return;  // as in nearly every frame
    std::erase_if(entries, [&](const Entry& entry) {
        const Item& item = items[static_cast<std::size_t>(entry.item)];
        return !item.renderer && item.group == Root;
    });
    freeItems.insert(freeItems.end(), removedItems.begin(), removedItems.end());
    removedItems.clear();
}

Entry Queue::EntryOf(int index) const {
    const Item& item = items[static_cast<std::size_t>(index)];
    // Steps far below the 0.001 by which things are put before each other, so that rounding decides nothing.
    constexpr double StepsPerUnit = 1 << 14;
    constexpr double Limit = 1 << 30;
    const double depth = std::clamp(item.rank.depth * StepsPerUnit, -Limit, Limit);
    const auto fromBehind = static_cast<std::uint64_t>(Limit - depth + 0.5);
    return {static_cast<std::uint64_t>(item.place.group) << 32 |
                (static_cast<std::uint32_t>(item.order) ^ 0x80000000u),
            fromBehind << 32 | item.number, index};
}

/// Moves the entries that have changed to their new places among the others.
void Queue::Sort(vec3 newForward) {
    const bool looksElsewhere = std::exchange(forward, newForward) != newForward;
    bool isSorted = removedItems.empty();
    DropRemoved();
    for (Entry& entry : entries) {
        Item& item = items[static_cast<std::size_t>(entry.item)];
        if (!Refresh(item) && !looksElsewhere && !entry.hasChanged) continue;
        // Most that move stay as far away as they were, and an entry takes longer than this.
        const Rank rank{item.place.group, item.order, glm::dot(forward, item.place.position)};
        if (std::exchange(item.rank, rank) == rank && !entry.hasChanged) continue;
        const Entry now = EntryOf(entry.item);
        if (now < entry || entry < now) entry = now;
        isSorted &= !entry.hasChanged;
    }
    if (isSorted) return;

    const auto changed = std::stable_partition(entries.begin(), entries.end(),
                                               [](const Entry& entry) { return !entry.hasChanged; });
    std::sort(changed, entries.end());
    std::inplace_merge(entries.begin(), changed, entries.end());
    for (Group& group : groups) group.first = group.end = 0;
    for (std::uint32_t i = 0; i < entries.size(); ++i) {
        entries[i].hasChanged = false;
        const int number = items[static_cast<std::size_t>(entries[i].item)].place.group;
        if (number == Excluded) continue;
        Group& group = groups[static_cast<std::size_t>(number)];
        if (group.end == 0) group.first = i;
        group.end = i + 1;
    }
}

bool Queue::View::Shows(Renderer& renderer) const {
    const SceneObject& object = renderer.Object();
    return (object.LayerBit() & camera.layers) && !object.IsDoomed() && (!thing || object.IsBelow(*thing)) &&
           renderer.ReachesInto(picture);
}

void Queue::Emit(int groupIndex, const View& view, DrawList& list) {
    const Group& group = groups[static_cast<std::size_t>(groupIndex)];
    const auto masksHere =
        std::ranges::equal_range(masks, groupIndex, {}, [](const Mask& mask) { return mask.place.group; });
    for (std::uint32_t i = group.first; i < group.end; ++i) {
        const Item& item = items[static_cast<std::size_t>(entries[i].item)];
        if (item.renderer) {
            if (!view.Shows(*item.renderer)) continue;
            if (item.renderer->mask == MaskTest::None) {
                item.renderer->Draw(list, item.renderer->State());
                continue;
            }
        }
        const std::size_t outerMasks = openMasks.Count();
        for (const Mask& mask : masksHere) openMasks.Add(*mask.component, item.order);
        if (item.renderer) {
            DrawState state = item.renderer->State();
            if (openMasks.Test(list, item.renderer->mask, state)) item.renderer->Draw(list, state);
        } else {
            Emit(item.group, view, list);
        }
        openMasks.ShrinkTo(outerMasks);
    }
}

}

void RenderQueue::Add(Renderer& renderer) {
    renderer.queueIndex = TheQueue().Add({.renderer = &renderer});
}

void RenderQueue::Remove(Renderer& renderer) {
    TheQueue().Remove(renderer.queueIndex);
}

void RenderQueue::Add(SortingGroup& group) {
    Queue& queue = TheQueue();
    auto& groups = queue.groups;
    auto free =
        std::find_if(groups.begin() + 1, groups.end(), [](const Group& known) { return !known.component; });
    if (free == groups.end()) free = groups.insert(free, Group());
    const int index = static_cast<int>(free - groups.begin());
    *free = {.component = &group, .isAtRoot = group.isAtRoot, .item = queue.Add({.group = index})};
    queue.groupsOfObjects[&group.Object()] = index;
    ++queue.groupsVersion;
}

void RenderQueue::Remove(SortingGroup& group) {
    Queue& queue = TheQueue();
    const auto known = std::find_if(queue.groups.begin(), queue.groups.end(),
                                    [&](const Group& other) { return other.component == &group; });
    queue.Remove(known->item);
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

void RenderQueue::Fill(const Camera& camera, DrawList& list, const SceneObject* thing) {
    Queue& queue = TheQueue();
    for (Group& group : queue.groups)
        if (group.component &&
            std::exchange(group.isAtRoot, group.component->isAtRoot) != group.component->isAtRoot)
            ++queue.groupsVersion;
    queue.RefreshMasks();
    queue.Sort(camera.Object().Rotation() * vec3(0, 0, 1));
    queue.openMasks.Clear();
    queue.Emit(Root, {camera, Frustum(camera.Projection() * camera.View()), thing}, list);
}

}
