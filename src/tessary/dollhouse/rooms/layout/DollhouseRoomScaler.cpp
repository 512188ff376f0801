#include "tessary/dollhouse/rooms/layout/DollhouseRoomScaler.h"

#include <cmath>

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/dollhouse/rooms/layout/DollhouseRoomOutline.h"
#include "tessary/shared/ui/scenery/CustomMeshFilter.h"

using Tessary::Shared::UI::CustomMeshFilter;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseRoomScaler> registered{"DollhouseRoomScaler"};

float GetWidth(const CustomMeshFilter& mesh) {
    return std::abs(mesh.verts[MESH_TOP_RIGHT_INDEX].x - mesh.verts[MESH_TOP_LEFT_INDEX].x);
}
float GetHeight(const CustomMeshFilter& mesh) {
    return std::abs(mesh.verts[MESH_TOP_RIGHT_INDEX].y - mesh.verts[MESH_BOTTOM_RIGHT_INDEX].y);
}

}

void DollhouseRoomScaler::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("roomLeftWallLocalPosX", roomLeftWallLocalPosX);
    field("roomLeftFloorLengthDifferenceX", roomLeftFloorLengthDifferenceX);
    field("extendSideWall", extendSideWall);
    field("wallMesh", wallMesh);
    field("floorMesh", floorMesh);
    field("sideWallMesh", sideWallMesh);
    field("dividerWallMesh", dividerWallMesh);
    field("outline", outline);
    field("cornerShadow", cornerShadow);
    field("shadow", shadow);
    field("roomLock", roomLock);
}

void DollhouseRoomScaler::UpdateRoomScale() {
    for (const MeshCorner corner : {MESH_TOP_LEFT_INDEX, MESH_BOTTOM_LEFT_INDEX})
        wallMesh->verts[corner].x = roomLeftWallLocalPosX;
    floorMesh->verts[MESH_TOP_LEFT_INDEX].x = roomLeftWallLocalPosX;
    floorMesh->verts[MESH_BOTTOM_LEFT_INDEX].x = roomLeftWallLocalPosX + roomLeftFloorLengthDifferenceX;
    wallMesh->UpdateMesh();
    floorMesh->UpdateMesh();
    outline->UpdateOutline();

    const vec3 corner = outline->GetTopLeftCorner();
    if (cornerShadow) cornerShadow->SetLocalPosition(corner);
    if (shadow) {
        shadow->Object().SetLocalPosition(corner);
        shadow->size = {GetWidth(*wallMesh) + GetWidth(*sideWallMesh) - GetWidth(*dividerWallMesh),
                        shadow->DrawnSize().y};
    }
    if (roomLock) {
        roomLock->Object().SetLocalPosition(outline->GetOutlineCenterPos(false));
        roomLock->size = {outline->Size().x, roomLock->DrawnSize().y};
    }
}

void DollhouseRoomScaler::UpdateRoomDivider() {
    const std::vector<vec3>& divider = dividerWallMesh->verts;
    const vec3 floorEnd = floorMesh->verts[MESH_BOTTOM_RIGHT_INDEX];
    std::vector<vec3>& side = sideWallMesh->verts;
    dividerWallMesh->Object().SetActive(!extendSideWall);

    float height = side[MESH_BOTTOM_LEFT_INDEX].y;
    if (extendSideWall) {
        const float x = floorEnd.x - GetWidth(*dividerWallMesh);
        side[MESH_BOTTOM_RIGHT_INDEX].x = x;
        side[MESH_BOTTOM_RIGHT_INDEX].y = floorEnd.y;
        side[MESH_TOP_RIGHT_INDEX].x = x;
        side[MESH_TOP_RIGHT_INDEX].y = divider[MESH_TOP_RIGHT_INDEX].y;
        height += std::abs(divider[MESH_TOP_RIGHT_INDEX].y - floorEnd.y);
    } else {
        side[MESH_BOTTOM_RIGHT_INDEX] = divider[MESH_BOTTOM_LEFT_INDEX];
        side[MESH_TOP_RIGHT_INDEX] = divider[MESH_TOP_LEFT_INDEX];
        height += GetHeight(*dividerWallMesh);
    }
    side[MESH_TOP_LEFT_INDEX].y = height;
    for (const MeshCorner corner : {MESH_TOP_LEFT_INDEX, MESH_TOP_RIGHT_INDEX})
        wallMesh->verts[corner].y = height;
    sideWallMesh->UpdateMesh();
    wallMesh->UpdateMesh();
    outline->UpdateOutline();
}

}
