#include "tessary/dollhouse/rooms/layout/DollhouseRoomOutline.h"

#include <algorithm>

#include "engine/drawing/LineRenderer.h"
#include "engine/physics/Collider2D.h"
#include "tessary/shared/ui/scenery/CustomMeshFilter.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseRoomOutline> registered{"DollhouseRoomOutline"};
}

void DollhouseRoomOutline::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("polygonCollider", polygonCollider);
    field("wallMesh", wallMesh);
    field("floorMesh", floorMesh);
    field("sideWallMesh", sideWallMesh);
    field("dividerWallMesh", dividerWallMesh);
    field("leftSideOutline", leftSideOutline);
    field("rightSideOutline", rightSideOutline);
    field("leftSideOutlineWallMeshReference", leftSideOutlineWallMeshReference);
    field("animalOffset", animalOffset);
}

// --- the outline -------------------------------------------------------------------------------------------

std::vector<vec3> DollhouseRoomOutline::Points() const {
    const std::vector<vec3>& wall = wallMesh->verts;
    const std::vector<vec3>& floor = floorMesh->verts;
    const std::vector<vec3>& side = sideWallMesh->verts;
    // A divider that is switched off still tells how high the room is.
    const std::vector<vec3>& divider = dividerWallMesh ? dividerWallMesh->verts : side;
    const bool isDivided = dividerWallMesh && dividerWallMesh->Object().IsActive();
    vec3 top = divider[MESH_TOP_RIGHT_INDEX];
    if (!isDivided) top.x = side[MESH_TOP_RIGHT_INDEX].x;
    const vec3 floorLeft = floor[MESH_BOTTOM_LEFT_INDEX];
    const vec3 floorRight = floor[MESH_BOTTOM_RIGHT_INDEX];
    const float back = wall[MESH_TOP_LEFT_INDEX].z;

    std::vector<vec3> points{top};
    switch (leftSideOutline) {
        case RoomOutlineLeftSide::Default:
            points.emplace_back(wall[MESH_TOP_LEFT_INDEX].x, top.y, back);
            points.push_back(floor[MESH_TOP_LEFT_INDEX]);
            break;
        case RoomOutlineLeftSide::Straight:
            points.emplace_back(floorLeft.x, top.y, back);
            break;
        case RoomOutlineLeftSide::BasedOnLeftWall: {
            const Mesh& beside = *leftSideOutlineWallMeshReference;
            const vec3 corner =
                Object().ToLocal(beside.Object().ToWorld(beside.verts[MESH_BOTTOM_RIGHT_INDEX]));
            points.emplace_back(corner.x, top.y, back);
            points.push_back(corner);
            break;
        }
    }
    points.push_back(floorLeft);
    switch (rightSideOutline) {
        case RoomOutlineRightSide::Default:
            points.push_back(floorRight);
            points.push_back(divider[MESH_BOTTOM_RIGHT_INDEX]);
            break;
        case RoomOutlineRightSide::StraightBasedOnFloor:
            points.push_back(floorRight);
            points.emplace_back(floorRight.x, top.y, top.z);
            return points;
        case RoomOutlineRightSide::StraightBasedOnRightWall:
            points.emplace_back((isDivided ? divider : side)[MESH_BOTTOM_RIGHT_INDEX].x, floorRight.y,
                                floorRight.z);
            break;
    }
    points.push_back(top);
    return points;
}

void DollhouseRoomOutline::UpdateOutline() {
    std::vector<vec2> path;
    for (const vec3 point : Points())
        if (path.empty() || vec2(point) != path.front()) path.emplace_back(point);
    polygonCollider->SetPath(std::move(path));
}

vec3 DollhouseRoomOutline::BottomLeft() const {
    const std::vector<vec3> points = Points();
    if (leftSideOutline == RoomOutlineLeftSide::Straight) return points[2];
    return {points[1].x, floorMesh->verts[MESH_BOTTOM_LEFT_INDEX].y, points[1].z};
}

vec3 DollhouseRoomOutline::GetOutlineCenterPos(bool isWorld) const {
    const vec3 centre = (TopRight() + BottomLeft()) * 0.5f;
    return isWorld ? Object().ToWorld(centre) : centre;
}

vec2 DollhouseRoomOutline::Size() const {
    return glm::abs(vec2(TopRight() - BottomLeft()));
}

vec2 DollhouseRoomOutline::GetAnimalBounds() const {
    const float left = Object().ToWorld(floorMesh->verts[MESH_BOTTOM_LEFT_INDEX]).x;
    const float right = Object().ToWorld(Points().back()).x;
    return {left + animalOffset, right - animalOffset};
}

// --- the selection -----------------------------------------------------------------------------------------

void DollhouseRoomOutline::CreateSelection() {
    SceneObject& object = SceneObject::Create("SelectionOutline", &Object());
    selectionOutline = object.Add<engine::LineRenderer>();
    const vec3 right = TopRight();
    const vec3 left = BottomLeft();
    selectionOutline->points = {right, {left.x, right.y, right.z}, left, {right.x, left.y, left.z}, right};
}

void DollhouseRoomOutline::ShowOutline(float time) {
    if (!selectionOutline) CreateSelection();
    selectionOutline->Object().SetActive(true);
    fading = engine::Tween::Value<float>(this, outlineAlphaFraction, 1, time,
                                         {this, &DollhouseRoomOutline::SetOutlineAlpha});
}

void DollhouseRoomOutline::HideOutline(float time) {
    fading.Cancel();
    if (!selectionOutline) return;
    const Action hide(this, [this] { selectionOutline->Object().SetActive(false); });
    if (time <= 0) {
        SetOutlineAlpha(0);
        return hide();
    }
    fading = engine::Tween::Value<float>(this, outlineAlphaFraction, 0, time,
                                         {this, &DollhouseRoomOutline::SetOutlineAlpha}, {.onEnd = hide});
}

void DollhouseRoomOutline::SetOutlineAlpha(float fraction) {
    outlineAlphaFraction = fraction;
    selectionOutline->SetColor(engine::Color().WithAlpha(fraction));
}

}
