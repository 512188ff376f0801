#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "tessary/hexgame/board/TileBase.h"

namespace engine {
class AudioClip;
}
namespace Tessary::HexGame::Tiles {
class EmptyTileBase;
class TilesController;
}

namespace Tessary::HexGame {

/// An animal on a disc that a finger carries from the edge of the screen to a free cell, where it hits all
/// around it and comes back.
class Disc : public Component, public engine::IBeginDrag, public engine::IDrag, public engine::IEndDrag {
public:
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Follow(vec2 finger);
    void PointAt(Tiles::EmptyTileBase* tile);
    Routine HitAround(Ref<Tiles::EmptyTileBase> tile);
    void Return();

    Ref<Tiles::TilesController> board;
    Asset<engine::AudioClip> picked;
    Asset<engine::AudioClip> landed;
    Asset<engine::AudioClip> returned;
    vec2 home{0};
    /// The cell below the disc, and what it would hit from there.
    Ref<Tiles::EmptyTileBase> selectedTile;
    Tiles::TileList<Tiles::TileBase> targets;
};

}
