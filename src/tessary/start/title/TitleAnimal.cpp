#include "tessary/start/title/TitleAnimal.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioController.h"

using namespace Tessary::Shared;

namespace Tessary::Start {

namespace {

const engine::Registered<TitleAnimal> registered{"TitleAnimal"};

constexpr const char* Idles[] = {"Idle_01", "Idle_02", "Idle_03", "Idle_04", "Idle_06"};

}

void TitleAnimal::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeleton", skeleton);
    field("hellos", hellos);
    field("landing", landing);
}

void TitleAnimal::OnStart() {
    Run(Idle());
}

Routine TitleAnimal::Idle() {
    while (true) {
        const auto entry = skeleton->Animations().Play(engine::Random::Pick(Idles), 0, true);
        co_await Seconds(entry->Duration());
        co_await engine::Until([this] { return !engine::IsRunning(jumping); });
    }
}

bool TitleAnimal::CanClick() const {
    return !engine::IsRunning(jumping);
}

void TitleAnimal::OnClickStart(vec3 touchPos) {
    jumping = Run(JumpAndLand());
}

void TitleAnimal::Say(const Asset<engine::AudioClip>& clip) {
    // A voice goes on for longer than a pop and would drown it.
    constexpr float VoiceVolume = 0.5f;
    AudioController::PlaySoundAt(clip, Object(), VoiceVolume);
}

Routine TitleAnimal::JumpAndLand() {
    if (!hellos.empty()) Say(hellos[nextHello++ % hellos.size()]);
    co_await Seconds(skeleton->Animations().Play("JumpFixed")->Duration());
    Say(landing);
    co_await Seconds(skeleton->Animations().Play("Happy_01")->Duration());
}

}
