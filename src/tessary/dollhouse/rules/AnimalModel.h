#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "tessary/dollhouse/rules/AnimalState.h"
#include "tessary/dollhouse/rules/StateMachine.h"

namespace Tessary::Dollhouse {

class HouseModel;
class ItemModel;
class RoomModel;
struct DollhouseFloor;
struct RoomPlace;

/// An animal as the rules of the house see it, without its picture: what it does, where it is and what it is
/// after.
///
/// It goes for one item at a time. `TargetItem` answers only as long as the item is for this animal: when
/// another one is dropped onto it, the first has lost it without a word.
class AnimalModel {
public:
    virtual ~AnimalModel() = default;

    virtual const HouseModel& House() const = 0;
    virtual vec3 Position() const = 0;
    /// In the world.
    virtual engine::Bounds Body() const = 0;
    virtual bool IsInPool() const = 0;

    /// Its full key, "Pompkins/Bo".
    const std::string& AnimalKey() const { return animalKey; }

    // --- what it does ----------------------------------------------------------------------------
    /// While a state is being entered, that one already.
    AnimalState CurrentState() const { return StateOf(stateMachine.CurrentState()); }
    AnimalState OldState() const { return StateOf(stateMachine.OldState()); }
    bool CanEnterState(AnimalState state) const;
    /// Whether it may or not.
    void SetState(AnimalState state);
    /// Finds it somewhere to go if need be.
    bool TrySetState(AnimalState state);
    /// Tries them in random order. False, and a line in the log, when it can enter none.
    bool TrySetRandomState(std::vector<AnimalState> candidates);

    // --- where it is and where it goes -----------------------------------------------------------
    /// On which it stands; nothing on the ground, in the air and in the child's hand.
    const DollhouseFloor* TargetFloor = nullptr;
    /// In which it is counted.
    Ref<RoomModel> TargetRoom;
    /// To which it walks.
    std::optional<vec3> TargetPos;
    /// To which it jumps or falls. Set while it stands, it makes the animal jump.
    std::optional<vec3> TargetJumpPos;
    /// In the child's hand and in the air, units a second.
    vec3 Velocity{0};

    /// Finds a place to walk to, for the two states that need one.
    bool TrySetRandomStateSettings(AnimalState state);
    bool TrySetTargetPositionOnTheFloor();
    bool IsPositionReached(vec3 point, float distance = REACH) const;
    /// After an item or the pool: chooses the next state and where it leads. `jumpOutPos` is for those who
    /// come down outside.
    AnimalState SetNextState(bool jumpOut, std::optional<vec3> jumpOutPos = {});

    // --- items -----------------------------------------------------------------------------------
    /// The one that it hovers over, goes to or uses.
    ItemModel* TargetItem() const;
    bool CanInteract() const;
    /// Reserves it, whoever else is on the way to it.
    void TakeItem(ItemModel& newItem);
    /// Safe at any time.
    void GiveUpItem();

    // --- what it meets ---------------------------------------------------------------------------
    /// It may reserve the item, and then jumps to it. Walkers notice an item when they come to it, idlers
    /// what they stand at.
    bool MeetItem(ItemModel& met, bool hasBegun);
    /// A walker that comes into an open room counts there.
    void MeetRoom(RoomModel& room);
    /// An idler stands where this walker wants to go.
    bool IsWayBlockedBy(const AnimalModel& other) const;

    // --- the child's hand ------------------------------------------------------------------------
    /// Whatever it was after is given up.
    void PickUp();
    /// With nothing, it no longer hovers over any.
    void HoverOver(ItemModel* found);
    /// Lets go: onto the item below it, the floor of the room behind it or the ground, or it flies. Without
    /// `tryPlace` only the item counts.
    void CancelDrag(bool tryPlace);

protected:
    /// When a place counts as reached.
    static constexpr float REACH = 0.01f;

    /// One for each value of `AnimalState`, in its order.
    using States = std::array<std::unique_ptr<IState>, AnimalStateCount>;
    /// Once, before any is set.
    void SetStates(States newStates);
    /// In every frame.
    void UpdateState(float frameTime);

    /// Until it takes another item, or a door, by itself. A new animal soon does.
    void StartCooldowns();
    void RestartCooldowns();

    void Fields(engine::FieldVisitor& field);

    std::string animalKey;
    StateMachine stateMachine;
    float maxThrowVelocity = 12;

private:
    AnimalState StateOf(const IState* state) const;
    IState& At(AnimalState state) const { return *states[static_cast<std::size_t>(state)]; }
    void AddTransitions();

    /// On a floor or on the ground.
    bool IsStanding() const;
    /// From where it is down to the floor or the ground.
    void SetFallTarget();
    /// Counts it there and gives the place to stand at.
    vec3 Enter(const RoomPlace& place, float x);

    States states;
    Ref<ItemModel> item;

    // Seconds.
    vec2 itemCooldownTimeMinMax{4, 10};
    vec2 doorCooldownTimeMinMax{10, 30};
    float itemCooldownTimer = 0;
    float doorCooldownTimer = 0;
    /// Slower ones are put down.
    float minThrowVelocity = 2;
};

}
