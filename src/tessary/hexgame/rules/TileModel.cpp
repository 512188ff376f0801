#include "tessary/hexgame/rules/TileModel.h"

#include <algorithm>

namespace Tessary::HexGame::Tiles {

void TileModel::Begin(const TileTraits& newTraits, ivec3 newCell) {
    traits = newTraits;
    cell = newCell;
    lives = traits.lives;
}

/// While a life of the block has no hit yet, the block answers; after that, the tile below it.
bool TileModel::IsBlockAsked() const {
    return block && block->targetedCount != block->lives;
}

bool TileModel::CanTileBeTargetedByAny() const {
    switch (traits.kind) {
        case TileKind::Empty:
            return false;
        case TileKind::Sticky:
            return lives > 0 && !IsTargeted();
        default:
            return lives > 0 && targetedCount < lives;
    }
}

bool TileModel::CanBeTargetedByAny() const {
    if (IsBlockAsked()) return block->targetedCount < block->lives;
    return CanTileBeTargetedByAny();
}

bool TileModel::CanBeTargeted(TileColorType color) const {
    if (IsBlockAsked()) return block->targetedCount < block->lives;
    return CanTileBeTargetedByAny() && (traits.kind != TileKind::Color || traits.color == color);
}

bool TileModel::CanBeTargeted(TileEnemyType enemyType) const {
    if (IsEmpty()) return !HasAnimal() && !IsTargeted() && !IsEnemyTargetShown();
    return traits.kind == TileKind::Color && enemyType == TileEnemyType::AnnoyingAlien && !block &&
           lives > 0 && (isBeingDamaged || targetedCount < lives);
}

bool TileModel::CanBeBlocked(TileBlockType blockType) const {
    return traits.CanBeBlocked(blockType) && !block && !IsTargeted();
}

void TileModel::Target(bool isTargeted) {
    const int change = isTargeted ? 1 : -1;
    if (block) {
        block->targetedCount = std::max(block->targetedCount + change, 0);
    } else if (IsEmpty()) {
        targetedCount = isTargeted;
    } else {
        targetedCount = std::max(targetedCount + change, 0);
    }
}

bool TileModel::WillBeDestroyed() const {
    if (IsEmpty()) return false;
    return isBeingDamaged ? lives == 0 : targetedCount == lives;
}

bool TileModel::CanConnect(TileColorType color) const {
    return !block || (block->type == TileBlockType::IceBlock && IsColor(color));
}

bool TileModel::CanPlaceAnimal() const {
    return IsEmpty() && isAnimalPlacementEnabled && !HasAnimal() && !IsEnemyTargetShown() && !block &&
           !isReserved;
}

bool TileModel::HitBlock() {
    Target(false);
    if (--block->lives > 0) return false;

    const int hitsLeft = block->targetedCount;
    block.reset();
    targetedCount = IsEmpty() ? hitsLeft > 0 : targetedCount + hitsLeft;
    return true;
}

TileModel::Hit TileModel::HitTile() {
    Target(false);
    if (IsEmpty()) {
        lives = std::max(lives - 1, 0);
    } else {
        if (lives <= 0) return Hit::Nothing;
        --lives;
    }
    isBeingDamaged = true;
    return !IsEmpty() && lives == 0 ? Hit::Destroyed : Hit::Damaged;
}

}
