#include "tessary/start/title/TitleLogo.h"

#include "engine/objects/routines/Tween.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioController.h"

using namespace Tessary::Shared;

namespace Tessary::Start {

namespace {

const engine::Registered<TitleLogo> registered{"TitleLogo"};

constexpr float LetterHeight = 6;
constexpr float LetterFall = 0.7f;
constexpr float LetterPause = 0.12f;

}

void TitleLogo::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("letters", letters);
    field("landings", landings);
}

void TitleLogo::OnWake() {
    for (const auto& letter : letters) letter->SetActive(false);
}

void TitleLogo::OnStart() {
    Run(DropLetters());
}

Routine TitleLogo::DropLetters() {
    for (std::size_t i = 0; i < letters.size(); ++i) {
        SceneObject& letter = *letters[i];
        const vec3 place = letter.LocalPosition();
        letter.SetLocalPosition(place + vec3(0, LetterHeight, 0));
        letter.SetActive(true);
        engine::Tween::MoveLocal(letter, place, LetterFall, {.easing = engine::Ease::OutBounce});
        // The first touch of the ground comes before the bounces.
        constexpr float FirstTouch = LetterFall / 2.75f;
        engine::After(this, FirstTouch, [this, i] {
            if (i < landings.size()) AudioController::PlayOnce(landings[i]);
        });
        co_await Seconds(LetterPause);
    }
}

}
