#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationState.h"
#include "engine/animation/Skeleton.h"
#include "engine/drawing/DrawList.h"

namespace engine {

class FieldVisitor;
class SceneObject;

/// A skeleton that plays animations: all that the skeletons of the world and of the user interface have in
/// common.
///
/// It moves on in every frame while its component runs, and keeps what it plays while it doesn't. What is
/// changed or switched on later in a frame still shows in that frame.
class AnimatedSkeleton {
public:
    /// After another rig or first skin was set, `Initialize(true)` takes it over.
    Asset<SkeletonData> rig;
    /// Empty for what the rig wears by itself.
    std::string initialSkin;
    /// Played from the start, in a loop. May be empty.
    std::string initialAnimation;
    /// 0 pauses.
    float timeScale = 1;
    /// Otherwise it only moves when `Update` is called.
    bool updatesItself = true;

    virtual ~AnimatedSkeleton() = default;

    /// Makes skeleton and state, when there are none or `overwrite` drops them with all entries and handlers.
    /// It happens by itself when they are first asked for.
    void Initialize(bool overwrite = false);
    AnimationState& Animations();
    Skeleton& Bones();

    /// Moves on by so many seconds, calls back and poses.
    void Update(float seconds);
    /// Poses by what plays now.
    void Apply() { Pose(0); }

    /// In seconds, without playing it. 0 for an unknown name.
    float Duration(std::string_view animation) const;

    /// False, and a line in the log, for an unknown name.
    bool SetSkin(std::string_view name);
    void SetSkin(std::shared_ptr<const Skin> skin);
    /// Also forgets what cleared tracks have left. Animations that play show again with the next pose.
    void SetToSetupPose();
    void SetSlotsToSetupPose();

    /// What the skeleton shows now, in the units of its object.
    Rectangle PoseBounds();

    /// -1 for an unknown name.
    int FindBone(std::string_view name) const { return rig ? rig->FindBone(name) : -1; }
    /// In the world.
    vec3 BonePosition(int bone);
    /// Degrees by which the bone is turned within the object.
    float BoneDegrees(int bone);
    /// From now on the bone stands at a point of the world, wherever animations want it.
    void HoldBone(int bone, vec3 point);
    void ReleaseBone(int bone) { Bones().ReleaseBone(bone); }

    virtual SceneObject& Host() const = 0;
    /// Units of the object in one of the skeleton.
    virtual float Units() const = 0;

    /// Poses what was changed since it was last posed. A part of every frame.
    static void PoseChanged();

protected:
    void SkeletonFields(FieldVisitor& field);
    /// To be called when the component is switched on and off.
    void BeginUpdates();
    void EndUpdates();
    void ForgetEntries();

    /// What it draws has changed.
    virtual void OnPosed(const Skeleton&) {}
    /// Adds the triangles as `place` puts them.
    void DrawPictures(DrawList& list, DrawState state, const mat4& place, const Color& color);

private:
    void Pose(float seconds);
    const Skeleton& Posed();

    std::shared_ptr<Skeleton> skeleton;
    std::shared_ptr<AnimationState> state;
    vec3 lastPosition{0};
    bool isPoseStale = true;
    bool hadRig = false;
};

}
