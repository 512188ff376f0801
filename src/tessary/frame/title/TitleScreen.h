#pragma once
#include "tessary/frame/title/TitleTouchController.h"
#include "tessary/Tessary.h"

namespace engine { class AudioClip; class AudioSource; }

namespace Tessary::Shared {

/// The first picture of the game: its name falls into place letter by letter, animals wait to be tapped, and a big
/// button leads on.
class TitleScreen : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    Routine DropLetters();

    std::vector<Ref<SceneObject>> letters;
    std::vector<Asset<engine::AudioClip>> letterSounds;
    Ref<engine::AudioSource> music;
    TitleTouchController touchController;
};

}
