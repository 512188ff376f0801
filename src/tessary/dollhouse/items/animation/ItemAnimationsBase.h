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
class ItemAnimationsBase : public Component {
public:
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

}
