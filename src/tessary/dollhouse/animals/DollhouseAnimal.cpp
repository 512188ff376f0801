#include "tessary/dollhouse/animals/DollhouseAnimal.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/physics/Collider2D.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/animals/SkeletonPool.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/dollhouse/animals/OtherAnimals.h"
#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"
#include "tessary/dollhouse/animals/VisitedItem.h"
#include "tessary/dollhouse/animals/Water.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/rules/HouseModel.h"
#include "tessary/dollhouse/rules/RoomModel.h"
#include "tessary/shared/animation/AnimationsManager.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Dollhouse {

using enum AnimalState;
using Shared::AnimalAnim;

namespace {

const engine::Registered<DollhouseAnimal> registered{"DollhouseAnimal"};

constexpr std::string_view ITEM_TAG = "HubItem";
constexpr std::string_view ROOM_TAG = "Room";
constexpr std::string_view ANIMAL_TAG = "Animal";

bool IsInTheAir(AnimalState state) {
    return state == Jump || state == Drag || state == Fall || state == Thrown;
}

/// Who walks away from something high or small, or has lost it on the way, is not on the floor yet, or still
/// small.
void ReturnToFloor(DollhouseAnimal& animal, float frameTime) {
    constexpr float SPEED = 3;
    if (animal.CurrentState() > WalkOnGround && animal.CurrentState() != Happy) return;
    animal.ScaleMultiplier = engine::MoveTowards(animal.ScaleMultiplier, 1, SPEED * frameTime);
    if (!animal.TargetFloor) return;
    const vec3 at = animal.Position();
    const float y = engine::MoveTowards(at.y, animal.TargetFloor->bottomPos, SPEED * frameTime);
    if (y != at.y) animal.Object().SetPosition({at.x, y, at.z});
}

}

void AnimalVoice::Fields(engine::FieldVisitor& field) {
    field("species", species);
    field("liftedSfx", liftedSfx);
    field("landedSfx", landedSfx);
}

void DollhouseAnimal::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    AnimalModel::Fields(field);
    field("sortingGroup", sortingGroup);
    field("capsuleCollider", capsuleCollider);
    field("sfxVolume", sfxVolume);
    field("voices", voices);
    field("thrownSfx", thrownSfx);
    field("walkSpeed", walkSpeed);
    field("fallSpeed", fallSpeed);
    field("weight", weight);
    field("dragSpeed", dragSpeed);
    field("zAxisDragSpeed", zAxisDragSpeed);
}

// --- how it comes and goes ---------------------------------------------------------------------------

void DollhouseAnimal::OnWake() {
    otherAnimals = Object().FindInAncestors<OtherAnimals>();
    home = Object().Parent();
    dollhouseController = Object().FindInAncestors<Dollhouse::House>();
}

void DollhouseAnimal::SetUpAnimal(Asset<Collection::AnimalData> newData, States newStates, RoomModel* room,
                                  std::optional<vec3> customPos) {
    data = std::move(newData);
    animalKey = data->FullKey();
    Object().name = "Animal_" + animalKey;
    TakeBody();
    animController =
        Shared::AnimationsManager::Instance->GetAnimalAnimationsController(data->Species, *skeletonAnimation);
    animController->SetVolume(sfxVolume);
    const auto ownVoice = std::ranges::find(voices, data->Species, &AnimalVoice::species);
    if (ownVoice != voices.end()) voice = *ownVoice;
    StartCooldowns();
    SetStates(std::move(newStates));
    stateMachine.StateChanged.Add(this, [this](IState*, IState*) { OnStateChanged(); });

    if (room) {
        TargetRoom = room;
        TargetFloor = House().FloorOf(*room);
        Object().SetPosition(TargetFloor->GetRandomPositionInRoom(*room, House().AnimalHouseZPos()));
    } else {
        const vec3 inThePicture = House().CameraController().GetCamera().Object().Position();
        Object().SetPosition(customPos ? House().GetFixedPositionOnTheGround(*customPos)
                                       : House().GetClampedPosition(inThePicture));
    }
    if (room || customPos) {
        TrySetRandomState({Idle, Walk});
    } else {
        SetState(Thrown);
    }
    UpdateSize();
}

