#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Camera;
}
namespace Tessary::HexGame::Tiles {
class AllLevelsData;
class TileData;
class TilesController;
}

namespace Tessary::HexGame {

/// Lays out the board of the player's present level and lets its tiles fall into place.
class FirstBoard : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Ref<Tiles::TilesController> tilesController;
    Ref<engine::Camera> uiCamera;
    Ref<engine::Camera> sceneCamera;
    Asset<Tiles::AllLevelsData> levels;
    Asset<Tiles::TileData> tileData;
};

}
