#include "tessary/hexgame/board/TileLayersSorting.h"

#include <algorithm>

#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::HexGame::Tiles {

namespace {

const engine::Registered<TileLayerSpriteObject> registeredSprites{"TileLayerSpriteObject"};
const engine::Registered<TileLayerSortingGroupObject> registeredGroups{"TileLayerSortingGroupObject"};
const engine::Registered<TileLayersSorting> registered{"TileLayersSorting"};

}

void TileLayerSpriteObject::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("renderers", renderers);
}

void TileLayerSpriteObject::SetLayerOrder(int order) {
    for (const auto& renderer : renderers) renderer->order = order++;
}

void TileLayerSortingGroupObject::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroups", sortingGroups);
}

void TileLayerSortingGroupObject::SetLayerOrder(int order) {
    for (const auto& group : sortingGroups) group->order = order++;
}

void TileLayer::Fields(engine::FieldVisitor& field) {
    field("renderer", renderer);
    field("layerObject", layerObject);
    field("isFrontLayer", isFrontLayer);
}

int TileLayer::RenderersCount() const {
    return layerObject ? std::max(layerObject->RenderersCount(), 1) : 1;
}

void TileLayer::SetOrder(int order) const {
    if (layerObject) layerObject->SetLayerOrder(order);
    if (renderer) renderer->order = order;
}

void TileLayersSorting::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("tileLayers", tileLayers);
    field("topLayerCount", topLayerCount);
    field("backLayerOrderOffset", backLayerOrderOffset);
    field("frontLayerOrderOffset", frontLayerOrderOffset);
}

void TileLayersSorting::SetLayerOrderOffset(int offset) {
    rowOrder = offset;
    FixSorting();
}

void TileLayersSorting::AddLayerObject(engine::SpriteRenderer& renderer, bool inFront) {
    Insert({.renderer = renderer}, inFront);
}

void TileLayersSorting::AddLayerObject(TileLayerObjectBase& layerObject, bool inFront) {
    Insert({.layerObject = layerObject}, inFront);
}

void TileLayersSorting::RemoveLayerObject(engine::SpriteRenderer& renderer) {
    Remove({.renderer = renderer});
}

void TileLayersSorting::RemoveLayerObject(TileLayerObjectBase& layerObject) {
    Remove({.layerObject = layerObject});
}

void TileLayersSorting::Insert(TileLayer layer, bool inFront) {
    const std::size_t index = inFront ? tileLayers.size() - topLayerCount : GetFrontLayerIndex();
    tileLayers.insert(tileLayers.begin() + index, layer);
    FixSorting();
}

void TileLayersSorting::Remove(const TileLayer& layer) {
    const auto isSame = [&](const TileLayer& other) {
        return layer.renderer ? other.renderer == layer.renderer : other.layerObject == layer.layerObject;
    };
    const auto found = std::find_if(tileLayers.rbegin(), tileLayers.rend(), isSame);
    if (found != tileLayers.rend()) tileLayers.erase(std::next(found).base());
    FixSorting();
}

std::size_t TileLayersSorting::GetFrontLayerIndex() const {
    const auto front = std::ranges::find(tileLayers, true, &TileLayer::isFrontLayer);
    return front == tileLayers.end() ? 0 : front - tileLayers.begin();
}

void TileLayersSorting::FixSorting() {
    const std::size_t front = GetFrontLayerIndex();
    int order = rowOrder + frontLayerOrderOffset;
    for (std::size_t i = front; i < tileLayers.size(); ++i) {
        tileLayers[i].SetOrder(order);
        order += tileLayers[i].RenderersCount();
    }
    order = rowOrder + backLayerOrderOffset;
    for (std::size_t i = front; i-- > 0;) {
        order -= tileLayers[i].RenderersCount();
        tileLayers[i].SetOrder(order);
    }
}

}
