#pragma once
#include <memory>

#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/rules/BoardPlan.h"
#include "tessary/hexgame/rules/TileTargets.h"

namespace Tessary::HexGame::Tiles {

/// A tile without a picture.
class PlainTile : public TileModel {
public:
    explicit PlainTile(const PlannedTile& planned) {
        Begin(planned.traits, planned.cell);
        if (planned.block != TileBlockType::Undefined) PutBlock(planned.block, 1);
    }
    using TileModel::EndReaction;
    using TileModel::Hit;
    using TileModel::HitBlock;
    using TileModel::HitTile;
    using TileModel::MoveTo;
    using TileModel::PutBlock;

    bool HasAnimal() const override { return hasAnimal || animal; }
    const Collection::AnimalData* AnimalData() const override { return animal; }
    bool IsEnemyTargetShown() const override { return isEnemyTargetShown; }

    bool hasAnimal = false;
    /// The same, for one that counts.
    const Collection::AnimalData* animal = nullptr;
    bool isEnemyTargetShown = false;
};

/// A board that is played without a picture. Tiles stay in memory when they have left it.
class PlainBoard {
public:
    PlainBoard() = default;
    explicit PlainBoard(const BoardPlan& plan) {
        for (const PlannedTile& tile : plan.Tiles()) Lay(tile);
    }

    PlainTile& Lay(const PlannedTile& planned) {
        model.Add(*tiles.emplace_back(std::make_unique<PlainTile>(planned)));
        return *tiles.back();
    }
    PlainTile& LayColor(ivec3 cell, TileColorType color, TileBlockType block = TileBlockType::Undefined) {
        return Lay(
            {.cell = cell, .traits = {.kind = TileKind::Color, .lives = 1, .color = color}, .block = block});
    }
    PlainTile& LayEmpty(ivec3 cell) { return Lay({.cell = cell}); }

    PlainTile* At(ivec3 cell) const {
        for (TileModel* tile : model.Tiles())
            if (tile->Cell() == cell) return static_cast<PlainTile*>(tile);
        return nullptr;
    }

    /// A hit arrives. False when there was nothing left to hit.
    bool Hit(PlainTile& tile) {
        if (tile.HasBlock()) {
            tile.HitBlock();
            return true;
        }
        return tile.HitTile() != PlainTile::Hit::Nothing;
    }
    /// The tile has shown its reaction; a destroyed one makes room.
    void EndReaction(PlainTile& tile) {
        tile.EndReaction();
        if (tile.IsEmpty() || tile.CurrentLifeCount() > 0) return;
        if (TileModel* mate = model.GetCellMate(tile)) {
            if (mate->IsReserved()) model.RemoveReservedTile(*mate);
        } else {
            LayEmpty(tile.Cell());
        }
        model.Remove(tile);
    }
    void HitAtOnce(PlainTile& tile) {
        Hit(tile);
        EndReaction(tile);
    }

    BoardModel model;

private:
    std::vector<std::unique_ptr<PlainTile>> tiles;
};

inline AnimalDataList MakeAnimals(const std::vector<TileColors>& colors) {
    AnimalDataList animals;
    for (const TileColors& each : colors) {
        auto animal = std::make_shared<Collection::AnimalData>();
        animal->Key = std::to_string(animals.size());
        animal->ColorTypes = each;
        animals.push_back(animal);
    }
    return animals;
}

}
