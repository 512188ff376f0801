#pragma once
#include "quillory/base/touch/IDraggable.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/dollhouse/animals/BodySwing.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/rules/AnimalModel.h"
#include "tessary/shared/animation/characters/AnimalAnimationsController.h"

namespace engine {
class AudioClip;
class CapsuleCollider2D;
class SkeletonRenderer;
class Skin;
class SortingGroup;
}

namespace Tessary::Dollhouse {

class OtherAnimals;
class VisitedItem;

/// What an animal says to the child's hand.
struct AnimalVoice {
    AnimalSpeciesType species = AnimalSpeciesType::Pompkins;
    Asset<engine::AudioClip> liftedSfx;
    Asset<engine::AudioClip> landedSfx;

    void Fields(engine::FieldVisitor& field);
};

/// An animal that lives in the house. What it may do and where it goes is in `AnimalModel`; here it gets its
/// body, moves, and hangs from the child's finger.
///
/// Its object has a solid collider with the tag "Animal".
class DollhouseAnimal : public Component, public AnimalModel, public Quillory::IDraggable {
public:
    // --- how it comes and goes -------------------------------------------------------------------
    using AnimalModel::States;
    /// Once, after it was made below the object of all animals: in a room, at a place on the ground, or,
    /// without either, falling into the picture.
    void SetUpAnimal(Asset<Collection::AnimalData> newData, States newStates, RoomModel* room,
                     std::optional<vec3> customPos);
    /// Leaves its room and hides until `SpawnInRoom`.
    void PrepareForSpawning();
    /// Appears where it is, with a room or without.
    void SpawnInRoom(RoomModel* room);
    void PlaceInRoom(RoomModel& room);
    /// Stops using its item. False when that cannot be interrupted.
    bool TryMakeNotBusy();
    /// For good. Its body is kept for another one.
    void Leave();
    bool IsVisible() const;

    // --- who it is -------------------------------------------------------------------------------
    const Collection::AnimalData& Data() const { return *data; }
    Shared::AnimalAnimationsController& AnimController() const { return *animController; }
    engine::SkeletonRenderer& SkeletonAnimation() const { return *skeletonAnimation; }
    const std::string& LeftPawBone() const { return leftPawBone; }
    const std::string& HeadTopBone() const { return headTopBone; }
    engine::CapsuleCollider2D& Collider() const { return *capsuleCollider; }

    const OtherAnimals& Others() const { return *otherAnimals; }
    const Dollhouse::House& House() const override { return *dollhouseController; }
    vec3 Position() const override { return Object().Position(); }
    engine::Bounds Body() const override;
    bool IsInPool() const override;
    /// The same as the model's, as what it is.
    VisitedItem* TargetItem() const;

    // --- for states and items --------------------------------------------------------------------
    /// Units a second.
    float WalkSpeed() const { return walkSpeed; }
    /// How fast it falls when it is put down.
    float FallSpeed() const { return fallSpeed; }
    /// How much it feels of gravity when it is thrown.
    float Weight() const { return weight; }
    float MaxThrowVelocity() const { return maxThrowVelocity; }
    /// Beside its own size and that of its depth; 0 hides it.
    float ScaleMultiplier = 1;
    /// Follows by itself in every frame.
    void UpdateSize();
    /// True when it has arrived.
    bool MoveTowards(vec3 target, float distance);
    /// Not out of the camera's world.
    void ClampAnimalInBounds();
    /// To the side on which the target lies; again only when that changes.
    void PlayWalkAnimation(vec3 targetPosition);
    void UpdateWalkAnimation(vec3 targetPosition);
    /// An arc, for items that throw it. It ends with the routine that waits for it.
    Routine JumpTo(vec3 target, float duration, float height, engine::Callback<float> onProgress = {});

    /// It stays where it is and stands upright.
    void SetParent(SceneObject& parent);
    /// Back among the other animals.
    void ResetParent();
    int GetSortingOrder() const;
    void SetSortingOrder(int order);
    /// Off, its parts mix with those of what it stands in.
    void EnableSortingGroup(bool enable);

    // --- what it wears ---------------------------------------------------------------------------
    void AddSkin(const std::string& skinName);
    /// Shows a picture in the place of these parts of the skin.
    void SetAttachments(const std::string& skinName, const std::vector<std::string>& attachmentNames,
                        const Asset<engine::Sprite>& sprite);
    void ResetSkin();
    /// Nothing when it carries none of this kind.
    template <class Effect>
    Effect* FindEffect() const {
        return Object().FindInChildren<Effect>();
    }
    template <class Effect>
    static bool Wears(const AnimalModel* animal) {
        const auto* body = dynamic_cast<const DollhouseAnimal*>(animal);
        return body && body->FindEffect<Effect>();
    }
    /// A copy for so many seconds, in the place of one of its kind.
    template <class Effect>
    Effect& PutOnHead(const Effect& prefab, float seconds) {
        if (auto* worn = FindEffect<Effect>()) worn->StopEffect();
        Effect& effect = engine::Instantiate(prefab, &Object());
        effect.FollowAnimal(Object(), *skeletonAnimation, headTopBone);
        effect.SetDestroyTimer(seconds);
        return effect;
    }
    /// All that items have left on it disappears.
    void TryDestroyEffect();

    // --- the child's finger ----------------------------------------------------------------------
    bool CanDrag() const override;
    void OnDragStart(vec3 touchPos) override;
    void OnDragContinue(vec3 touchPos, engine::TouchPhase phase) override;
    void OnDragEnd(vec3) override { LetGo(true); }
    void OnDragCanceled(vec3) override { LetGo(false); }
    /// Nobody has told it to come down, but the finger has gone.
    bool IsForgottenByFinger() const;
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnContactBegan(const engine::Contact& contact) override;
    void OnContactStayed(const engine::Contact& contact) override;

private:
    void TakeBody();
    void TryMeetItem(const SceneObject& object, bool hasBegun);
    void OnStateChanged();
    void Say(const Asset<engine::AudioClip>& sfx);
    void OnAllRoomsUnlocked(bool isUnlocked);
    void LetGo(bool tryPlace);
    std::shared_ptr<engine::Skin> InitialSkinWith(const std::string& skinName) const;

    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::CapsuleCollider2D> capsuleCollider;
    float sfxVolume = 1;
    /// One for each species.
    std::vector<AnimalVoice> voices;
    Asset<engine::AudioClip> thrownSfx;
    float walkSpeed = 2;
    float fallSpeed = 2;
    float weight = 1;
    /// How closely its speed follows that of the finger.
    float dragSpeed = 20;
    /// Units a second by which it comes closer while it hangs from the finger.
    float zAxisDragSpeed = 4;

    Ref<OtherAnimals> otherAnimals;
    /// Below which it lives when it uses nothing.
    Ref<SceneObject> home;
    Ref<Dollhouse::House> dollhouseController;
    Asset<Collection::AnimalData> data;
    Ref<engine::SkeletonRenderer> skeletonAnimation;
    std::unique_ptr<Shared::AnimalAnimationsController> animController;
    std::shared_ptr<const engine::Skin> initialSkin;
    std::string leftPawBone;
    std::string headTopBone;
    float initScaleMultiplier = 1;
    AnimalVoice voice;
    BodySwing bodySwing;
    bool isWalkingRight = false;

    // In the child's hand.
    vec3 touchOffset{0};
    vec2 previousTouch{0};
    /// Comes after the animal; the further behind, the faster it moves.
    vec2 trail{0};
    double lastTouched = 0;
};

}
