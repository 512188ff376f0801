#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class AudioSource;
}

namespace Tessary::Start {

/// Plays the intro's sound where no animation asks for it.
class IntroSoundController : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Ref<engine::AudioSource> audioPlayer;
    Asset<engine::AudioClip> intro;
};

}
