#include "tessary/hexgame/puzzle/PuzzlePiecesSpawner.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/text/Placeholders.h"
#include "engine/time/Random.h"
#include "tessary/hexgame/puzzle/PuzzlePiece.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"

namespace Tessary::HexGame {

namespace HexCellsLogic = Tiles::HexCellsLogic;

namespace {

const engine::Registered<PuzzlePiecesSpawner> registered{"PuzzlePiecesSpawner"};

using Cells = std::vector<ivec3>;

/// Three cells that all lie beside each other; nothing when there are none left.
Cells FindTriangle(const Cells& cells) {
    for (const ivec3 centre : cells) {
        const Cells nearby = HexCellsLogic::GetNearbyCells(centre, cells);
        for (std::size_t i = 0; i < nearby.size(); ++i)
            for (std::size_t j = i + 1; j < nearby.size(); ++j)
                if (HexCellsLogic::IsNearbyCell(nearby[i], nearby[j])) return {centre, nearby[i], nearby[j]};
    }
    return {};
}

Cells FindPair(const Cells& cells) {
    for (const ivec3 centre : cells)
        if (const Cells nearby = HexCellsLogic::GetNearbyCells(centre, cells); !nearby.empty())
            return {centre, nearby.front()};
    return {};
}

}

void PuzzlePiecesSpawner::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("puzzlePiecePrefab", puzzlePiecePrefab);
}

void PuzzlePiecesSpawner::SpawnPuzzlePieces(const std::vector<ivec3>& availableCells, int piecesCount,
                                            Action onSpawnedPuzzlePieces) {
    for (const auto& piece : puzzlePieces) piece->Object().Destroy();
    puzzlePieces.clear();
    puzzleCells.clear();

    Cells freeCells = availableCells;
    engine::Random::Shuffle(freeCells);
    for (int i = 0; i < piecesCount; ++i) {
        Cells cells = FindTriangle(freeCells);
        if (cells.empty()) cells = FindPair(freeCells);
        if (cells.empty()) {
            engine::Log::Warning(
                engine::FillIn("Couldn't spawn puzzle piece. Total spawned pieces count: {0}.",
                               {std::to_string(SpawnedPiecesCount())}));
            break;
        }
        for (const ivec3 cell : cells) std::erase(freeCells, cell);
        puzzleCells.insert(puzzleCells.end(), cells.begin(), cells.end());
        PuzzlePiece& piece = engine::Instantiate(*puzzlePiecePrefab, &Object());
        piece.SetPuzzleCells(std::move(cells));
        puzzlePieces.emplace_back(piece);
    }
    onSpawnedPuzzlePieces();
}

std::vector<Ref<PuzzlePiece>> PuzzlePiecesSpawner::TryCollectPuzzlePiece(
    const std::vector<ivec3>& revealedPuzzleCells) {
    std::vector<Ref<PuzzlePiece>> collected;
    for (const auto& piece : puzzlePieces)
        if (piece->TryReveal(revealedPuzzleCells)) collected.push_back(piece);
    return collected;
}

bool PuzzlePiecesSpawner::IsAllPiecesCollected() const {
    return !puzzlePieces.empty() &&
           std::ranges::all_of(puzzlePieces, [](const auto& piece) { return piece->IsRevealed(); });
}

bool PuzzlePiecesSpawner::HasPuzzlePieceOnCell(ivec3 cell) const {
    return std::ranges::any_of(puzzlePieces, [cell](const auto& piece) { return piece->HasCell(cell); });
}

}
