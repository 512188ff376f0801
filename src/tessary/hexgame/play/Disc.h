#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/board/TileBase.h"

namespace engine {
class AudioClip;
}
namespace Tessary::Collection {
class KapVisualsUI;
}
namespace Tessary::HexGame::Tiles {
class EmptyTileBase;
class TilesController;
}

namespace Tessary::HexGame {

/// A kap that a finger carries from the tray to a free cell, where its animal hits what lies around it.
class Disc : public Component, public engine::IBeginDrag, public engine::IDrag, public engine::IEndDrag {
public:
    /// The animal has made its move, and the disc is back in the tray.
    Event<Disc&> OnUsed;

    void Show(Tiles::TilesController& newBoard, Asset<Collection::AnimalData> newAnimal);
    /// Nothing before the first was shown.
    const Asset<Collection::AnimalData>& Animal() const { return animal; }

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
    /// A finger that takes it on its way keeps it from arriving.
    void Return(Action onReturned = {});

    Ref<Collection::KapVisualsUI> kap;
    Asset<engine::AudioClip> picked;
    Asset<engine::AudioClip> landed;
    Asset<engine::AudioClip> returned;
    Ref<Tiles::TilesController> board;
    Asset<Collection::AnimalData> animal;
    vec2 home{0};
    /// The cell below the disc, and what it would hit from there.
    Ref<Tiles::EmptyTileBase> selectedTile;
    Tiles::TileList<Tiles::TileBase> targets;
};

}
