#include "tessary/frame/title/TitleScreen.h"

#include "engine/sound/AudioSource.h"
#include "engine/time/Tween.h"
#include "quillory/base/touch/TouchControls.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<TitleScreen> registered{"TitleScreen"};

constexpr float LetterHeight = 6;
constexpr float LetterFall = 0.7f;
constexpr float LetterPause = 0.12f;

}

void TitleScreen::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("letters", letters);
    field("letterSounds", letterSounds);
    field("music", music);
}

void TitleScreen::OnWake() {
    for (const auto& letter : letters) letter->SetActive(false);
}

void TitleScreen::OnStart() {
    Quillory::TouchControls::Instance->SetTouchController(&touchController);
    music->Play();
    Run(DropLetters());
}

Routine TitleScreen::DropLetters() {
    for (std::size_t i = 0; i < letters.size(); ++i) {
        SceneObject& letter = *letters[i];
        const vec3 place = letter.LocalPosition();
        letter.SetLocalPosition(place + vec3(0, LetterHeight, 0));
        letter.SetActive(true);
        engine::Tween::MoveLocal(letter, place, LetterFall, {.easing = engine::Ease::OutBounce});
        // The first touch of the ground comes before the bounces.
        constexpr float FirstTouch = LetterFall / 2.75f;
        engine::After(this, FirstTouch, [this, i, place] {
            if (i < letterSounds.size()) engine::AudioSource::PlayAt(letterSounds[i], place);
        });
        co_await Seconds(LetterPause);
    }
}

}
