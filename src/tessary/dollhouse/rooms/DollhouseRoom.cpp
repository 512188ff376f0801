#include "tessary/dollhouse/rooms/DollhouseRoom.h"

#include "engine/physics/Collider2D.h"
#include "tessary/dollhouse/DollhouseController.h"
#include "tessary/dollhouse/rooms/DollhouseRoomData.h"
#include "tessary/dollhouse/rooms/lock/DollhouseRoomLock.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseRoom> registered{"DollhouseRoom"};
const engine::RegisteredData<DollhouseRoomData> registeredData{"DollhouseRoomData"};
}

void DollhouseRoomData::Fields(engine::FieldVisitor& field) {
    field("roomType", roomType);
    field("targetAnimalCount", targetAnimalCount);
}

void DollhouseRoom::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("outline", outline);
    field("animalOffset", animalOffset);
    field("roomData", roomData);
    field("roomLock", roomLock);
}

void DollhouseRoom::OnWake() {
    dollhouseController = Object().FindInAncestors<DollhouseController>();
    items = DollhouseItems(Object());
}

void DollhouseRoom::Init() {
    roomLock->Init(RoomType());
    items.Init(!IsUnlocked());
}

bool DollhouseRoom::ShouldUpdateProgress() const {
    return roomLock->ShouldUpdateProgress();
}

void DollhouseRoom::UpdateProgress(Action onAnimationEnded) {
    roomLock->UpdateProgress({this, [this, onAnimationEnded] {
                                  if (IsUnlocked()) items.Init(false);
                                  onAnimationEnded();
                              }});
}

// --- where it is -------------------------------------------------------------------------------------------

vec3 DollhouseRoom::GetCenterPosition() const {
    return vec3(vec2(outline->WorldBounds().Centre()), Object().Position().z);
}

vec2 DollhouseRoom::GetBounds() const {
    const engine::Bounds bounds = outline->WorldBounds();
    return {bounds.min.x + animalOffset, bounds.max.x - animalOffset};
}

bool DollhouseRoom::IsWithinCollider(const engine::Bounds& bounds) const {
    return outline->Contains(bounds.Centre());
}

// --- what it is --------------------------------------------------------------------------------------------

DollhouseRoomType DollhouseRoom::RoomType() const {
    return roomData ? roomData->roomType : DollhouseRoomType::ColorRoom;
}

int DollhouseRoom::TargetAnimalCount() const {
    return roomData ? roomData->targetAnimalCount : 0;
}

bool DollhouseRoom::IsUnlocked() const {
    return !roomLock->IsLocked();
}

bool DollhouseRoom::CanClick() const {
    return dollhouseController->IsTouchEnabled() && !IsUnlocked();
}

}
