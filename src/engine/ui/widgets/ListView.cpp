#include "engine/ui/widgets/ListView.h"

#include <algorithm>

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/widgets/ScrollView.h"

namespace engine {

namespace {
const Registered<ListView> registered{"ListView"};
}

void ListView::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("row", row);
}

void ListView::OnEnable() {
    isStale = true;
}

void ListView::OnUpdate() {
    Place(std::exchange(removed, 0.0f));
    if (isStale || shownTop != Object().Placement().anchoredPosition.y || shownSize != ViewSize()) ShowRows();
}

void ListView::Add(float height) {
    items.push_back({height, 0});
    isStale = true;
}

void ListView::SetHeight(int item, float height) {
    Item& changed = items.at(static_cast<std::size_t>(item));
    if (changed.height == height) return;
    changed.height = height;
    settled = std::min(settled, item);
    isStale = true;
}

void ListView::RemoveFirst() {
    if (items.empty()) return;
    start += items.front().height;
    removed += items.front().height;
    items.pop_front();
    settled = std::max(settled - 1, 0);
    for (Row& shown : rows)
        if (shown.item) shown.item = *shown.item > 0 ? std::optional(*shown.item - 1) : std::nullopt;
    isStale = true;
}

void ListView::Clear() {
    items.clear();
    settled = 0;
    start = 0;
    removed = 0;
    Refresh();
}

void ListView::Refresh(int item) {
    for (Row& shown : rows)
        if (shown.item == item) shown.item.reset();
    isStale = true;
}

void ListView::Refresh() {
    for (Row& shown : rows) shown.item.reset();
    isStale = true;
}

void ListView::Settle() {
    for (; settled < Count(); ++settled)
        items[static_cast<std::size_t>(settled)].end =
            StartOf(settled) + items[static_cast<std::size_t>(settled)].height;
}

double ListView::LengthOfAll() {
    Settle();
    return StartOf(Count()) - start;
}

double ListView::StartOf(int item) const {
    return item == 0 ? start : items[static_cast<std::size_t>(item) - 1].end;
}

int ListView::ItemAt(double place) const {
    const auto found = std::upper_bound(items.begin(), items.end(), start + place,
                                        [](double at, const Item& item) { return at < item.end; });
    return static_cast<int>(found - items.begin());
}

vec2 ListView::ViewSize() const {
    return Object().Parent()->LocalRect().size;
}

/// Gives the content its length and moves it by what has gone above.
void ListView::Place(float shift) {
    RectPlacement placement = Object().Placement();
    placement.sizeDelta.y = static_cast<float>(LengthOfAll());
    if (shift > 0) placement.anchoredPosition.y = std::max(placement.anchoredPosition.y - shift, 0.0f);
    if (!(placement == Object().Placement())) Object().SetPlacement(placement);
}

bool ListView::IsAtEnd(float tolerance) {
    const float below =
        static_cast<float>(LengthOfAll()) + removed - Object().Placement().anchoredPosition.y - ViewSize().y;
    return below <= tolerance;
}

void ListView::ScrollToEnd() {
    removed = 0;
    if (auto* view = Object().FindInAncestors<ScrollView>()) view->Halt();
    // Items may turn out to have other heights when they are shown.
    for (double length = -1; length != LengthOfAll();) {
        length = LengthOfAll();
        Place(0);
        const float hidden = std::max(static_cast<float>(length) - ViewSize().y, 0.0f);
        Object().SetAnchoredPosition({Object().Placement().anchoredPosition.x, hidden});
        if (IsRunning()) ShowRows();
    }
}

void ListView::ShowRows() {
    if (!row) return;
    constexpr int MaximumRounds = 4;
    for (int round = 0; round < MaximumRounds; ++round) {
        Place(0);
        if (shownSize.x != ViewSize().x) Refresh();
        isStale = false;
        shownSize = ViewSize();
        shownTop = Object().Placement().anchoredPosition.y;
        Fill(ItemAt(shownTop), ItemAt(shownTop + shownSize.y) + 1);
        if (!isStale) return;
    }
}

void ListView::Fill(int first, int end) {
    const auto isSeen = [&](int item) {
        return item >= first && item < end && items[static_cast<std::size_t>(item)].height > 0;
    };
    std::erase_if(rows, [](const Row& shown) { return !shown.object; });
    for (Row& shown : rows)
        if (shown.item && !isSeen(*shown.item)) shown.item.reset();
    for (int item = first; item < std::min(end, Count()); ++item)
        if (isSeen(item)) Give(item);
    for (const Row& shown : rows)
        if (!shown.item) shown.object->SetActive(false);
}

void ListView::Give(int item) {
    auto shown = std::ranges::find(rows, std::optional(item), &Row::item);
    const bool isNew = shown == rows.end();
    if (isNew) shown = std::ranges::find(rows, std::optional<int>(), &Row::item);
    if (shown == rows.end()) shown = rows.insert(rows.end(), {{}, Instantiate(*row, &Object())});
    shown->item = item;

    SceneObject& object = *shown->object;
    object.SetInsetFromEdge(Edge::Top, static_cast<float>(StartOf(item) - start),
                            items[static_cast<std::size_t>(item)].height);
    object.SetActive(true);
    if (isNew) OnShow(object, item);
}

}
