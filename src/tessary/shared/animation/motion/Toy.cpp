#include "tessary/shared/animation/motion/Toy.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<Toy> registered{"Toy"};
}

void Toy::Fields(engine::FieldVisitor& field) {
    Wobble::Fields(field);
    field("sfxList", sfxList);
}

void Toy::OnClickStart(vec3) {
    Play();
    // A child hears its own touch, however far from the middle of the screen.
    if (!sfxList.empty()) AudioController::PlayOnce(sfxList[nextSfx++ % sfxList.size()]);
}

}
