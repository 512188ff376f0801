/*
 * Holds the current pose of one skeleton and turns it into placed bones and pictures. A frame runs
 * from BeginPose, which resets the pose, through whoever changes it, to Settle, which places the
 * bones and looks up the slots whose attachment name changed. Drawing and bounds then read those
 * results through PictureOf. Changes made straight to the pose last until the next BeginPose,
 * while those in ownSlots survive it.
 */
#include "engine/animation/Skeleton.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/drawing/Sprite.h"

namespace engine {

namespace {

constexpr float UnitsPerPixel = 1 / Sprite::PixelsPerUnit;
/// Who moves further than this between two frames was put there.
constexpr float LongestStep = 1.5f;
/// Swings are followed in steps of at most this many seconds.
constexpr float SwingStep = 1 / 120.0f;
constexpr float Pi = 3.14159265f;

/// A thing with a place, a turn and a size of its own, carried by another.
Placement2D Carried(const Placement2D& by, vec2 position, float degrees, vec2 scale) {
    // Without a turn the axes are only scaled, which gives the same result as the lines below with
    // no trigonometry.
    if (degrees == 0) return {by.right * scale.x, by.up * scale.y, by(position)};
    const float angle = glm::radians(degrees);
    const vec2 right(std::cos(angle), std::sin(angle));
    // A quarter turn to the left of `right`: at 90 degrees, right is (0, 1) and up is (-1, 0).
    const vec2 up(-right.y, right.x);
    return {by.Turned(right * scale.x), by.Turned(up * scale.y), by(position)};
}

// Turns both axes about the placement's own point, in the space the placement is given in, so `at`
// stays where it is.
void Turn(Placement2D& placement, float angle) {
    const float c = std::cos(angle), s = std::sin(angle);
    placement.right = {placement.right.x * c - placement.right.y * s,
                       placement.right.x * s + placement.right.y * c};
    placement.up = {placement.up.x * c - placement.up.y * s, placement.up.x * s + placement.up.y * c};
}

}

Skeleton::Skeleton(std::shared_ptr<const SkeletonData> rig) : data(std::move(rig)) {
    pose.bones.resize(data->bones.size());
    placements.resize(data->bones.size());
    swings.resize(data->bones.size());
    // Must have its size before the next call, which fills the slot poses and then looks up each
    // entry of `shown`.
    shown.resize(data->slots.size());
    SetSlotsToSetupPose();
}

void Skeleton::SetSkin(std::shared_ptr<const Skin> newSkin) {
    skin = std::move(newSkin);
    // `shown` keeps bare pointers into the skin, so they have to be looked up anew as soon as the
    // skin is replaced.
    ShowAll();
}

bool Skeleton::SetAttachment(std::string_view slotName, std::string_view attachment) {
    const int slot = data->FindSlot(slotName);
    const int name = attachment.empty() ? -1 : data->FindAttachmentName(attachment);
    // An empty name and an unknown one both come out as -1; only the unknown one is refused.
    if (slot < 0 || (name < 0 && !attachment.empty())) return false;
    const auto index = static_cast<std::size_t>(slot);
    // The pose makes the change visible now, ownSlots carries it over the next BeginPose.
    ownSlots[index].attachment = pose.slots[index].attachment = name;
    ShowSlot(index);
    return true;
}

void Skeleton::SetSlotsToSetupPose() {
    // Drops whatever SetAttachment changed. Without an order of its own the pose draws the slots
    // as the rig lists them.
    ownSlots.clear();
    for (const SkeletonData::Slot& slot : data->slots) ownSlots.push_back(slot.setup);
    pose.slots = ownSlots;
    pose.order = nullptr;
    ShowAll();
}

void Skeleton::HoldBone(int bone, vec2 position) {
    // A bone has at most one hold, so holding it again only moves it.
    for (Hold& hold : holds) {
        if (hold.bone != bone) continue;
        hold.position = position;
        return;
    }
    holds.push_back({bone, position});
}

void Skeleton::ReleaseBone(int bone) {
    std::erase_if(holds, [&](const Hold& hold) { return hold.bone == bone; });
}

SkeletonPose& Skeleton::BeginPose() {
    std::fill(pose.bones.begin(), pose.bones.end(), BonePose{});
    pose.slots = ownSlots;
    pose.order = nullptr;
    return pose;
}

void Skeleton::Settle(float seconds, vec2 travel) {
    // Parents come before their children in the rig, so the parent's placement is already the one
    // of this frame.
    for (std::size_t i = 0; i < placements.size(); ++i) {
        const SkeletonData::Bone& bone = data->bones[i];
        const BonePose& change = pose.bones[i];
        const Placement2D parent =
            bone.parent < 0 ? Placement2D{} : placements[static_cast<std::size_t>(bone.parent)];
        Placement2D placement = Carried(parent, bone.position + change.move, change.degrees, change.scale);
        // A hold replaces the place but keeps turn and size. It comes before the sway, so that the
        // swing starts from the held place, and before the placement is stored, so that children
        // follow.
        for (const Hold& hold : holds)
            if (hold.bone == static_cast<int>(i)) placement.at = hold.position;
        if (bone.sway) SwayBone(*bone.sway, swings[i], placement, seconds, travel);
        placements[i] = placement;
    }
    for (std::size_t slot = 0; slot < shown.size(); ++slot)
        if (shown[slot].name != pose.slots[slot].attachment) ShowSlot(slot);
}

// Lets a point chase the bone's tip like a weight on a damped spring, then turns the bone towards
// that point.
void Skeleton::SwayBone(const Sway& sway, Swing& swing, Placement2D& bone, float seconds, vec2 travel) const {
    const vec2 wanted = bone(sway.tip);
    // The point is kept in the skeleton's own space, which has itself moved by `travel`. Taking
    // that off leaves the point where it was outside, and this is the lag that shows.
    swing.point -= travel;
    const bool wasMovedByHand = glm::dot(travel, travel) > LongestStep * LongestStep;
    // Starts afresh at the tip, without speed, on first use, after a jump, or when the numbers are
    // no longer finite, since those would never recover by themselves.
    if (swing.isAtRest || wasMovedByHand || !std::isfinite(swing.point.x + swing.point.y))
        swing = {wanted, vec2(0), false};

    const float pull = 2 * Pi * sway.speed;
    // Follows at most a quarter of a second, about 30 steps; after a longer pause the rest is
    // dropped.
    for (float left = std::min(seconds, 0.25f); left > 0; left -= SwingStep) {
        const float step = std::min(left, SwingStep);
        // Speed is changed first and then moves the point. The other order would feed energy into
        // a weakly damped swing.
        swing.velocity +=
            (pull * pull * (wanted - swing.point) - 2 * sway.damping * pull * swing.velocity) * step;
        swing.point += swing.velocity * step;
    }
    const vec2 straight = wanted - bone.at;
    const vec2 bent = swing.point - bone.at;
    // Cross and dot product carry the same factor of both lengths, so atan2 gives the signed angle
    // without normalising.
    const float sine = straight.x * bent.y - straight.y * bent.x;
    const float cosine = glm::dot(straight, bent);
    // Both are 0 only if one of the arms has no length, and then there is no angle to turn by.
    if (sine == 0 && cosine == 0) return;
    // Bending softens towards the end, so that no ear hits a wall.
    const float most = glm::radians(sway.most);
    // With `most` at 35 degrees, a lag of 35 bends the bone by about 27 and one of 90 by about
    // 34.6.
    Turn(bone, most * std::tanh(std::atan2(sine, cosine) / most));
}

void Skeleton::ShowSlot(std::size_t slot) {
    const int name = pose.slots[slot].attachment;
    const int number = static_cast<int>(slot);
    const Attachment* attachment = nullptr;
    if (name >= 0) {
        const std::string& wanted = data->attachmentNames[static_cast<std::size_t>(name)];
        // The skin goes first and the default skin fills its gaps, for pictures and dyes alike.
        if (skin) attachment = skin->Find(number, wanted);
        if (!attachment) attachment = data->defaultSkin.Find(number, wanted);
    }
    // Callers take a set attachment to have a sprite, so one without is treated as nothing.
    if (attachment && !attachment->sprite) attachment = nullptr;
    const Skin::Dye* dye = skin ? skin->FindDye(number) : nullptr;
    // The name is kept even if no picture was found, otherwise Settle would search again each
    // frame.
    shown[slot] = {name, attachment, dye ? dye : data->defaultSkin.FindDye(number)};
}

void Skeleton::ShowAll() {
    for (std::size_t slot = 0; slot < shown.size(); ++slot) ShowSlot(slot);
}

// The slot must show an attachment, which ForEachPicture checks before it calls this.
Skeleton::Picture Skeleton::PictureOf(std::size_t slot) const {
    const SkeletonData::Slot& rigged = data->slots[slot];
    const Attachment& attachment = *shown[slot].attachment;
    const Color& color = pose.slots[slot].color;
    // The attachment's position is in world units already; only its size is converted, because the
    // sprite's points come in pixels.
    Picture picture{&attachment,
                    Carried(placements[static_cast<std::size_t>(rigged.bone)], attachment.position,
                            attachment.degrees, attachment.scale * UnitsPerPixel),
                    color, color, rigged.countsForBounds};
    if (const Skin::Dye* dye = shown[slot].dye) {
        picture.top = color * dye->top;
        picture.bottom = color * dye->bottom;
    }
    return picture;
}

std::array<vec2, 4> Skeleton::Corners(const Picture& picture) {
    const Sprite& sprite = *picture.attachment->sprite;
    const vec2 min = sprite.drawn.min - sprite.pivot;
    const vec2 max = min + sprite.drawn.size;
    const Placement2D& place = picture.placement;
    return {place(min), place({min.x, max.y}), place(max), place({max.x, min.y})};
}

Rectangle Skeleton::BoundsOf(bool withShadows) const {
    vec2 min(0), max(0);
    // The first corner sets both ends. Starting from the zeros instead would always draw the
    // origin into the bounds.
    bool isEmpty = true;
    ForEachPicture([&](const Picture& picture) {
        if (!picture.countsForBounds && !withShadows) return;
        for (const vec2 corner : Corners(picture)) {
            min = isEmpty ? corner : glm::min(min, corner);
            max = isEmpty ? corner : glm::max(max, corner);
            isEmpty = false;
        }
    });
    return {min, max - min};
}

}
