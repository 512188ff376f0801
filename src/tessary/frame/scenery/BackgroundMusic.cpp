#include "tessary/frame/scenery/BackgroundMusic.h"

#include "engine/sound/AudioClip.h"
#include "tessary/frame/audio/AudioController.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<BackgroundMusic> registered{"BackgroundMusic"};
}

void BackgroundMusic::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("clip", clip);
}

void BackgroundMusic::OnStart() {
    AudioController::PlayBackgroundMusic(clip, false);
}

}
