#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Sprite;
class SpriteRenderer;
}
namespace Tessary::Shared {
class Wobble;
}

namespace Tessary::HexGame::Tiles {

class TileLayersSorting;
class TileTarget;

/// The parts that every template of a tile has.
class TileReferences : public Component {
public:
    Ref<TileLayersSorting> layersSorting;
    /// Carries the body and its shadow, and lies flat on the board.
    Ref<SceneObject> hexTile;
    Ref<engine::SpriteRenderer> tileRenderer;
    Ref<engine::SpriteRenderer> tileShadowRenderer;
    Ref<TileTarget> tileSelectionOutline;
    Ref<TileTarget> enemyTarget;
    Ref<engine::SpriteRenderer> highlightRenderer;
    /// What moves under a finger, and how that sounds.
    Ref<Shared::Wobble> wobble;
    Asset<engine::AudioClip> touchSfx;
    /// Stands for this kind of tile in goals and popups.
    Asset<engine::Sprite> icon;
    float iconScaleMultiplier = 1;

    void Fields(engine::FieldVisitor& field) override;
};

}
