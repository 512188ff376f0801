#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace engine {
class ParticleSystem;
class Renderer;
}
namespace Tessary::Collection {
class AnimalEatingSkinData;
}

namespace Tessary::Dollhouse {

class FridgeAnimatorController;

/// A tap leaves it open, and it freezes. An animal looks for a snack in it; one that finds it freezing mostly
/// shuts the door instead.
class DollhouseFridge : public DollhouseItemBase {
public:
    void Init(bool isLocked) override;
    bool IsFreezing() const { return isFreezing; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnClicked(bool isClicked) override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    struct Frost {
        Ref<engine::Renderer> renderer;
        engine::Color color;
    };

    Routine ShutDoor(Ref<DollhouseAnimal> animal);
    Routine FindSnack(Ref<DollhouseAnimal> animal);

    void StartFreezing();
    void StopFreezing();
    /// Leaves the door as it is.
    void CancelFreezing();
    void Freeze(float targetAlpha, float time);
    void SetFreeze(float alpha);

    Ref<FridgeAnimatorController> fridgeAnimatorController;
    /// Seconds inside.
    float interactionDuration = 3;
    Asset<Collection::AnimalEatingSkinData> animalEatingSkinData;
    /// Holds the guest.
    Ref<engine::SortingGroup> animalSortingGroup;
    int animalSortingOrderOutside = 0;
    int animalSortingOrderInside = 0;
    Ref<engine::ParticleSystem> interactionParticles;
    Ref<engine::ParticleSystem> freezeParticles;
    std::vector<Ref<engine::Renderer>> freezeRenderersList;
    // Seconds.
    float freezeShowDuration = 1.5f;
    float freezeHideDuration = 0.6f;

    bool isFreezing = false;
    float freezeAlpha = 0;
    engine::TweenSlot freezing;
    /// What shows the frost, with its colours at full strength.
    std::vector<Frost> frost;
};

}
