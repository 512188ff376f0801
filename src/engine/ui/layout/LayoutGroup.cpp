#include "engine/ui/layout/LayoutGroup.h"

#include "engine/objects/Pool.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/layout/Fitters.h"

namespace engine {

namespace {
const Registered<HorizontalLayout> registeredHorizontal{"HorizontalLayout"};
const Registered<VerticalLayout> registeredVertical{"VerticalLayout"};
const Registered<GridLayout> registeredGrid{"GridLayout"};

bool IsSame(float a, float b) {
    return std::abs(a - b) < 1e-3f;
}
}

void LayoutGroup::Fields(FieldVisitor& field) {
    LayoutController::Fields(field);
    field("padding", padding);
    field("align", align);
    field("verticalAlign", verticalAlign);
}

void LayoutGroup::OnEnable() {
    LayoutController::OnEnable();
    // What was moved by hand meanwhile goes back to its place.
    latest = {};
}

namespace {
const bool hearsPools = [] {
    detail::OnPlacedAnew.Add(Forever, [](SceneObject& parent, SceneObject& child) {
        if (auto* layout = parent.Find<LayoutGroup>()) layout->Forget(child);
    });
    return true;
}();
}

void LayoutGroup::Forget(const SceneObject& child) {
    for (std::vector<Placed>& placed : latest)
        for (Placed& last : placed)
            if (last.child == child.Life()) last = {};
}

std::vector<SceneObject*> LayoutGroup::Counted() const {
    std::vector<SceneObject*> children;
    for (SceneObject* child : Object().Children())
        if (child->IsActive() && !child->IsDoomed() && child->HasRect()) children.push_back(child);
    return children;
}

float LayoutGroup::Room(int axis) const {
    return Object().LocalRect().size[axis] - PaddingAlong(axis);
}

bool LayoutGroup::Arrange(int axis, bool isForced) {
    const std::vector<SceneObject*> children = Counted();
    std::vector<Span> places(children.size());
    Place(children, axis, places);

    std::vector<Placed>& before = latest[axis];
    bool hasChanged = before.size() != children.size();
    before.resize(children.size());
    for (std::size_t i = 0; i < children.size(); ++i) {
        SceneObject& child = *children[i];
        const Span& span = places[i];
        Placed& last = before[i];
        if (!isForced && last.child == child.Life() && IsSame(last.span.start, span.start) &&
            IsSame(last.span.length, span.length))
            continue;
        last = {child.Life(), span};
        child.SetInsetFromEdge(axis == 0 ? Edge::Left : Edge::Top, span.start, span.length);
        hasChanged = true;
    }
    return hasChanged;
}

void LineLayout::Fields(FieldVisitor& field) {
    LayoutGroup::Fields(field);
    field("spacing", spacing);
    field("setsWidth", setsWidth);
    field("setsHeight", setsHeight);
    field("fillsWidth", fillsWidth);
    field("fillsHeight", fillsHeight);
}

float LineLayout::LengthOf(const SceneObject& child, int axis) const {
    const bool isFitted = ContentFitter::Fits(child, axis);
    return Sets(axis) || isFitted ? engine::PreferredLength(child, axis) : child.LocalRect().size[axis];
}

float LineLayout::PreferredLength(int axis) const {
    const std::vector<SceneObject*> children = Counted();
    float length = 0;
    for (const SceneObject* child : children) {
        const float own = LengthOf(*child, axis);
        length = axis == along ? length + own : std::max(length, own);
    }
    if (axis == along && children.size() > 1) length += spacing * static_cast<float>(children.size() - 1);
    return length + PaddingAlong(axis);
}

void LineLayout::Place(std::span<SceneObject* const> children, int axis, std::span<Span> places) const {
    const float room = Room(axis);
    const bool isAlong = axis == along;
    const float gaps = isAlong && !children.empty() ? spacing * static_cast<float>(children.size() - 1) : 0;
    float used = 0;
    for (std::size_t i = 0; i < children.size(); ++i) {
        places[i].length = LengthOf(*children[i], axis);
        used += places[i].length;
    }
    const float start = PaddingBefore(axis);
    if (!isAlong) {
        for (Span& place : places) {
            if (Sets(axis)) place.length = Fills(axis) ? room : std::min(place.length, room);
            place.start = start + (room - place.length) * AlignShare(axis);
        }
        return;
    }
    const float left = room - gaps - used;
    // Those who take what they are given grow and shrink with the room; the others keep their size in their
    // share of it.
    const float shrink = Sets(axis) && left < 0 && used > 0 ? std::max(room - gaps, 0.0f) / used : 1;
    const float extra = Fills(axis) && left > 0 ? left / static_cast<float>(children.size()) : 0;
    float at = start + (extra > 0 || shrink < 1 ? 0 : left * AlignShare(axis));
    for (Span& place : places) {
        const float share = place.length * shrink + extra;
        if (Sets(axis)) place.length = share;
        place.start = at + (share - place.length) * AlignShare(axis);
        at += share + spacing;
    }
}

void GridLayout::Fields(FieldVisitor& field) {
    LayoutGroup::Fields(field);
    field("cellSize", cellSize);
    field("spacing", spacing);
    field("columns", columns);
}

int GridLayout::ColumnCount() const {
    if (columns > 0) return columns;
    const float step = cellSize.x + spacing.x;
    return step > 0 ? std::max(1, static_cast<int>((Room(0) + spacing.x + 1e-3f) / step)) : 1;
}

float GridLayout::PreferredLength(int axis) const {
    const int count = static_cast<int>(Counted().size());
    const int across = ColumnCount();
    const int cells =
        axis == 0 ? (columns > 0 ? columns : std::min(across, count)) : (count + across - 1) / across;
    return PaddingAlong(axis) + static_cast<float>(cells) * cellSize[axis] +
           static_cast<float>(std::max(cells - 1, 0)) * spacing[axis];
}

void GridLayout::Place(std::span<SceneObject* const> children, int axis, std::span<Span> places) const {
    const int across = ColumnCount();
    const int count = static_cast<int>(children.size());
    const int cells = axis == 0 ? std::min(across, count) : (count + across - 1) / across;
    const float step = cellSize[axis] + spacing[axis];
    const float start = PaddingBefore(axis) +
                        (Room(axis) - static_cast<float>(cells) * step + spacing[axis]) * AlignShare(axis);
    for (int i = 0; i < count; ++i) {
        const int cell = axis == 0 ? i % across : i / across;
        places[i] = {start + static_cast<float>(cell) * step, cellSize[axis]};
    }
}

}
