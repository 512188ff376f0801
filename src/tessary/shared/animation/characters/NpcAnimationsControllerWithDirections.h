#pragma once
#include <map>
#include <optional>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/log/Log.h"
#include "tessary/shared/animation/Direction.h"
#include "tessary/shared/animation/SpineAnimationsController.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Shared {

class AudioObject;

/// How a character of the board does something, and how it sounds.
struct NpcAnimationRecord {
    /// In the rig.
    std::string animName;
    /// One of them is heard.
    std::vector<Asset<engine::AudioClip>> sfxList;
    /// Is heard to its end, whatever comes next. Others last as long as the animation plays.
    bool isOneShotSfx = false;

    void Fields(engine::FieldVisitor& field);
};
template <class T>
struct NpcAnimation : NpcAnimationRecord {
    T anim{};

    void Fields(engine::FieldVisitor& field) {
        field("anim", anim);
        NpcAnimationRecord::Fields(field);
    }
};

/// What the characters of the board have in common, whatever they can do: a body, a facing and one voice.
class NpcAnimationsControllerBase : public Component {
public:
    engine::SkeletonRenderer* SkeletonAnimation() const { return skeletonAnimation.Get(); }

    /// Begins anew, even when the character looks there already.
    void PlayDirectionAnimation(Direction dir);

    void Fields(engine::FieldVisitor& field) override;

protected:
    static constexpr int MAIN_TRACK = 0;
    static constexpr int DIRECTION_TRACK = 1;

    engine::TrackEntryRef Play(const NpcAnimationRecord& animation, bool loop, Direction dir,
                               Action onComplete, bool playSfx);
    void TryPlaySfx(const NpcAnimationRecord& animation, bool loop, bool playSfx);
    void OnDestroy() override { StopSfx(); }

    std::optional<SpineAnimationsController> animController;

private:
    void StopSfx();

    Ref<engine::SkeletonRenderer> skeletonAnimation;
    std::string frontAnim;
    std::string leftAnim;
    std::string rightAnim;
    bool isSfxSpatial = false;
    Ref<AudioObject> audioObject;
};

/// Plays a character's animations by the names of an enumeration.
template <class T>
class NpcAnimationsControllerWithDirections : public NpcAnimationsControllerBase {
public:
    /// Once, before anything is played.
    void Init() {
        animController.emplace(*SkeletonAnimation());
        for (const NpcAnimation<T>& animation : animations)
            animDictionary.emplace(animation.anim, &animation);
    }

    /// Nothing, and a line in the log, for one that the character cannot do.
    const NpcAnimation<T>* GetAnimation(T anim) const {
        if (const auto found = animDictionary.find(anim); found != animDictionary.end()) return found->second;
        engine::Log::Error("Animation " + std::string(engine::NameOf(anim)) + " no defined!");
        return nullptr;
    }

    bool IsPlaying(T anim) const {
        const NpcAnimation<T>* animation = GetAnimation(anim);
        const auto entry = SkeletonAnimation()->Animations().Current(MAIN_TRACK);
        return animation && entry && entry->Name() == animation->animName;
    }

    /// Gives the entry of the body, whose `Duration` is how long it takes; nothing when nothing was played.
    engine::TrackEntryRef PlayAnimation(T anim, bool loop, Direction dir = Direction::Neutral,
                                        Action onComplete = {}, bool playSfx = true) {
        const NpcAnimation<T>* animation = GetAnimation(anim);
        return animation ? Play(*animation, loop, dir, std::move(onComplete), playSfx) : nullptr;
    }

    void Fields(engine::FieldVisitor& field) override {
        NpcAnimationsControllerBase::Fields(field);
        field("animations", animations);
    }

private:
    std::vector<NpcAnimation<T>> animations;
    std::map<T, const NpcAnimation<T>*> animDictionary;
};

}
