#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/animation/Keys.h"
#include "engine/maths/Maths.h"

namespace engine {

/// How a bone stands, compared with how the rig was drawn.
struct BonePose {
    vec2 move{0};
    vec2 scale{1};
    float degrees = 0;
};

struct SlotPose {
    Color color;
    /// A number in `SkeletonData::attachmentNames`, -1 for none.
    int attachment = -1;
};

/// Slots from back to front.
using DrawOrder = std::vector<std::uint8_t>;

struct SkeletonPose {
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    /// Nothing for the order in the rig.
    const DrawOrder* order = nullptr;
};

/// All of `to` at a share of 1. What cannot be blended is taken from `to` at once.
void Blend(SkeletonPose& from, const SkeletonPose& to, float share);

/// One named movement of a rig: keys for some of its bones and slots. What it has no keys for stays as it
/// was.
struct Animation {
    struct BoneKeys {
        int bone;
        Keys<vec2> move;
        Keys<vec2> scale;
        Keys<float> degrees;
    };
    struct SlotKeys {
        int slot;
        Keys<Color> color;
        Steps<int> attachment;
    };
    struct EventKey {
        float time;
        std::string name;
    };

    std::string name;
    float length = 0;
    std::vector<BoneKeys> bones;
    std::vector<SlotKeys> slots;
    Steps<DrawOrder> order;
    /// Ordered by time.
    std::vector<EventKey> events;

    void Apply(SkeletonPose& pose, float time) const;
};

}
