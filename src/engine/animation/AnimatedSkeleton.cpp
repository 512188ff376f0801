#include "engine/animation/AnimatedSkeleton.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/animation/Roster.h"
#include "engine/authored/Fields.h"
#include "engine/drawing/Sprite.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

Roster<AnimatedSkeleton>& Running() {
    static auto* roster = new Roster<AnimatedSkeleton>;
    return *roster;
}

void AdvanceAll() {
    Running().ForEach([](AnimatedSkeleton& skeleton) {
        if (skeleton.updatesItself) skeleton.Update(Time::Delta());
    });
}

const AtStep advance{Step::Skeletons, &AdvanceAll};

}

void AnimatedSkeleton::PoseChanged() {
    Running().ForEach([](AnimatedSkeleton& skeleton) {
        if (skeleton.isPoseStale) skeleton.Pose(0);
    });
}

// --- what it plays -------------------------------------------------------------------------------

void AnimatedSkeleton::Initialize(bool overwrite) {
    const bool isComplete = skeleton && (hadRig || !rig);
    if (isComplete && !overwrite) return;
    hadRig = static_cast<bool>(rig);
    ForgetEntries();
    const std::shared_ptr<SkeletonData> data = rig ? rig.Shared() : std::make_shared<SkeletonData>();
    skeleton = std::make_shared<Skeleton>(data);
    state = std::make_shared<AnimationState>(data);
    isPoseStale = true;
    if (!initialSkin.empty()) SetSkin(initialSkin);
    if (!initialAnimation.empty()) state->Play(initialAnimation, 0, true);
}

AnimationState& AnimatedSkeleton::Animations() {
    Initialize();
    isPoseStale = true;  // who asks for it is about to change what shows
    return *state;
}

Skeleton& AnimatedSkeleton::Bones() {
    Initialize();
    isPoseStale = true;
    return *skeleton;
}

void AnimatedSkeleton::Update(float seconds) {
    Initialize();
    const float scaled = seconds * timeScale;
    // Callbacks may initialise the skeleton again.
    const auto advanced = state;
    advanced->Advance(scaled);
    Pose(scaled);
}

void AnimatedSkeleton::Pose(float seconds) {
    Initialize();
    vec2 travel(0);
    if (seconds > 0) {
        const vec3 position = Host().Position();
        if (position != lastPosition) travel = -vec2(Host().ToLocal(lastPosition)) / Units();
        lastPosition = position;
    }
    state->Apply(skeleton->BeginPose());
    skeleton->Settle(seconds, travel);
    isPoseStale = false;
    OnPosed(*skeleton);
}

const Skeleton& AnimatedSkeleton::Posed() {
    if (!skeleton || isPoseStale) Pose(0);
    return *skeleton;
}

void AnimatedSkeleton::BeginUpdates() {
    Initialize();
    isPoseStale = true;
    lastPosition = Host().Position();
    Running().Join(*this);
}

void AnimatedSkeleton::EndUpdates() {
    Running().Leave(*this);
}

void AnimatedSkeleton::ForgetEntries() {
    if (state) state->ClearAll();
}

float AnimatedSkeleton::Duration(std::string_view animation) const {
    const auto found = rig ? rig->FindAnimation(animation) : nullptr;
    return found ? found->length : 0;
}

// --- what it wears -------------------------------------------------------------------------------

bool AnimatedSkeleton::SetSkin(std::string_view name) {
    auto skin = Bones().Data().FindSkin(name);
    if (!skin) {
        Log::Error("The rig \"" + skeleton->Data().AssetPath() + "\" has no skin \"" + std::string(name) +
                   "\"");
        return false;
    }
    SetSkin(std::move(skin));
    return true;
}

void AnimatedSkeleton::SetSkin(std::shared_ptr<const Skin> skin) {
    Bones().SetSkin(std::move(skin));
}

void AnimatedSkeleton::SetToSetupPose() {
    Animations().ForgetLeftPoses();
    SetSlotsToSetupPose();
}

void AnimatedSkeleton::SetSlotsToSetupPose() {
    Bones().SetSlotsToSetupPose();
}

// --- what it shows -------------------------------------------------------------------------------

Rectangle AnimatedSkeleton::PoseBounds() {
    const Rectangle bounds = Posed().Bounds();
    return {bounds.min * Units(), bounds.size * Units()};
}

vec3 AnimatedSkeleton::BonePosition(int bone) {
    return Host().ToWorld(vec3(Posed().Bone(bone).at * Units(), 0));
}

float AnimatedSkeleton::BoneDegrees(int bone) {
    const vec2 right = Posed().Bone(bone).right;
    return glm::degrees(std::atan2(right.y, right.x));
}

void AnimatedSkeleton::HoldBone(int bone, vec3 point) {
    Bones().HoldBone(bone, vec2(Host().ToLocal(point)) / Units());
}

void AnimatedSkeleton::DrawPictures(DrawList& list, DrawState state, const mat4& place, const Color& color) {
    if (!skeleton) return;
    const vec3 right = vec3(place[0]) * Units();
    const vec3 up = vec3(place[1]) * Units();
    const vec3 origin(place[3]);
    const Material* own = state.material;

    skeleton->ForEachPicture([&](const Skeleton::Picture& picture) {
        const Sprite& sprite = *picture.attachment->sprite;
        state.texture = sprite.GetTexture();
        if (!state.texture) return;
        state.material = picture.attachment->material ? picture.attachment->material.Get() : own;
        const auto corners = Skeleton::Corners(picture);
        const auto at = [&](std::size_t corner) {
            return origin + right * corners[corner].x + up * corners[corner].y;
        };
        const std::uint32_t top = Packed(picture.top * color);
        const std::uint32_t bottom = Packed(picture.bottom * color);
        const DrawList::Shape shape = list.Add(state, 4, 6);
        shape.vertices[0] = {at(0), sprite.uvMin, {0, 0}, bottom};
        shape.vertices[1] = {at(1), {sprite.uvMin.x, sprite.uvMax.y}, {0, 1}, top};
        shape.vertices[2] = {at(2), sprite.uvMax, {1, 1}, top};
        shape.vertices[3] = {at(3), {sprite.uvMax.x, sprite.uvMin.y}, {1, 0}, bottom};
        constexpr std::uint32_t Quad[6] = {0, 1, 2, 0, 2, 3};
        for (std::size_t i = 0; i < 6; ++i) shape.indices[i] = shape.base + Quad[i];
    });
}

void AnimatedSkeleton::SkeletonFields(FieldVisitor& field) {
    field("rig", rig);
    field("skin", initialSkin);
    field("animation", initialAnimation);
    field("timeScale", timeScale);
    field("updatesItself", updatesItself);
}

}
