#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class ParticleSystem;
class SortingGroup;
}
namespace Tessary::Collection {
class KapVisualsWorld;
}

namespace Tessary::HexGame {

class Kap;

/// The copy of a placed kap that flies from the child's finger to its cell, drops onto it and opens round the
/// animal.
class WorldKap : public Component {
public:
    /// A place on the canvas, at a depth of the board.
    using ToBoard = std::function<vec3(vec3 place, float z)>;

    static constexpr float MOVE_TIME = 0.3f;
    static constexpr float DROP_DOWN_TIME = 0.2f;

    /// `onComplete` comes a moment after the landing, `onShakeCamera` with it and its seconds.
    void SetData(const ToBoard& toBoard, const Kap& kap, engine::ivec3 targetCell, Action onComplete,
                 engine::Callback<float> onShakeCamera);
    bool IsAvailable() const { return isAvailable; }
    /// From its start until `onComplete`.
    bool IsBeingPlaced() const { return isBeingPlaced; }

    void Fields(engine::FieldVisitor& field) override;

private:
    void StartAt(const ToBoard& toBoard, const Kap& kap);
    /// From the very frame in which the finger lets go.
    void Wobble();
    Routine Fly(engine::ivec3 targetCell, Action onComplete, engine::Callback<float> onShakeCamera);
    Routine Open();

    /// How deep in the board's space the place on the canvas is taken.
    float kapSpawnZPosition = 0;
    float targetHeightAboveCell = 0.5f;
    vec3 kapScale{1};
    /// The hole through which the animal is seen.
    Ref<SceneObject> maskTransform;
    Ref<engine::ParticleSystem> animalAppearParticles;
    Asset<engine::AudioClip> releaseSfx;
    /// On the cell.
    Asset<engine::AudioClip> dropSfx;
    Ref<Collection::KapVisualsWorld> kapVisuals;
    Ref<engine::SortingGroup> sortingGroup;

    bool isAvailable = true;
    bool isBeingPlaced = false;
};

}
