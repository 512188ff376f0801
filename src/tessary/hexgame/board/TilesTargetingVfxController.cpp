#include "tessary/hexgame/board/TilesTargetingVfxController.h"

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>

#include "engine/drawing/Camera.h"
#include "tessary/shared/ui/hints/HintHandDragLine.h"

namespace Tessary::HexGame::Tiles {

using Shared::UI::HintHandDragLine;

namespace {

const engine::Registered<TilesTargetingVfxController> registered{"TilesTargetingVfxController"};

/// So far from the middle of a tile a line ends, to leave the eyes free.
constexpr float FACE_RADIUS = 0.36f;

/// Of the way from `start` to `end`, what leads to the first of the faces on it.
vec2 EndBeforeFaces(vec2 start, vec2 end, const std::vector<vec2>& faces) {
    float length = glm::distance(start, end);
    if (length <= FACE_RADIUS) return start;
    const vec2 direction = (end - start) / length;
    for (const vec2 face : faces) {
        const float way = glm::dot(face - start, direction);
        if (way > 0 && glm::distance(start + direction * way, face) < FACE_RADIUS)
            length = std::min(length, std::max(way - FACE_RADIUS, 0.0f));
    }
    return start + direction * length;
}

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
        if (shown.line) shown.line->Object().SetActive(false);
        return true;
    });

    for (const auto& tile : targetTiles) {
        if (std::ranges::count(hintLines.lines, tile, &TileHintLines::Line::tile)) continue;
        const Ref<HintHandDragLine> line = hintLinePool.Take(*hintLinePrefab, lineParent);
        line->UseWorldSpace(true);
        // It may have waited in a tray that a lesson has darkened.
        line->Object().Get<engine::LineRenderer>().SetShade(engine::Color().WithAlpha(0));
        line->SetDragLineVisibilityFraction(0);
        line->Show(time);
        tile->TriggerShakeAnimation(true);
        hintLines.lines.push_back({tile, line});
    }
    UpdateHintLines(dragged, hintLines);
}

void TilesTargetingVfxController::UpdateHintLines(const SceneObject& dragged,
                                                  TileHintLines& hintLines) const {
    const vec2 start(dragged.Position());
    std::vector<vec2> faces;
    for (const auto& [tile, line] : hintLines.lines)
        if (tile) faces.push_back(OnCanvas(*tile));
    for (const auto& [tile, line] : hintLines.lines) {
        if (!tile || !line) continue;
        const vec2 end = EndBeforeFaces(start, OnCanvas(*tile), faces);
        line->SetPositions(
            std::array{vec3(start, 0), vec3(engine::Mix(start, end, line->VisibilityFraction()), 0)});
    }
}

void TilesTargetingVfxController::TryDestroyHintLines(TileHintLines& hintLines, float time) {
    for (const auto& [tile, line] : std::exchange(hintLines.lines, {})) {
        if (tile) tile->TriggerShakeAnimation(false);
        if (line) line->Hide(time, {this, [line] { line->Object().SetActive(false); }});
    }
}

vec2 TilesTargetingVfxController::OnCanvas(const TileBase& tile) const {
    return vec2(uiCamera->ViewportToWorld(sceneCamera->WorldToViewport(tile.Object().Position())));
}

}
