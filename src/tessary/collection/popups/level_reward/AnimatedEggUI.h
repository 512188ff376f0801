#pragma once
#include <string>
#include <vector>

#include "tessary/Tessary.h"

namespace engine {
class SkeletonGraphic;
class Sprite;
}

namespace Tessary::Collection {

/// An egg on a canvas that cracks in four steps.
class AnimatedEggUI : public Component {
public:
    static constexpr int HATCHING_STEPS = 4;

    /// Whole, with the picture of an animal's egg.
    void Show(const Asset<engine::Sprite>& egg);
    void Hide();
    /// Steps count from 0. The last ones have no new crack when the rig has fewer.
    void Crack(int step);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SkeletonGraphic> skeletonGraphic;
    std::string skinName;
    std::string crackSlot;
    std::string eggAttachment;
    std::vector<std::string> crackAttachments;
    std::string idleAnim;
    std::string crackAnim;
};

}
