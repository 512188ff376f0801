#pragma once
#include <string>
#include <string_view>

#include "tessary/collection/AnimalData.h"

namespace Tessary::Collection {

/// How far a player has come with an animal, apart from the animal's own record.
struct AnimalRuntimeData {
    /// The name of the species.
    std::string Species;
    std::string Key;
    int RequiredPieces = 0;
    int PiecesCollected = 0;

    AnimalRuntimeData() = default;
    explicit AnimalRuntimeData(const AnimalData& animal)
        : Species(engine::NameOf(animal.Species)), Key(animal.Key), RequiredPieces(animal.RequiredPieces) {}

    std::string FullKey() const { return Species + "/" + Key; }
    bool IsUnlocked() const { return PiecesCollected >= RequiredPieces; }
    void IncreasePieceAmountCollected(int amount) { PiecesCollected += amount; }

    /// Only the pieces; whatever follows them after a "|" is not read.
    std::string ToString() const { return std::to_string(PiecesCollected); }
    void Read(std::string_view text) {
        PiecesCollected = engine::ReadArgument<int>(text.substr(0, text.find('|')));
    }
};

}
