#include "tessary/hexgame/board/tiles/AnimalTarget.h"

#include "engine/drawing/ParticleSystem.h"
#include "tessary/hexgame/board/TileLayersSorting.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<AnimalTarget> registered{"AnimalTarget"};
}

void AnimalTarget::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("particles", particles);
    field("layerObject", layerObject);
}

void AnimalTarget::SetParticlesAngle(float angle) {
    if (particles) particles->settings.tilt.x = angle;
}

}
