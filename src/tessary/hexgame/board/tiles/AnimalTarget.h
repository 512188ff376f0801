#pragma once
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::HexGame::Tiles {

class TileLayerObjectBase;

/// Marks the free cell over which a kap hangs.
class AnimalTarget : public Component {
public:
    /// Degrees about x, so that the particles lie flat on the board.
    void SetParticlesAngle(float angle);
    TileLayerObjectBase* LayerObject() const { return layerObject.Get(); }

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::ParticleSystem> particles;
    Ref<TileLayerObjectBase> layerObject;
};

}
