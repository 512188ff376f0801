#pragma once
#include "engine/animation/ClipSet.h"
#include "engine/events/Ref.h"

namespace engine {

class SceneObject;

/// What clips want of an object, compared with how it was authored. Clips of several layers add up to one.
struct ClipPose {
    enum Bits { Moved = 1, Turned = 2, Scaled = 4, Tinted = 8, Switched = 16, Pictured = 32 };

    vec2 move{0};
    float degrees = 0;
    vec2 scale{1};
    Color tint;
    const bool* isActive = nullptr;
    const Asset<Sprite>* sprite = nullptr;
    /// Which of these anybody asks for.
    int animated = 0;

    void Add(const ClipPart& part, float time);
    /// Comes from another pose by a share. What cannot be blended is this one's at once.
    void BlendFrom(const ClipPose& before, float share);
};

/// An object that clips animate, and how it was authored.
class ClipTarget {
public:
    /// Nothing to animate without an object.
    explicit ClipTarget(SceneObject* object);

    /// What was animated until now and no longer is goes back once; from then on others may change it.
    void Apply(const ClipPose& pose);

private:
    Ref<SceneObject> object;
    vec3 position{0};
    quat rotation{1, 0, 0, 0};
    vec3 scale{1};
    Color color;
    bool isActive = true;
    Asset<Sprite> sprite;
    int animated = 0;
};

}
