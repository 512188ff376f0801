#include "tessary/hexgame/puzzle/PuzzlePiece.h"

#include <algorithm>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/time/Random.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/hexgame/puzzle/PuzzlePieceHitParticle.h"
#include "tessary/shared/maths/MathHelper.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<PuzzlePiece> registered{"PuzzlePiece"};
}

void PuzzlePieceSettings::Fields(engine::FieldVisitor& field) {
    field("cellsCount", cellsCount);
    field("scaleMultiplier", scaleMultiplier);
}

void PuzzlePiece::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("puzzleRendererPrefab", puzzleRendererPrefab);
    field("settings", settings);
    field("hitParticlePrefab", hitParticlePrefab);
    field("glowPuzzleSprite", glowPuzzleSprite);
}

void PuzzlePiece::OnWake() {
    puzzleRendererPrefab->mask = engine::MaskTest::VisibleInside;
    puzzleRendererPrefab->Object().SetActive(false);
}

void PuzzlePiece::SetPuzzleCells(std::vector<ivec3> newCells) {
    cells = std::move(newCells);
    LieOverCells();
    InstantiateRenderers();
}

void PuzzlePiece::LieOverCells() {
    std::vector<vec3> places;
    vec3 sum{0};
    for (const ivec3 cell : cells) sum += places.emplace_back(TilemapHelper::GetCellWorldPosition(cell));
    Object().SetPosition(sum / static_cast<float>(cells.size()));

    const auto found =
        std::ranges::find(settings, static_cast<int>(cells.size()), &PuzzlePieceSettings::cellsCount);
    if (found != settings.end()) Object().SetLocalScale(found->scaleMultiplier);

    float angle = 0;
    if (cells.size() == 1) {
        angle = engine::Random::Float(-180, 180);
    } else if (places[0].y != places[1].y) {
        angle = Shared::MathHelper::AngleBetween(places[0], places[1]);
    }
    Object().SetRotation(engine::FromAngles({TilemapHelper::ObjectTilemapRotation(), 0, angle}));
}

void PuzzlePiece::InstantiateRenderers() {
    for (const auto& [row, renderer] : puzzleRenderers) renderer->Object().Destroy();
    puzzleRenderers.clear();
    for (const ivec3 cell : cells) {
        if (puzzleRenderers.contains(cell.y)) continue;
        engine::SpriteRenderer& renderer = engine::Instantiate(*puzzleRendererPrefab, &Object());
        renderer.Object().SetActive(true);
        renderer.order = SortingOrderHelper::GetOrder(cell, CellSortingOrderType::PuzzleMask);
        puzzleRenderers.emplace(cell.y, renderer);
    }
}

bool PuzzlePiece::HasCell(ivec3 cell) const {
    return std::ranges::find(cells, cell) != cells.end();
}

bool PuzzlePiece::TryReveal(const std::vector<ivec3>& revealedCells) {
    if (isRevealed) return false;
    isRevealed = std::ranges::all_of(
        cells, [&](ivec3 cell) { return std::ranges::find(revealedCells, cell) != revealedCells.end(); });
    return isRevealed;
}

PuzzlePieceHitParticle& PuzzlePiece::InstantiateHitParticle(const engine::Color& puzzlePieceColor) const {
    const auto& [row, renderer] = *puzzleRenderers.begin();
    PuzzlePieceHitParticle& particle = engine::Instantiate(*hitParticlePrefab, Object().Parent(),
                                                           {.position = renderer->Object().Position()});
    particle.SetPuzzleSprite(*renderer, glowPuzzleSprite, puzzlePieceColor, Object().LocalScale().x);
    particle.SetSortingOrder(renderer->order);
    particle.PlayAppearAnimation(SortingOrderHelper::GetOrder(row - 1, CellSortingOrderType::PuzzleMask));
    return particle;
}

}
