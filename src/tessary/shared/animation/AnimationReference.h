#pragma once
#include <algorithm>
#include <span>
#include <string>
#include <vector>

#include "engine/log/Log.h"
#include "engine/objects/authored/DataAsset.h"
#include "tessary/shared/animation/AnimationBundle.h"
#include "tessary/shared/animation/AnimationTrack.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Ties the game's name of an animation to one of the rigs' animations and to its track.
template <class TAnim>
class SpineAnimationReference {
public:
    TAnim AnimationName() const { return anim; }
    /// In the rigs.
    std::string_view SkeletonName() const { return animation.empty() ? engine::NameOf(anim) : animation; }
    AnimationTrack Track() const { return track; }
    int TrackIndex() const { return static_cast<int>(track); }

    void Fields(engine::FieldVisitor& field) {
        field("anim", anim);
        field("animation", animation);
        field("track", track);
    }

private:
    TAnim anim{};
    /// Left out where the rigs have the game's own name for it.
    std::string animation;
    AnimationTrack track = AnimationTrack::Movement;
};

/// All animations and bundles of one kind of character. One file serves every rig that knows these names.
template <class TAnim, class TAnimBundle, class TReference>
class AnimationsData : public engine::DataAsset {
public:
    using Reference = TReference;
    using AnimationBundle = AnimationBundleBase<TAnim, TAnimBundle>;

    /// Nothing for an animation that is not listed.
    const TReference* FindAnimation(TAnim anim) const {
        const auto found =
            std::find_if(singleAnimations.begin(), singleAnimations.end(),
                         [&](const TReference& reference) { return reference.AnimationName() == anim; });
        return found == singleAnimations.end() ? nullptr : &*found;
    }

    /// Nothing, and a line in the log, when no bundle of that name yields one.
    const TReference* TryGetRandomAnimationData(TAnimBundle name) const {
        for (const AnimationBundle& bundle : bundledAnimations) {
            if (bundle.Bundle() != name) continue;
            const auto anim = bundle.GetWeightedAnimation();
            if (const TReference* reference = anim ? FindAnimation(*anim) : nullptr) return reference;
        }
        engine::Log::Error("Bundle not defined: " + std::string(engine::NameOf(name)));
        return nullptr;
    }

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<TReference> singleAnimations;
    std::vector<AnimationBundle> bundledAnimations;
};

// Outside of the class, since `extern template` keeps only such functions from being compiled everywhere.
template <class TAnim, class TAnimBundle, class TReference>
void AnimationsData<TAnim, TAnimBundle, TReference>::Fields(engine::FieldVisitor& field) {
    field("singleAnimations", singleAnimations);
    field("bundledAnimations", bundledAnimations);
}

}
