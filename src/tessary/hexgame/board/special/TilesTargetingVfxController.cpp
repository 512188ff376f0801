#include "tessary/hexgame/board/special/TilesTargetingVfxController.h"

#include <algorithm>
#include <array>

#include "engine/drawing/Camera.h"
#include "tessary/shared/ui/hints/HintHandDragLine.h"

namespace Tessary::HexGame::Tiles {

using Shared::UI::HintHandDragLine;

namespace {

const engine::Registered<TilesTargetingVfxController> registered{"TilesTargetingVfxController"};

}

void TilesTargetingVfxController::SetReferences(engine::Camera& newUICamera, engine::Camera& newSceneCamera) {
    uiCamera = newUICamera;
    sceneCamera = newSceneCamera;
}

void TilesTargetingVfxController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("hintLinePrefab", hintLinePrefab);
}

void TilesTargetingVfxController::TrySpawnHintLines(const SceneObject& dragged, SceneObject* lineParent,
                                                    TileHintLines& hintLines,
                                                    const TileList<TileBase>& targetTiles, float time) {
    if (!hintLinePrefab) return;
    std::erase_if(hintLines.lines, [&](const auto& shown) {
        if (shown.tile && std::ranges::count(targetTiles, shown.tile)) return false;
        if (shown.tile) shown.tile->TriggerShakeAnimation(false);
        if (shown.line) AddToPool(*shown.line);
        return true;
    });

    for (const auto& tile : targetTiles) {
        if (std::ranges::count(hintLines.lines, tile, &TileHintLines::Line::tile)) continue;
        const auto line = GetFromPool(lineParent);
        line->UseWorldSpace(true);
        line->SetDragLineVisibilityFraction(0);
        line->Show(time);
        tile->TriggerShakeAnimation(true);
        hintLines.lines.push_back({tile, line});
    }
    UpdateHintLines(dragged, hintLines);
}

void TilesTargetingVfxController::UpdateHintLines(const SceneObject& dragged,
                                                  TileHintLines& hintLines) const {
    for (const auto& [tile, line] : hintLines.lines)
        if (tile && line) Connect(dragged, *tile, *line);
}

void TilesTargetingVfxController::TryDestroyHintLines(TileHintLines& hintLines, float time) {
    for (const auto& [tile, line] : std::exchange(hintLines.lines, {})) {
        if (tile) tile->TriggerShakeAnimation(false);
        if (line) line->Hide(time, {this, [this, line] { AddToPool(*line); }});
    }
}

void TilesTargetingVfxController::Connect(const SceneObject& dragged, const TileBase& tile,
                                          HintHandDragLine& line) const {
    const auto flat = [](vec3 place) { return vec3(vec2(place), 0); };
    const vec3 start = flat(dragged.Position());
    const vec3 end = flat(uiCamera->ViewportToWorld(sceneCamera->WorldToViewport(tile.Object().Position())));
    line.SetPositions(std::array{start, engine::Mix(start, end, line.VisibilityFraction())});
}

Ref<HintHandDragLine> TilesTargetingVfxController::GetFromPool(SceneObject* lineParent) {
    if (hintLinePool.empty()) return engine::Instantiate(*hintLinePrefab, lineParent);
    const Ref<HintHandDragLine> line = hintLinePool.front();
    hintLinePool.erase(hintLinePool.begin());
    line->Object().SetParent(lineParent);
    line->Object().SetActive(true);
    return line;
}

void TilesTargetingVfxController::AddToPool(HintHandDragLine& line) {
    line.Object().SetActive(false);
    line.Object().SetParent(&Object());
    hintLinePool.emplace_back(line);
}

}
