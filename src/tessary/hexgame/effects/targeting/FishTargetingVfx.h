#pragma once
#include "tessary/effects/TargetingVfxBase.h"

namespace engine {
class Animator;
class AudioClip;
}

namespace Tessary::HexGame {

/// Two fish hop along a row, one to each side of the first cell, and hit where they jump.
class FishTargetingVfx : public TargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(TargetingMove move) override;

private:
    struct Fish {
        Ref<SceneObject> fish;
        Ref<engine::Animator> animator;
        Ref<engine::SortingGroup> sortingGroup;
        int sfxIndex = 0;
    };

    void Send(Fish& fish, std::vector<engine::ivec3> cells, const TargetingMove& move);
    Routine Hop(Fish* fish, std::vector<engine::ivec3> cells, TargetingMove move);
    void MoveFish(SceneObject& fish, vec3 start, vec3 end, float time) const;
    /// They follow each other, and begin again after the last.
    void PlayJumpSfx(int index) const;

    Fish left;
    Fish right;
    std::string fishJumpAnim;
    float fishJumpHeight = 0.2f;
    /// Seconds from the start of a hop to its hit.
    float fishJumpCallbackTime = 0;
    std::vector<Asset<engine::AudioClip>> jumpSfxList;
    int activeFishCount = 0;
};

}
