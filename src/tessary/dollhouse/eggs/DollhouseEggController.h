#pragma once
#include "engine/objects/Pool.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/dollhouse/eggs/DollhouseEgg.h"
#include "tessary/shared/maths/Placement.h"
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

class DollhouseTutorialController;
class House;

/// Lays an egg for every animal that waits, lets the child tap them open one after another, and helps with a
/// pointing hand.
class DollhouseEggController : public Component {
public:
    /// An egg has hatched here.
    Event<const std::string&, vec3> OnSpawnAnimal;

    /// Lays the eggs that are missing. All are hidden until they may hatch.
    void Init(const Collection::AnimalDataList& unhatchedAnimals);
    /// Where the camera has to look.
    vec3 ZoomPos() const;
    /// The eggs and the room around them.
    engine::Rectangle Bounds() const;
    /// Calls back when the last egg has hatched and gone.
    void PlayHatchSequence(float delay, Action onComplete);
    /// From the call above until it calls back.
    bool IsHatching() const { return isHatchSequenceShown; }

    bool HasEggs() const { return !eggs.empty(); }
    /// The least and the greatest x of the eggs; of the place for them when there are none.
    vec2 GetEggPositions() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    static constexpr float HINT_DELAY = 10;

    void LayEgg(const Collection::AnimalData& animal, std::vector<vec3>& places);
    Routine PlaySequence(float delay, Action onComplete);
    void OnEggHatched(DollhouseEgg& egg);
    void ShowHint();
    void HideHint(bool instant);

    Ref<House> dollhouseController;
    Ref<DollhouseTutorialController> tutorialController;
    Ref<DollhouseEgg> eggPrefab;
    vec3 eggPlacementCenterPos{0};
    float zoomOffsetY = 0;
    Shared::HexPlacementSettings eggPlacementSettings;
    int maxEggCountPerRow = 3;
    vec2 offset{0};

    engine::Pool<DollhouseEgg> eggPool;
    /// In the order in which they were laid.
    std::vector<Ref<DollhouseEgg>> eggs;
    bool isHatchSequenceShown = false;
    /// Since the child was last shown or did something.
    float hintTimer = 0;
    /// At which the hand points.
    Ref<DollhouseEgg> hintEgg;
};

}
