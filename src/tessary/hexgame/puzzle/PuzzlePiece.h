#pragma once
#include <map>

#include "engine/maths/Maths.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}

namespace Tessary::HexGame {

class PuzzlePieceHitParticle;

using engine::ivec3;

/// How large a piece is that lies under so many cells.
struct PuzzlePieceSettings {
    int cellsCount = 1;
    float scaleMultiplier = 1;

    void Fields(engine::FieldVisitor& field);
};

/// A piece of the hidden puzzle. It shows through the free cells above it, row by row.
class PuzzlePiece : public Component {
public:
    void SetPuzzleCells(std::vector<ivec3> newCells);
    bool HasCell(ivec3 cell) const;

    /// True for the first cells that uncover all of it.
    bool TryReveal(const std::vector<ivec3>& revealedCells);
    bool IsRevealed() const { return isRevealed; }

    /// What flies away in its place: it glows up in this colour, then waits for its flight.
    PuzzlePieceHitParticle& InstantiateHitParticle(const engine::Color& puzzlePieceColor) const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void LieOverCells();
    void InstantiateRenderers();

    Ref<engine::SpriteRenderer> puzzleRendererPrefab;
    std::vector<PuzzlePieceSettings> settings;
    Ref<PuzzlePieceHitParticle> hitParticlePrefab;
    Asset<engine::Sprite> glowPuzzleSprite;

    std::vector<ivec3> cells;
    /// By row, from the lowest, which lies in front.
    std::map<int, Ref<engine::SpriteRenderer>> puzzleRenderers;
    bool isRevealed = false;
};

}