void DollhouseAnimal::TakeBody() {
    const auto species = Collection::AnimalManager::Instance->GetSpeciesSkeletonData(data->Species);
    skeletonAnimation = Collection::SkeletonPool::Instance->GetSkeleton(animalKey);
    skeletonAnimation->rig = species->SkeletonDataAsset();
    skeletonAnimation->initialSkin = Collection::AnimalManager::GetAnimalSkinName(*data);
    skeletonAnimation->Initialize(true);
    SceneObject& body = skeletonAnimation->Object();
    body.SetParent(&Object(), engine::Keep::LocalValues);
    body.SetLocalPosition(vec3(0));

    initialSkin = skeletonAnimation->Bones().CurrentSkin();
    leftPawBone = species->LeftPawBone();
    headTopBone = species->HeadTopBone();
    initScaleMultiplier = species->DollhouseScaleMultiplier();

    const engine::Rectangle bounds = skeletonAnimation->PoseBounds();
    capsuleCollider->SetOffset(bounds.Centre());
    capsuleCollider->SetSize(bounds.size);
}

void DollhouseAnimal::PrepareForSpawning() {
    SetState(Idle);
    PickUp();
    Object().SetActive(false);
}

void DollhouseAnimal::SpawnInRoom(RoomModel* room) {
    TargetRoom = room;
    TargetFloor = room ? House().FloorOf(*room) : nullptr;
    Object().SetActive(true);
    SetState(Spawn);
}

void DollhouseAnimal::PlaceInRoom(RoomModel& room) {
    SetState(Idle);
    PickUp();
    TargetRoom = room;
    TargetFloor = House().FloorOf(room);
    Object().SetPosition(TargetFloor->GetRandomPositionInRoom(room, House().AnimalHouseZPos()));
    TrySetRandomState({Idle, Walk});
}

bool DollhouseAnimal::TryMakeNotBusy() {
    if (CurrentState() != InteractWithItem) return true;
    if (TargetItem() && !TargetItem()->CanCancelInteraction()) return false;
    SetState(Idle);
    return true;
}

void DollhouseAnimal::Leave() {
    SetState(Idle);
    GiveUpItem();
    animController->ResetAllTracks();
    Collection::SkeletonPool::Instance->ReturnSkeleton(*skeletonAnimation, data->Species);
    Object().DestroyNow();
}

bool DollhouseAnimal::IsVisible() const {
    return Object().IsActive() && House().CameraController().IsVisible(Body());
}

// --- who it is ---------------------------------------------------------------------------------------

engine::Bounds DollhouseAnimal::Body() const {
    return capsuleCollider->WorldBounds();
}

bool DollhouseAnimal::IsInPool() const {
    return House().Water().IsInPool(*this);
}

VisitedItem* DollhouseAnimal::TargetItem() const {
    return static_cast<VisitedItem*>(AnimalModel::TargetItem());
}

// --- a frame -----------------------------------------------------------------------------------------

void DollhouseAnimal::OnUpdate() {
    const float frameTime = engine::Time::Delta();
    const vec3 before = Position();
    UpdateState(frameTime);
    ReturnToFloor(*this, frameTime);
    UpdateSize();

    vec2 velocity(0);
    if (CurrentState() == Drag || CurrentState() == Thrown) velocity = vec2(Velocity);
    if (CurrentState() == Fall && frameTime > 0) velocity = vec2(Position() - before) / frameTime;
    bodySwing.Update(skeletonAnimation->Object(), velocity, frameTime);
}

void DollhouseAnimal::UpdateSize() {
    vec3 size(ScaleMultiplier * initScaleMultiplier * House().GetScaleMultiplier(Position().z));
    const VisitedItem* const used = CurrentState() == InteractWithItem ? TargetItem() : nullptr;
    if (used && used->ControlsAnimalScale()) size /= used->GetTransform().LocalScale();
    Object().SetLocalScale(size);
}

void DollhouseAnimal::OnStateChanged() {
    if (OldState() == InteractWithItem) RestartCooldowns();
    if (IsInTheAir(OldState()) && !IsInTheAir(CurrentState())) bodySwing.Land();
    if (CurrentState() == Drag) Say(voice.liftedSfx);
    if (CurrentState() == Thrown) Say(thrownSfx);
    if (OldState() == Fall || OldState() == Thrown) Say(voice.landedSfx);
}

