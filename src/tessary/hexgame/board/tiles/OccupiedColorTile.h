#pragma once
#include "tessary/hexgame/board/tiles/OccupiedTileBase.h"

namespace Tessary::HexGame::Tiles {

class ColorTileObjectBase;

/// A tile that one hit of its own colour destroys. It laughs when it is tapped.
class OccupiedColorTile : public OccupiedTileBase {
public:
    TileColorType ColorType() const { return colorType; }
    ColorTileObjectBase& TileObject() const { return *tileObject; }
    Asset<engine::Sprite> Icon() const;

    TileTraits InitTraits() const override;
    void Preview(float rotation, std::optional<ivec3> cell = {}) override;
    void Init(TileBoard& newBoard, ivec3 cell) override;
    void SetSpritesAlpha(float newAlpha) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void Tickle() override;
    void OnDamageTile(Action callback) override { callback(); }
    void OnDestroyTile(Action callback) override { callback(); }

private:
    TileColorType colorType = TileColorType::Blue;
    Ref<ColorTileObjectBase> tileObject;
};

}
