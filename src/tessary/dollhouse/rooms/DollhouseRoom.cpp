#include "tessary/dollhouse/rooms/DollhouseRoom.h"

#include "engine/drawing/Mesh.h"
#include "engine/physics/Collider2D.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/rooms/DollhouseRoomData.h"
#include "tessary/dollhouse/rooms/layout/DollhouseRoomOutline.h"
#include "tessary/dollhouse/rooms/lock/DollhouseRoomLock.h"
#include "tessary/dollhouse/rooms/lock/RoomEnterButton.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseRoom> registered{"DollhouseRoom"};
const engine::RegisteredData<DollhouseRoomData> registeredData{"DollhouseRoomData"};
}

void DollhouseRoomData::Fields(engine::FieldVisitor& field) {
    field("roomType", roomType);
    field("targetAnimalCount", targetAnimalCount);
    field("wallpaperData", wallpaperData);
    field("wallTiling", wallTiling);
    field("sideWallTiling", sideWallTiling);
    field("roomDividerWallTiling", roomDividerWallTiling);
    field("floorData", floorData);
    field("floorTiling", floorTiling);
}

void DollhouseRoom::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("outline", outline);
    field("roomData", roomData);
    field("roomLock", roomLock);
    field("wallMesh", wallMesh);
    field("sideWallMesh", sideWallMesh);
    field("dividerWallMesh", dividerWallMesh);
    field("floorMesh", floorMesh);
}

void DollhouseRoom::OnWake() {
    dollhouseController = Object().FindInAncestors<House>();
    items = DollhouseItems(Object());
    if (roomData) SetRoomVisuals();
    Listen(roomLock->EnterButton().OnClick, [this] { OnLockedRoomClicked(); });
    Listen(dollhouseController->OnInputStateChanged,
           [this](bool isEnabled) { roomLock->EnterButton().EnableInteraction(isEnabled); });
}

void DollhouseRoom::SetRoomVisuals() {
    const auto paper = [](const Ref<engine::MeshRenderer>& surface, const Asset<WallpaperData>& wallpaper,
                          engine::vec4 tiling) {
        if (surface && wallpaper) wallpaper->SetWallpaper(*surface, tiling);
    };
    paper(wallMesh, roomData->wallpaperData, roomData->wallTiling);
    paper(sideWallMesh, roomData->wallpaperData, roomData->sideWallTiling);
    paper(dividerWallMesh, roomData->wallpaperData, roomData->roomDividerWallTiling);
    paper(floorMesh, roomData->floorData, engine::vec4(roomData->floorTiling, 0, 0));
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

void DollhouseRoom::EnableEnterButton(bool enable) {
    roomLock->EnterButton().SetInteractable(enable);
}

// --- where it is -------------------------------------------------------------------------------------------

vec3 DollhouseRoom::GetCenterPosition() const {
    return vec3(vec2(outline->GetOutlineCenterPos(true)), Object().Position().z);
}

vec2 DollhouseRoom::GetSize() const {
    return outline->Size();
}

vec2 DollhouseRoom::GetBounds() const {
    return outline->GetAnimalBounds();
}

bool DollhouseRoom::IsWithinCollider(const engine::Bounds& bounds) const {
    return outline->PolygonCollider().Contains(bounds.Centre());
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
