#pragma once
#include "engine/maths/Maths.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

class PuzzlePiece;

using engine::ivec3;

/// Hides pieces of a puzzle under the tiles of the board, and hands them out once nothing covers them.
class PuzzlePiecesSpawner : public Component {
public:
    /// In place of earlier ones. Where no further piece has room there are fewer.
    void SpawnPuzzlePieces(const std::vector<ivec3>& availableCells, int piecesCount,
                           Action onSpawnedPuzzlePieces = {});
    int SpawnedPiecesCount() const { return static_cast<int>(puzzlePieces.size()); }

    /// Those that these cells uncover, each only once.
    std::vector<Ref<PuzzlePiece>> TryCollectPuzzlePiece(const std::vector<ivec3>& revealedPuzzleCells);
    /// Never without a puzzle.
    bool IsAllPiecesCollected() const;

    bool HasPuzzlePieceOnCell(ivec3 cell) const;
    /// Of all pieces.
    const std::vector<ivec3>& GetPuzzleCells() const { return puzzleCells; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<PuzzlePiece> puzzlePiecePrefab;
    std::vector<Ref<PuzzlePiece>> puzzlePieces;
    std::vector<ivec3> puzzleCells;
};

}
