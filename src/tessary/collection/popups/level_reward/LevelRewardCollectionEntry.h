#pragma once
#include <string>
#include <vector>

#include "engine/objects/routines/Tween.h"
#include "tessary/collection/popups/PieceProgress.h"

namespace engine {
class ParticleSystem;
class SkeletonGraphic;
}

namespace Tessary::Collection {

class KapVisualsUI;

/// An animal in the popup's grid. It can show fewer pieces than the player has, until they have landed.
class LevelRewardCollectionEntry : public Component {
public:
    /// `missingPieces` are still in the chest.
    void Init(Asset<AnimalData> newAnimal, int missingPieces);
    const Asset<AnimalData>& Animal() const { return animal; }

    void AddPiece();
    /// All its pieces have landed.
    bool IsComplete() const { return pieces >= animal->RequiredPieces; }

    void ShowEgg(bool show);
    /// A cloud of dust hides how the animal comes out.
    Routine Hatch();

    void Fields(engine::FieldVisitor& field) override;

private:
    void ShowAnimal();
    void FillBar();

    Ref<KapVisualsUI> kapVisuals;
    PieceProgress progress;
    Ref<engine::SkeletonGraphic> animalSkeleton;
    /// What a hatched animal does, and the faces that it makes; one of each.
    std::vector<std::string> unlockedAnimations;
    std::vector<std::string> facialAnimations;
    Ref<engine::Image> glow;
    Ref<engine::ParticleSystem> sparkles;
    Ref<engine::ParticleSystem> dustCloud;
    /// Seconds until the cloud covers everything.
    float dustCloudSwapTime = 0.3f;

    Asset<AnimalData> animal;
    int pieces = 0;
    engine::TweenSlot popping;
    engine::TweenSlot filling;
    engine::TweenSlot glowing;
};

}
