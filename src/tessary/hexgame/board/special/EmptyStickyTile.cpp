#include "tessary/hexgame/board/special/EmptyStickyTile.h"

#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<EmptyStickyTile> registered{"EmptyStickyTile"};
}

void EmptyStickyTile::Fields(engine::FieldVisitor& field) {
    EmptyTileBase::Fields(field);
    field("stickyObject", stickyObject);
}

void EmptyStickyTile::DamageEmptyTile(Action callback) {
    stickyObject->Object().SetActive(false);
    callback();
}

void EmptyStickyTile::SetSpritesAlpha(float newAlpha) {
    EmptyTileBase::SetSpritesAlpha(newAlpha);
    stickyObject->SetColor(engine::Color().WithAlpha(newAlpha));
}

}
