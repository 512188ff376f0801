#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/maths/Maths.h"
#include "tessary/hexgame/rules/TileBlockType.h"
#include "tessary/hexgame/rules/TileEnemyType.h"
#include "tessary/shared/world/TileColorType.h"

namespace Tessary::Collection {
class AnimalData;
}

namespace Tessary::HexGame::Tiles {

using engine::ivec3;

/// What a tile is for the rules. The first two are free cells, on which an animal can stand; a sticky one is
/// covered by a layer that takes a hit.
enum class TileKind { Empty, Sticky, Color, Enemy, DoubleDestroy, Spawner };

/// What a tile is from its creation on.
struct TileTraits {
    TileKind kind = TileKind::Empty;
    /// Hits that it takes, or those of a sticky cell's layer.
    int lives = 0;
    TileColorType color = TileColorType::Blue;
    TileEnemyType enemy = TileEnemyType::Undefined;

    bool IsEmpty() const { return kind <= TileKind::Sticky; }
    /// Ice lies on colour tiles and plain free cells, an unknown block hides a colour.
    bool CanBeBlocked(TileBlockType blockType) const {
        return kind == TileKind::Color || (kind == TileKind::Empty && blockType == TileBlockType::IceBlock);
    }
};

/// A tile as the rules see it, without its picture: who may hit it, what was reserved, what is left of it.
///
/// A hit is reserved with `Target(true)` as soon as a move is decided, and dealt when the move's effect
/// arrives. In between, everybody already knows what will become of the tile. A block on the tile takes hits
/// first; those beyond its lives pass to the tile when it breaks.
class TileModel {
public:
    virtual ~TileModel() = default;

    ivec3 Cell() const { return cell; }
    const TileTraits& Traits() const { return traits; }
    /// A free cell, sticky or not.
    bool IsEmpty() const { return traits.IsEmpty(); }
    bool IsColor(TileColorType color) const {
        return traits.kind == TileKind::Color && traits.color == color;
    }
    int CurrentLifeCount() const { return lives; }

    // --- who may hit it --------------------------------------------------------------------------
    /// One more hit, by the block on it as long as that has a life without a hit.
    bool CanBeTargeted(TileColorType color) const;
    bool CanBeTargetedByAny() const;
    /// May such an enemy attack it?
    bool CanBeTargeted(TileEnemyType enemyType) const;
    bool CanBeBlocked(TileBlockType blockType) const;

    // --- reserved hits ---------------------------------------------------------------------------
    /// Reserves a hit, or gives a reserved one back.
    void Target(bool isTargeted);
    bool IsTargeted() const { return IsBlockTargeted() || IsTileTargeted(); }
    bool IsTileTargeted() const { return targetedCount > 0; }
    bool IsBlockTargeted() const { return block && block->targetedCount > 0; }
    /// Every life it has left has its hit, or the last one was just taken. Never for a free cell.
    bool WillBeDestroyed() const;
    /// A hit was dealt and its reaction has not ended.
    bool IsBeingDamaged() const { return isBeingDamaged; }

    /// Claimed by a special tile for another one that is on its way here.
    bool IsReserved() const { return isReserved; }

    // --- blocks ----------------------------------------------------------------------------------
    bool HasBlock() const { return block.has_value(); }
    TileBlockType BlockType() const { return block ? block->type : TileBlockType::Undefined; }
    /// Whether an area of a colour may grow onto this tile, through the block that may be on it.
    bool CanConnect(TileColorType color) const;

    // --- animals on free cells -------------------------------------------------------------------
    virtual bool HasAnimal() const { return false; }
    /// The record of the one that stands here; nothing on a free cell.
    virtual const Collection::AnimalData* AnimalData() const { return nullptr; }
    /// An enemy or a spawner shows that it is about to change this tile.
    virtual bool IsEnemyTargetShown() const { return false; }
    bool CanPlaceAnimal() const;
    /// Off where an animal would find nothing to hit.
    bool IsAnimalPlacementEnabled() const { return isAnimalPlacementEnabled; }

protected:
    friend class BoardModel;

    enum class Hit { Nothing, Damaged, Destroyed };

    void Begin(const TileTraits& newTraits, ivec3 newCell);
    void MoveTo(ivec3 newCell) { cell = newCell; }
    void PutBlock(TileBlockType type, int blockLives) { block = Block{type, blockLives, 0}; }
    /// True when that took the block's last life, and the block is gone.
    bool HitBlock();
    /// Nothing happens to an occupied tile that has no life left. Otherwise its reaction begins.
    Hit HitTile();
    void EndReaction() { isBeingDamaged = false; }

    bool isAnimalPlacementEnabled = true;

private:
    struct Block {
        TileBlockType type;
        int lives;
        int targetedCount;
    };

    bool IsBlockAsked() const;
    bool CanTileBeTargetedByAny() const;

    TileTraits traits;
    ivec3 cell{0};
    int lives = 0;
    int targetedCount = 0;
    bool isBeingDamaged = false;
    bool isReserved = false;
    std::optional<Block> block;
};

}
