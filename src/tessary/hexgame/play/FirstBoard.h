#pragma once
#include "tessary/collection/AnimalData.h"
#include "tessary/dollhouse/rooms/DollhouseRoomType.h"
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

class Disc;

/// Lays out the board of the player's present level, lets its tiles fall into place and deals the kaps for
/// it.
class FirstBoard : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    /// The animal that was on the disc comes again when all others had their turn.
    void DealNextKap(Disc& disc);

    Ref<Tiles::TilesController> tilesController;
    Ref<engine::Camera> uiCamera;
    Ref<engine::Camera> sceneCamera;
    Asset<Tiles::AllLevelsData> levels;
    Asset<Tiles::TileData> tileData;
    Dollhouse::Rooms::DollhouseRoomType roomType = Dollhouse::Rooms::DollhouseRoomType::ColorRoom;
    std::vector<Ref<Disc>> discs;

    /// Those of the level that are on no disc.
    Collection::AnimalDataList waitingAnimals;
};

}
