#include "tessary/start/intro/IntroSoundController.h"

#include "engine/sound/AudioSource.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Start {

namespace {
const engine::Registered<IntroSoundController> registered{"IntroSoundController"};
}

void IntroSoundController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("audioPlayer", audioPlayer);
    field("intro", intro);
}

void IntroSoundController::OnStart() {
    audioPlayer->isMuted = !Shared::AudioController::SoundsEnabled();
    audioPlayer->SetClip(intro);
    audioPlayer->Play();
}

}
