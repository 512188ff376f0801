#pragma once
#include <array>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/animation/SkeletonData.h"
#include "engine/maths/Maths.h"

namespace engine {

/// Places flat things: a point p comes to `at + right * p.x + up * p.y`.
struct Placement2D {
    vec2 right{1, 0};
    vec2 up{0, 1};
    vec2 at{0};

    vec2 operator()(vec2 point) const { return at + Turned(point); }
    vec2 Turned(vec2 direction) const { return right * direction.x + up * direction.y; }
};

/// The bones and slots of one skeleton as they stand now. Places are the skeleton's own, in world units, with
/// the ground between the feet at 0.
class Skeleton {
public:
    explicit Skeleton(std::shared_ptr<const SkeletonData> data);

    const SkeletonData& Data() const { return *data; }

    /// Shows at once; names of attachments are looked up anew. Nothing for the default skin alone.
    void SetSkin(std::shared_ptr<const Skin> skin);
    const std::shared_ptr<const Skin>& CurrentSkin() const { return skin; }

    /// Lasts until an animation or the setup pose says otherwise. An empty name shows nothing. False for
    /// unknown names.
    bool SetAttachment(std::string_view slot, std::string_view attachment);
    void SetSlotsToSetupPose();

    const Placement2D& Bone(int bone) const { return placements[static_cast<std::size_t>(bone)]; }
    /// From now on the bone stands there, wherever animations want it.
    void HoldBone(int bone, vec2 position);
    void ReleaseBone(int bone);

    /// What a slot shows, from back to front. An empty sprite never comes up.
    struct Picture {
        const Attachment* attachment;
        /// From art pixels, counted from the point by which the sprite is held.
        Placement2D placement;
        Color top;
        Color bottom;
        bool countsForBounds;
    };
    template <class F>
    void ForEachPicture(F&& call) const {
        for (std::size_t i = 0; i < pose.slots.size(); ++i) {
            const std::size_t slot = pose.order ? (*pose.order)[i] : i;
            if (shown[slot].attachment && pose.slots[slot].color.a > 0) call(PictureOf(slot));
        }
    }
    /// Bottom left, top left, top right, bottom right of what is drawn.
    static std::array<vec2, 4> Corners(const Picture& picture);
    /// Around all that is shown, but for shadows. Empty when nothing is.
    Rectangle Bounds() const { return BoundsOf(false); }
    Rectangle DrawnBounds() const { return BoundsOf(true); }

    /// Animations change the pose that this returns, then `Settle` places bones and pictures by it.
    SkeletonPose& BeginPose();
    /// `travel` is how far the whole skeleton moved meanwhile; what sways lags behind it.
    void Settle(float seconds, vec2 travel);

private:
    struct Shown {
        int name = -1;
        const Attachment* attachment = nullptr;
        const Skin::Dye* dye = nullptr;
    };
    struct Swing {
        vec2 point{0};
        vec2 velocity{0};
        bool isAtRest = true;
    };
    struct Hold {
        int bone;
        vec2 position;
    };

    void ShowSlot(std::size_t slot);
    void ShowAll();
    void SwayBone(const Sway& sway, Swing& swing, Placement2D& bone, float seconds, vec2 travel) const;
    Picture PictureOf(std::size_t slot) const;
    Rectangle BoundsOf(bool withShadows) const;

    std::shared_ptr<const SkeletonData> data;
    std::shared_ptr<const Skin> skin;
    /// The setup pose with what game code changed.
    std::vector<SlotPose> ownSlots;
    SkeletonPose pose;
    std::vector<Placement2D> placements;
    std::vector<Swing> swings;
    std::vector<Shown> shown;
    std::vector<Hold> holds;
};

}
