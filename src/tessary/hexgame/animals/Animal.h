#pragma once
#include <memory>

#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/board/tiles/StandingAnimal.h"
#include "tessary/hexgame/light/TutorialObject.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"
#include "tessary/Tessary.h"

namespace engine {
class SkeletonRenderer;
class SortingGroup;
}
namespace Tessary {
class AnimalVfxPool;
class VfxSet;
}
namespace Tessary::Shared {
class AnimalAnimationsController;
class Wobble;
}
namespace Tessary::HexGame::Tiles {
class EmptyTileBase;
class TileBase;
class TilesController;
}

namespace Tessary::HexGame {

class RestingPlace;

/// The animal of a kap. It appears on the board, hits the tiles of its colours, jumps to a resting place
/// beside the board and goes on living there. While it is switched off it is nobody and waits to be used
/// again.
class Animal : public Component,
               public TutorialObject,
               public Tiles::StandingAnimal,
               public Quillory::IClickable {
public:
    enum class AnimalState { Idle, Power, IdleAfterPower, Jumping, Happy };
    /// What it thinks of the level.
    enum class AnimalIdleState { Default, Win, Lose };

    /// Its power takes its effect from the pool.
    void SetUpAnimal(AnimalVfxPool& newVfxPool, Asset<Collection::AnimalData> newAnimalData);

    /// Nothing while it waits in the pool.
    const Collection::AnimalData* AnimalData() const override { return animalData.Get(); }
    AnimalSpeciesType Species() const { return animalData->Species; }
    engine::SkeletonRenderer& SkeletonAnimation() const { return *skeletonAnimation; }
    AnimalState State() const { return currentState; }
    bool IsJumping() const { return currentState == AnimalState::Jumping; }
    bool IsDamaging() const { return currentState == AnimalState::Power; }

    /// The power: each target is hit when the effect reaches it. `callback` comes once all were reached.
    void AppearAndDamageTargetTiles(const Tiles::EmptyTileBase& animalTile,
                                    std::vector<Ref<Tiles::TileBase>> targetTiles,
                                    Tiles::TilesController& tilesController, Action callback);
    /// To a place that it already occupies. Without one it leaves at once; it is called back all the same.
    void JumpTo(RestingPlace* targetAnimalPos, Action callback, float jumpHeight, float jumpDuration);
    void ClearPosition() { targetPosition = nullptr; }
    void ReturnToPool();

    void GoToIdleAfterPowerState();
    void GoToIdleState();
    void PlayIdleAnimation();
    /// Its feet are glued to the cell.
    void PlayStuckAnimation();
    /// The level is over.
    void UpdateIdleAnimationState(bool won);

    /// Where it rests or is stuck, a finger makes it laugh.
    bool CanClick() const override;
    void OnClickStart(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    void SetSortingOrder(int order);
    int GetSortingOrder() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    /// At its place beside the board; who celebrates is in front of the confetti.
    int RestingOrder() const;
    void EndMove(int move, Action callback);
    void Fly(float jumpHeight, float jumpDuration, Action callback);
    void Land(Action callback);

    Ref<engine::SkeletonRenderer> skeletonAnimation;
    Ref<engine::SortingGroup> sortingGroup;
    Ref<Shared::Wobble> wobble;
    /// What each species says to a finger, in turn.
    std::vector<Shared::SpeciesSfx> greetings;

    Ref<AnimalVfxPool> vfxPool;
    Asset<Collection::AnimalData> animalData;
    std::unique_ptr<Shared::AnimalAnimationsController> animController;
    Shared::AnimalAnim powerAnim = Shared::AnimalAnim::Power_01;
    AnimalState currentState = AnimalState::Idle;
    AnimalIdleState idleState = AnimalIdleState::Default;
    Ref<VfxSet> vfx;
    /// Belongs to the background, which takes it back before it goes.
    RestingPlace* targetPosition = nullptr;
    engine::TweenSlot orderTweenId;
    engine::TweenSlot jumpTweenId;
    /// It looks as before.
    engine::TweenSlot calming;
    /// Counts its appearances: the effect of a move may still end when the animal already lives another one.
    int appearance = 0;
    std::size_t nextGreeting = 0;
};

}
