#include "tessary/shared/scenery/BackgroundMusic.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioController.h"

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
