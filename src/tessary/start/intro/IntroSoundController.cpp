#include "tessary/start/intro/IntroSoundController.h"

#include "engine/sound/AudioSource.h"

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
    audioPlayer->SetClip(intro);
    audioPlayer->Play();
}

}