void DollhouseAnimal::Say(const Asset<engine::AudioClip>& sfx) {
    Shared::AudioController::PlaySoundAt(sfx, Object(), sfxVolume);
}

// --- what it meets -----------------------------------------------------------------------------------

void DollhouseAnimal::OnContactBegan(const engine::Contact& contact) {
    const SceneObject& met = contact.other->Object();
    if (met.tag == ROOM_TAG) MeetRoom(met.Get<RoomModel>());
    TryMeetItem(met, true);
    if (met.tag != ANIMAL_TAG || !contact.isSolid || !IsWayBlockedBy(met.Get<DollhouseAnimal>())) return;
    if (TrySetTargetPositionOnTheFloor()) {
        UpdateWalkAnimation(*TargetPos);
    } else {
        SetState(Idle);
    }
}

void DollhouseAnimal::OnContactStayed(const engine::Contact& contact) {
    TryMeetItem(contact.other->Object(), false);
}

void DollhouseAnimal::TryMeetItem(const SceneObject& object, bool hasBegun) {
    if (object.tag != ITEM_TAG) return;
    if (auto* met = object.Find<ItemModel>()) MeetItem(*met, hasBegun);
}

void DollhouseAnimal::OnEnable() {
    Listen(Debugging::TessaryDebugTab::OnAllRoomsUnlocked, &DollhouseAnimal::OnAllRoomsUnlocked);
}

void DollhouseAnimal::OnAllRoomsUnlocked(bool isUnlocked) {
    if (isUnlocked || !TargetFloor) return;
    if (House().TryGetTargetFloor(Body()).floor != TargetFloor) {
        SetState(Thrown);
    } else if (CurrentState() == Walk && TrySetTargetPositionOnTheFloor()) {
        UpdateWalkAnimation(*TargetPos);
    }
}

// --- for states and items ----------------------------------------------------------------------------

bool DollhouseAnimal::MoveTowards(vec3 target, float distance) {
    Object().SetPosition(engine::MoveTowards(Position(), target, distance));
    return IsPositionReached(target);
}

void DollhouseAnimal::ClampAnimalInBounds() {
    const vec3 halfSize = Body().Size() / 2.0f;
    const vec3 offset = Body().Centre() - Position();
    const vec3 inView =
        House().CameraController().GetClampedPosInBounds(Position(), vec2(halfSize), vec2(offset));
    Object().SetPosition(House().GetClampedPosition(inView));
}

void DollhouseAnimal::PlayWalkAnimation(vec3 targetPosition) {
    isWalkingRight = targetPosition.x > Position().x;
    animController->PlayAnimation(isWalkingRight ? AnimalAnim::Right : AnimalAnim::Left, false);
    animController->PlayAnimation(isWalkingRight ? AnimalAnim::WalkRight : AnimalAnim::WalkLeft, true);
}

void DollhouseAnimal::UpdateWalkAnimation(vec3 targetPosition) {
    if (isWalkingRight != (targetPosition.x > Position().x)) PlayWalkAnimation(targetPosition);
}

void DollhouseAnimal::SetParent(SceneObject& parent) {
    Object().SetParent(&parent);
    const vec3 angles = Object().LocalAngles();
    Object().SetLocalAngles({angles.x, angles.y, 0});
}

void DollhouseAnimal::ResetParent() {
    Object().SetParent(home.Get());
    Object().SetRotation({1, 0, 0, 0});
}

int DollhouseAnimal::GetSortingOrder() const {
    return sortingGroup->order;
}
void DollhouseAnimal::SetSortingOrder(int order) {
    sortingGroup->order = order;
}
void DollhouseAnimal::EnableSortingGroup(bool enable) {
    sortingGroup->SetEnabled(enable);
}

void DollhouseAnimal::TryDestroyEffect() {
    for (auto* effect : Object().FindAllInChildren<TemporaryAnimalEffect>())
        if (effect->IsTimed()) effect->StopEffect();
}

}
