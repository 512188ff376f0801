#include "BoardStage.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioSource.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/board/special/DoubleDestroyTileBase.h"
#include "tessary/hexgame/board/special/EmptyStickyTile.h"
#include "tessary/hexgame/board/special/OccupiedEnemyTileBase.h"
#include "tessary/hexgame/board/special/SpawnerTile.h"
#include "tessary/hexgame/board/tiles/TileBlockBase.h"
#include "tessary/hexgame/board/tiles/TileReferences.h"
#include "tessary/hexgame/board/TilesTargetingVfxController.h"
#include "tessary/shared/animation/motion/Wobble.h"
#include "tessary/shared/ui/hints/HintHandDragLine.h"

namespace Tessary::HexGame::Tiles {

class SpecialTiles : public BoardStage {
protected:
    void LoadSpawner(int freeCells) {
        LevelData level;
        level.customCells = {{{0, 0, 0}, CustomCellTileType::SpawnerTile}};
        for (int i = 0; i < freeCells; ++i) level.emptyCells.emplace_back(i % 5 - 2, 1 + i / 5, 0);
        Load(level);
        cellCount = 1 + freeCells;
    }
};

TEST_F(SpecialTiles, ASpawnerFillsHalfOfTheFreeCellsAndTenAtMost) {
    const std::map<int, int> spawned{{1, 0}, {2, 1}, {3, 2}, {5, 2}, {7, 4}, {19, 10}, {30, 10}};
    for (const auto& [freeCells, expected] : spawned) {
        SCOPED_TRACE(freeCells);
        LoadSpawner(freeCells);
        Hit(Only<SpawnerTile>());
        RunFor(0.6);
        EXPECT_EQ(board->Model().IsAwaitingTiles(), expected > 0);
        EXPECT_EQ(board->WillAllTilesBeDestroyed(), false);
        RunFor(4);
        EXPECT_EQ(board->GetAllTiles<OccupiedColorTile>().size(), expected);
        ExpectOrder();
        board->Clear();
        board->TilemapLoader().OnBeforeLoad();
    }
}

TEST_F(SpecialTiles, ASpawnedTileCanBeHitAsSoonAsItLands) {
    LoadSpawner(2);
    Ref<OccupiedColorTile> landed;
    board->OnColorTileCreated.Add(engine::Forever, [&](OccupiedColorTile* tile) { landed = tile; });
    Hit(Only<SpawnerTile>());
    while (!landed) RunFrames(1);
    Hit(*landed);
    RunFor(3);
    EXPECT_TRUE(board->GetAllTiles<OccupiedColorTile>().empty());
    EXPECT_TRUE(board->WillAllTilesBeDestroyed());
    ExpectOrder();
}

TEST_F(SpecialTiles, AButterflyIsFreeAfterTwoHitsHoweverClose) {
    for (const double pause : {0.0, 0.2, 2.0}) {
        SCOPED_TRACE(pause);
        LevelData level;
        level.customCells = {{{0, 0, 0}, CustomCellTileType::DoubleDestroyTile}};
        Load(level);
        cellCount = 1;
        auto& orb = Only<DoubleDestroyTileBase>();
        EXPECT_FALSE(orb.CanBeBlocked(TileBlockType::IceBlock));
        Hit(orb);
        RunFor(pause);
        EXPECT_EQ(orb.CurrentLifeCount(), 1);
        Hit(orb);
        RunFor(2);
        EXPECT_TRUE(board->GetAllTiles<DoubleDestroyTileBase>().empty());
        ExpectOrder();
        board->Clear();
        board->TilemapLoader().OnBeforeLoad();
    }
}

TEST_F(SpecialTiles, BlocksTakeTheFirstHitAndGiveTheTileItsLookBack) {
    cellCount = 1;
    for (const TileBlockType kind : {TileBlockType::IceBlock, TileBlockType::UnknownBlock}) {
        SCOPED_TRACE(engine::NameOf(kind));
        OccupiedColorTile& tile = LayBlue(0, 0);
        const auto& body = *tile.References().tileRenderer;
        const Ref<TileBlockBase> block = board->TrySpawnTileBlock(tile, kind);
        EXPECT_TRUE(body.material);
        EXPECT_EQ(tile.TileObject().Object().LocalScale().x, kind == TileBlockType::IceBlock ? 1 : 0);
        EXPECT_FALSE(board->TrySpawnTileBlock(tile, kind)) << "one is enough";
        EXPECT_TRUE(tile.CanBeTargeted(TileColorType::Red));

        Hit(tile);
        EXPECT_FALSE(tile.HasBlock());
        RunFor(1);
        EXPECT_FALSE(block);
        EXPECT_FALSE(body.material);
        EXPECT_EQ(tile.TileObject().Object().LocalScale(), vec3(1));
        EXPECT_EQ(tile.CurrentLifeCount(), 1);
        ExpectOrder();
        board->Clear();
        board->TilemapLoader().OnBeforeLoad();
    }
}

TEST_F(SpecialTiles, AHitTakesTheHoneyOffAStickyCell) {
    const auto& prefabs = Asset<TileData>::Load("hexgame/tiles/color-room")->EmptyTilePrefabs();
    auto& sticky = static_cast<EmptyStickyTile&>(engine::Instantiate(*prefabs.back(), &board->Object()));
    sticky.Init(*board, {0, 0, 0});
    EXPECT_FALSE(sticky.CanRemoveAnimal());
    EXPECT_TRUE(sticky.CanBeTargeted(TileColorType::Pink));

    EmptyStickyTile* freed = nullptr;
    board->OnStickyTileDamaged.Add(engine::Forever, [&](EmptyStickyTile* tile) { freed = tile; });
    sticky.Target(true);
    EXPECT_FALSE(sticky.CanBeTargetedByAny());
    board->DamageTile(sticky);
    EXPECT_EQ(freed, &sticky);
    EXPECT_TRUE(sticky.CanRemoveAnimal());
    EXPECT_FALSE(sticky.CanBeTargetedByAny());
}

TEST_F(SpecialTiles, EveryKindAnswersAFingerAndLeavesTheGameAsItWas) {
    const std::pair<const char*, const char*> kinds[] = {
        {"board/free-cell", nullptr},     {"board/sticky-cell", nullptr},
        {"board/butterfly", nullptr},     {"board/spawner", nullptr},
        {"board/bitter-apple", nullptr},  {"board/annoying-alien", nullptr},
        {"color-room/blue", "board/ice"}, {"color-room/blue", "board/unknown"}};
    const auto load = [](const std::string& name) -> SceneObject& {
        return engine::Templates::Load("hexgame/" + name);
    };
    for (const auto& [kind, block] : kinds) {
        SCOPED_TRACE(std::string(kind) + " " + (block ? block : ""));
        auto& tile = engine::Instantiate(load(kind), &board->Object()).Get<TileBase>();
        tile.Init(*board, {0, 0, 0});
        if (block) tile.SpawnTileBlock(load(block).Get<TileBlockBase>());
        const SceneObject& moved = tile.References().wobble->Object();
        const vec3 size = moved.LocalScale();

        engine::Random::Seed(1);
        const auto next = engine::Random::Bits();
        engine::Random::Seed(1);
        ASSERT_TRUE(tile.CanClick());
        tile.OnClickStart({});
        EXPECT_EQ(engine::Random::Bits(), next) << "a child must not shuffle the game by tapping";
        EXPECT_TRUE(std::ranges::any_of(engine::Scenes::FindAll<engine::AudioSource>(),
                                        [](const auto& source) { return source->IsPlaying(); }));
        RunFrames(4);
        EXPECT_NE(moved.LocalScale(), size);
        tile.OnClickStart({});
        RunFor(2);
        EXPECT_EQ(moved.LocalScale(), size);
        tile.DestroyTile();
    }
}

TEST_F(SpecialTiles, ATapOnATileThatTremblesUnderAKapLeavesItsSize) {
    OccupiedColorTile& tile = LayBlue(0, 2);
    tile.TriggerShakeAnimation(true);
    RunFrames(4);
    if (tile.CanClick()) tile.OnClickStart({});
    tile.TriggerShakeAnimation(false);
    RunFor(1);
    EXPECT_EQ(tile.Object().LocalScale(), vec3(1));
}

TEST_F(SpecialTiles, LinesLeadToWhatWouldBeHitAndAreUsedAgain) {
    auto& lines = board->TilesTargetingVfxController();
    TileHintLines held;
    const Ref<TileBase> left = LayBlue(-1, 0);
    const Ref<TileBase> middle = LayBlue(0, 0);
    const Ref<TileBase> right = LayBlue(1, 0);
    const auto shown = [&] { return root.FindAllInChildren<Shared::UI::HintHandDragLine>(); };

    lines.TrySpawnHintLines(root, &root, held, {left, middle}, 0.2f);
    const auto first = shown();
    EXPECT_EQ(first.size(), 2);
    lines.TrySpawnHintLines(root, &root, held, {middle, right}, 0.2f);
    EXPECT_EQ(shown(), (std::vector{first[1], first[0]})) << "one stays, the other goes to the new tile";
    RunFor(0.05);
    EXPECT_EQ(left->Object().LocalScale(), vec3(1));
    EXPECT_NE(right->Object().LocalScale(), vec3(1)) << "it trembles";

    lines.TryDestroyHintLines(held, 0.2f);
    EXPECT_TRUE(held.IsEmpty());
    RunFor(0.3);
    EXPECT_TRUE(shown().empty());
    lines.TrySpawnHintLines(root, &root, held, {left}, 0);
    EXPECT_TRUE(std::ranges::count(first, shown().front()));
}

TEST_F(SpecialTiles, EveryRoomHasATileOfEachKindAndAShapeForEachColour) {
    for (const std::string room :
         {"color-room", "kitchen", "space-room", "bathroom", "beach", "gothic-room", "vegetables-room"}) {
        SCOPED_TRACE(room);
        const auto tiles = Asset<TileData>::Load("hexgame/tiles/" + room);
        std::set<const engine::Sprite*> icons;
        for (const TileColorType color : TileColorLogic::GetColors()) {
            const OccupiedColorTile* tile = tiles->GetColorTilePrefab(color);
            ASSERT_TRUE(tile) << engine::NameOf(color);
            icons.insert(tile->Icon().Get());
        }
        EXPECT_EQ(icons.size(), 7);
        for (const auto enemy : {TileEnemyType::BitterApple, TileEnemyType::AnnoyingAlien})
            EXPECT_TRUE(tiles->GetEnemyTilePrefab(enemy)) << engine::NameOf(enemy);
        for (const auto block : {TileBlockType::IceBlock, TileBlockType::UnknownBlock})
            EXPECT_TRUE(tiles->GetTileBlockPrefab(block)) << engine::NameOf(block);
        for (const auto custom : {CustomCellTileType::DoubleDestroyTile, CustomCellTileType::SpawnerTile})
            EXPECT_TRUE(tiles->GetCustomTilePrefab(custom)) << engine::NameOf(custom);
    }
}

}
