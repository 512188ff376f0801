#pragma once
#include <map>

#include "engine/objects/routines/Tween.h"
#include "tessary/hexgame/goals/RequirementItem.h"
#include "tessary/hexgame/rules/levels/CustomCellTileType.h"
#include "tessary/hexgame/rules/RequirementsType.h"
#include "tessary/hexgame/rules/TileColorLogic.h"
#include "tessary/hexgame/rules/TileEnemyType.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
}
namespace Tessary::Collection {
class DollhouseRoomKapIconDataList;
}
namespace Tessary::HexGame::Tiles {
class TileData;
}

namespace Tessary::HexGame {

class RequirementPuzzle;
class RequirementPuzzleItem;

/// The goals of a level, and who is told when all of them are reached.
class RequirementsControllerBase : public Component {
public:
    using EnemyCount = std::map<Tiles::TileEnemyType, int>;
    using CustomTileCount = std::map<Tiles::CustomCellTileType, int>;

    virtual void Show(float time, float delay) = 0;
    virtual void Hide(float time, float delay) = 0;

    /// The icons of the room's colours and tiles.
    void SetReferences(Asset<Collection::DollhouseRoomKapIconDataList> kapIconDataList,
                       Asset<Tiles::TileData> tileData);

    // Each replaces the goals before it. `onAllCollected` is called once, or never when there was nothing to
    // collect.
    /// Every tile of these colours.
    virtual void Init(const Tiles::ColorCount& colorCount, const EnemyCount& enemyCount,
                      Action onAllCollected);
    /// The pieces of a hidden picture.
    virtual void Init(int puzzlePiecesCount, Action onAllCollected);
    virtual void Init(RequirementsType customRequirementsType, const CustomTileCount& customTilesCount,
                      Action onAllCollected);

    /// The board has got more tiles of a colour. A colour that had none at the start is no goal.
    void IncrementColorRequirement(TileColorType colorType, int count);

    // These take what was destroyed and answer the goal that it counts for, whose `UpdateText` is due when it
    // has arrived; nothing when it counts for none, or when that one is complete.
    RequirementItem* TryCollect(TileColorType colorType, int count, bool updateText);
    RequirementItem* TryCollect(Tiles::CustomCellTileType tileType, int count, bool updateText);
    RequirementItem* TryCollect(Tiles::TileEnemyType enemyType, int count, bool updateText);
    /// The same for a piece of the picture, whose `Collect(true)` is due when it has arrived.
    RequirementPuzzleItem* TryCollectPuzzlePiece(bool update);

    bool IsCollected(TileColorType colorType) const;
    /// Everything is taken, though some of it may still be on its way. Also true without any goal.
    bool IsAllRequirementsCollected() const;

    /// Nothing on a level without a puzzle.
    Asset<engine::Sprite> GetPuzzleSprite() const;
    const std::vector<Ref<RequirementItem>>& Items() const { return items; }
    RequirementPuzzle* Puzzle() const { return puzzleRequirement.Get(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void Scale(vec3 targetScale, float time, float delay, const engine::Easing& ease);

    /// From the top down.
    std::vector<Ref<RequirementItem>> items;

private:
    template <class Key>
    using Requirements = std::map<Key, Ref<RequirementItem>>;

    void Begin(RequirementsType newType, Action newOnAllCollected);
    void ClearItems();
    template <class Key>
    void InstantiateRequirementItems(const std::map<Key, int>& counts, Requirements<Key>& requirements);
    template <class Key>
    RequirementItem* TryCollectFrom(const Requirements<Key>& requirements, Key key, int count,
                                    bool updateText);
    RequirementItem::Icon TryGetIcon(TileColorType colorType) const;
    RequirementItem::Icon TryGetIcon(Tiles::CustomCellTileType tileType) const;
    /// Enemies have no icon, so they are no goals yet.
    RequirementItem::Icon TryGetIcon(Tiles::TileEnemyType) const { return {}; }
    void OnItemCollected();
    void OnAllCollected();

    Ref<RequirementItem> itemPrefab;
    Ref<RequirementPuzzle> puzzlePrefab;
    Asset<Collection::DollhouseRoomKapIconDataList> kapIconDataList;
    Asset<Tiles::TileData> tileData;

    RequirementsType requirementsType = RequirementsType::Default;
    engine::TweenSlot scaleTweenId;
    Action onAllCollected;
    Requirements<TileColorType> colorRequirements;
    Requirements<Tiles::TileEnemyType> enemyRequirements;
    Requirements<Tiles::CustomCellTileType> customRequirements;
    Ref<RequirementPuzzle> puzzleRequirement;
};

}
