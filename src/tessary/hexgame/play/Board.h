#pragma once
#include "tessary/Tessary.h"

namespace engine { class Tilemap; }

namespace Tessary::HexGame {

/// The hex board: a tile on every cell of its tilemap.
class Board : public Component {
public:
    /// The tile that lies nearest to a point of a finger on the screen, nothing beside the board.
    SceneObject* TileAt(vec2 screenPoint) const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Lay(engine::ivec3 cell, const engine::Color& color);

    Ref<engine::Tilemap> tilemap;
    Ref<SceneObject> tile;
    std::vector<engine::Color> colors;
};

}
