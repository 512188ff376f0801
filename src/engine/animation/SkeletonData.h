#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/animation/Skin.h"
#include "engine/authored/Asset.h"

namespace engine {

/// Makes a bone swing behind the movement of what carries it: ears, leaves, feelers. It needs no keys.
struct Sway {
    /// From the bone to the point that lags behind, in world units.
    vec2 tip{0, 0.5f};
    /// Swings a second when nothing holds it.
    float speed = 2.5f;
    /// 0 swings for ever, 1 comes back without passing the middle.
    float damping = 0.35f;
    /// Degrees to either side.
    float most = 35;
};

/// A rig: bones, slots, skins and animations, loaded from `assets/rigs/<path>.json`. `assets/rigs/README.md`
/// tells how to write one. Lengths are world units.
class SkeletonData final : public AssetBase {
public:
    struct Bone {
        std::string name;
        /// -1 for the root; parents come first.
        int parent = -1;
        /// From the parent.
        vec2 position{0};
        std::optional<Sway> sway;
    };
    struct Slot {
        std::string name;
        int bone = 0;
        /// How a slot stands before anything is played.
        SlotPose setup;
        /// A shadow doesn't make an animal bigger.
        bool countsForBounds = true;
    };

    std::vector<Bone> bones;
    /// From back to front.
    std::vector<Slot> slots;
    std::vector<std::string> attachmentNames;
    Skin defaultSkin{"default"};
    std::vector<std::shared_ptr<const Skin>> skins;
    std::vector<std::shared_ptr<const Animation>> animations;

    /// -1 for an unknown name.
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    int FindAttachmentName(std::string_view name) const;
    /// Nothing for an unknown name. `red/bo`, if nobody drew it, is the skin `red` with the skin `bo` over
    /// it, if there is one.
    std::shared_ptr<const Skin> FindSkin(std::string_view name) const;
    std::shared_ptr<const Animation> FindAnimation(std::string_view name) const;
};

}
