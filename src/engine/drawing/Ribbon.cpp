#include "engine/drawing/Ribbon.h"

#include "engine/authored/Fields.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

constexpr float Shortest = 1e-5f;
/// A joint is drawn out to a tip no longer than this many half widths.
constexpr float LongestTip = 3;

/// The band at one of its points: `side` reaches from the middle to the edge of a band of half width 1.
struct Joint {
    vec3 position;
    vec3 side;
    float length;
};

vec3 Unit(vec3 vector) {
    const float length = glm::length(vector);
    return length > Shortest ? vector / length : vec3(0);
}

/// From a point towards the eye of who looks at it.
vec3 TowardsEye(const DrawList& list, vec3 point) {
    if (!list.camera) return {0, 0, -1};
    const SceneObject& eye = list.camera->Object();
    return list.camera->isOrthographic ? eye.Rotation() * vec3(0, 0, -1) : Unit(eye.Position() - point);
}

/// From the middle of a band that runs in some direction to its edge.
vec3 SideAt(const DrawList& list, vec3 point, vec3 direction) {
    return Unit(glm::cross(TowardsEye(list, point), direction));
}

/// Where the edges of two pieces meet.
vec3 JointSide(const DrawList& list, vec3 point, vec3 before, vec3 after) {
    const vec3 sideBefore = SideAt(list, point, before);
    const vec3 sideAfter = SideAt(list, point, after);
    const vec3 middle = Unit(sideBefore + sideAfter);
    if (middle == vec3(0)) return sideAfter;
    const vec3 either = sideAfter == vec3(0) ? sideBefore : sideAfter;
    return middle * std::min(1 / std::max(glm::dot(middle, either), Shortest), LongestTip);
}

/// Points that lie on each other count once, since they give no direction.
std::span<const Joint> FindJoints(const DrawList& list, std::span<const vec3> points) {
    static std::vector<Joint> joints;
    joints.clear();
    for (const vec3& point : points) {
        const float step = joints.empty() ? 0 : glm::distance(point, joints.back().position);
        if (joints.empty() || step > Shortest)
            joints.push_back({point, {}, joints.empty() ? 0 : joints.back().length + step});
    }
    for (std::size_t i = 0; i < joints.size(); ++i) {
        const vec3 here = joints[i].position;
        const vec3 before = i > 0 ? here - joints[i - 1].position : vec3(0);
        const vec3 after = i + 1 < joints.size() ? joints[i + 1].position - here : vec3(0);
        joints[i].side =
            JointSide(list, here, before == vec3(0) ? after : before, after == vec3(0) ? before : after);
    }
    return joints;
}

}

float RibbonLook::Reach() const {
    return std::max(startWidth, endWidth) / 2 * LongestTip;
}

void RibbonLook::Fields(FieldVisitor& field) {
    field("startWidth", startWidth);
    field("endWidth", endWidth);
    field("colors", colors);
    field("sprite", sprite);
    field("tileLength", tileLength);
    field("wholeTiles", wholeTiles);
}

void AddRibbon(DrawList& list, DrawState state, std::span<const vec3> points, const RibbonLook& look,
               const Color& tint, float shown) {
    const auto joints = FindJoints(list, points);
    if (joints.size() < 2 || shown <= 0 || tint.a <= 0) return;
    if (look.sprite) state.texture = look.sprite->GetTexture();

    const float whole = joints.back().length;
    const float tile = look.tileLength > 0 ? look.tileLength : whole;
    float end = whole * std::min(shown, 1.0f);
    if (look.wholeTiles) end = std::floor(end / tile + Shortest) * tile;
    const vec2 uvMin = look.sprite ? look.sprite->uvMin : vec2(0);
    const vec2 uvSize = look.sprite ? look.sprite->uvMax - uvMin : vec2(1);

    // Two corners across the band at some length: the sprite runs from left to right along it.
    const auto addCut = [&](std::span<Vertex> corners, const Joint& from, const Joint& to, float at,
                            float inTile) {
        const float share = (at - from.length) / (to.length - from.length);
        const vec3 middle = Mix(from.position, to.position, share);
        // Between the joints the cut is square, so that a joint bends only the picture next to it.
        const vec3 edge = share <= 0   ? from.side
                          : share >= 1 ? to.side
                                       : SideAt(list, middle, to.position - from.position);
        const vec3 side = edge * (Mix(look.startWidth, look.endWidth, at / whole) / 2);
        const std::uint32_t color = Packed(look.colors.At(at / whole) * tint);
        corners[0] = {middle - side, uvMin + uvSize * vec2(inTile, 0), {at / whole, 0}, color};
        corners[1] = {middle + side, uvMin + uvSize * vec2(inTile, 1), {at / whole, 1}, color};
    };
    for (std::size_t i = 0; i + 1 < joints.size() && joints[i].length < end; ++i) {
        const float stop = std::min(joints[i + 1].length, end);
        for (float at = joints[i].length; at < stop;) {
            const float tileStart = std::floor(at / tile + Shortest) * tile;
            const float next = std::min(stop, tileStart + tile);
            const DrawList::Shape piece = list.Add(state, 4, 6);
            addCut(piece.vertices.subspan(0, 2), joints[i], joints[i + 1], at,
                   std::max((at - tileStart) / tile, 0.0f));
            addCut(piece.vertices.subspan(2, 2), joints[i], joints[i + 1], next, (next - tileStart) / tile);
            constexpr std::array<std::uint32_t, 6> Corners{0, 1, 3, 0, 3, 2};
            for (std::size_t k = 0; k < Corners.size(); ++k) piece.indices[k] = piece.base + Corners[k];
            if (next <= at) break;
            at = next;
        }
    }
}

}
