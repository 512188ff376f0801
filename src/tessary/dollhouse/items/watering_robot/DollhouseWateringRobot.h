#pragma once
#include <deque>

#include "engine/animation/AnimationState.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/shared/animation/Direction.h"
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
class SortingGroup;
}

namespace Tessary::Dollhouse {

class ClickableBackgroundItemBase;
class DollhousePlant;
class WateringRobotAnimationsController;

/// Sleeps on its chair. A tap sends it round the plants, another one home again, and who sits down on the
/// chair is watered, too.
///
/// It runs one errand at a time. A new one takes the place of the last, from wherever the robot is by then.
class DollhouseWateringRobot : public Component {
public:
    enum class RobotState { IdleSleep, WakeUp, GoToSleep, Idle, Fly, WaterStart, Water, WaterEnd };
    enum class RobotInteractionType { None, WateringPlants, WateringAnimal, WaitingForAnimal };

    /// Where it sleeps, and how it looks there and elsewhere.
    struct Chair {
        Ref<SceneObject> idleParent;
        int idleSortingOrder = 0;
        int activeSortingOrder = 0;
        float activeScaleMultiplier = 1;
    };
    /// By its chair, before anything else.
    void SetReferences(Chair newChair) { chair = std::move(newChair); }
    /// Asleep at home, with its plants.
    void Init(bool isLocked);

    RobotState CurrentState() const { return currentState; }
    RobotInteractionType InteractionType() const { return interactionType; }

    // --- for the animal on the chair -------------------------------------------------------------
    bool CanReserveForAnimal() const;
    /// Flies there and waits. Nobody can tap it meanwhile.
    void ReserveForAnimal(vec3 animalWaterPos);
    bool IsReadyToWaterAnimal() const;
    /// Calls back after so many seconds of water, and when it has finished. Then it waits to be sent home.
    void WaterAnimal(float animalReactDelay, Shared::Direction animalWaterDirection, Action onWaterAnimal,
                     Action onWateringCompleted);
    /// Home, from whatever it does.
    void CancelInteractionWithAnimal();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void OnClicked(bool isClicked);
    void GoToWaterPlants();
    void ReturnToIdleSleep();
    void Begin(RobotInteractionType type, Routine newErrand);
    void DropErrand();

    // --- errands ---------------------------------------------------------------------------------
    Routine WaterPlants();
    Routine WaitForAnimal(vec3 animalWaterPos);
    Routine WaterGuest(float delay, Shared::Direction facing, Action onWater, Action onCompleted);
    Routine GoHome();

    // --- steps -----------------------------------------------------------------------------------
    Routine FlyTo(vec3 target);
    Routine Water(Shared::Direction facing, float delay, Action onWater);
    /// Nothing to do where none runs.
    Routine TurnOffWater();
    /// Gives the animation of the state.
    engine::TrackEntryRef SetState(RobotState state, Shared::Direction facing);
    void LeaveChair();
    void SitDown();
    bool IsAt(vec3 place) const;

    Ref<engine::SortingGroup> sortingGroup;
    Ref<ClickableBackgroundItemBase> clickableItem;
    Ref<WateringRobotAnimationsController> animController;
    /// Units a second.
    float flySpeed = 2;
    std::vector<Ref<DollhousePlant>> plants;
    // Seconds.
    float plantWaterDelay = 0.8f;
    vec2 plantBloomTimeMinMax{8, 14};
    Ref<engine::ParticleSystem> waterParticlesLeft;
    Ref<engine::ParticleSystem> waterParticlesRight;

    Chair chair;
    vec3 initPos{0};
    vec3 initLocalPos{0};
    vec3 initLocalScale{1};

    RobotState currentState = RobotState::IdleSleep;
    RobotInteractionType interactionType = RobotInteractionType::None;
    /// While it waters.
    Shared::Direction direction = Shared::Direction::Left;
    RoutineHandle errand;
    engine::TrackEntryRef playing;
    std::deque<Ref<DollhousePlant>> plantsWateringQueue;
    /// Who is watered has not noticed yet.
    engine::TweenSlot waterDelay;
    engine::TweenSlot sittingDown;
};

}
