#pragma once
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"

namespace Tessary::HexGame::Tiles {

/// A free cell under a sticky layer. An animal on it stays until a hit takes the layer away.
class EmptyStickyTile : public EmptyTileBase {
public:
    TileTraits InitTraits() const override { return {.kind = TileKind::Sticky, .lives = 1}; }
    bool CanRemoveAnimal() const override { return CurrentLifeCount() == 0; }
    void SetSpritesAlpha(float newAlpha) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void DamageEmptyTile(Action callback) override;

private:
    /// The layer.
    Ref<engine::SpriteRenderer> stickyObject;
};

}
