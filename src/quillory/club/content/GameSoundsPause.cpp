#include "quillory/club/content/GameSoundsPause.h"

#include "engine/sound/AudioListener.h"

using engine::AudioListener;

namespace Quillory::Subscription::UI {

void GameSoundsPause::Set(bool nowHeard) {
    if (nowHeard == isHeard) return;
    isHeard = nowHeard;
    if (isHeard && heardCount++ == 0) {
        pausedFromGame = AudioListener::IsPaused();
        AudioListener::SetPaused(true);
    } else if (!isHeard && --heardCount == 0) {
        AudioListener::SetPaused(pausedFromGame);
    }
}

}
