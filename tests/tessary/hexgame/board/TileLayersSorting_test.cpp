#include "tessary/hexgame/board/TileLayersSorting.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/Stage.h"
#include "tessary/hexgame/board/tiles/TileReferences.h"

namespace Tessary::HexGame::Tiles {

class TileLayers : public engine::Stage {
protected:
    engine::SpriteRenderer& MakeRenderer() {
        return SceneObject::Create("Layer", &root).Add<engine::SpriteRenderer>();
    }
};

TEST_F(TileLayers, AllAreInFrontUntilATileSaysWhereItsFrontBegins) {
    auto& sorting = root.Add<TileLayersSorting>();
    auto& first = MakeRenderer();
    auto& last = MakeRenderer();
    auto& several = root.Add<TileLayerSpriteObject>();
    several.SetRenderers({MakeRenderer(), MakeRenderer(), MakeRenderer()});
    sorting.AddLayerObject(first, true);
    sorting.AddLayerObject(several, true);
    sorting.AddLayerObject(last, true);
    sorting.SetLayerOrderOffset(-20);
    EXPECT_EQ(first.order, -20);
    EXPECT_EQ(last.order, -16);

    sorting.RemoveLayerObject(MakeRenderer());
    EXPECT_EQ(last.order, -16);
    sorting.RemoveLayerObject(several);
    EXPECT_EQ(last.order, -19);
}

TEST_F(TileLayers, WhatComesBehindLiesBetweenShadowAndBody) {
    auto& parts = engine::Instantiate(engine::Templates::Load("hexgame/board/tile")).Get<TileReferences>();
    auto& added = MakeRenderer();
    parts.layersSorting->AddLayerObject(added, false);
    EXPECT_LT(parts.tileShadowRenderer->order, added.order);
    EXPECT_EQ(parts.tileRenderer->order, added.order + 1);

    parts.layersSorting->RemoveLayerObject(added);
    parts.layersSorting->AddLayerObject(added, true);
    EXPECT_GT(added.order, parts.tileRenderer->order);
    EXPECT_LT(added.order, parts.highlightRenderer->order);
}

}
