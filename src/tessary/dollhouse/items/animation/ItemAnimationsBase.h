#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}
namespace Tessary::Shared {
class AudioObject;
}

namespace Tessary::Dollhouse {

/// How an item moves and sounds. Its item says what happens, a derived class knows by which clips and sounds.
/// It lies on the object of the item, which is idle and locked with it.
class ItemAnimationsBase : public Component {
public:
    /// While nobody uses the item.
    virtual void PlayIdleAnimation() {}
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    /// In a locked room everything stands still.
    void SetLocked(bool isLocked) { isLocked ? Pause() : Resume(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    using Sfx = Asset<engine::AudioClip>;
    using SfxList = std::vector<Sfx>;
    /// A sound that goes on until it is silenced.
    using KeptSound = Ref<Shared::AudioObject>;

    /// To its end. Nothing is heard where no sound is set.
    void PlaySfx(const Sfx& sfx) const;
    void PlayRandomSfx(const SfxList& sfxList) const;
    /// In the place of what was kept there.
    void Keep(KeptSound& sound, const Sfx& sfx, bool loop = true, float fadeInTime = 0) const;
    static void Silence(KeptSound& sound, float fadeOutTime = 0);

    float sfxVolume = 1;
};

/// For items that do a trick when they are tapped.
class ItemClickAnimations {
public:
    virtual ~ItemClickAnimations() = default;
    /// Need not call back when something else is played in its place.
    virtual void PlayClickAnimation(Action callback) = 0;
};

}
