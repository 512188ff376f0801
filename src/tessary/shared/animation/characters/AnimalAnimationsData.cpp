#include "tessary/shared/animation/characters/AnimalAnimationsData.h"

#include <algorithm>

#include "engine/sound/AudioClip.h"

namespace Tessary::Shared {

namespace {

const engine::RegisteredData<AnimalAnimationsData> registered{"AnimalAnimationsData"};

}

template class AnimationsData<AnimalAnim, AnimalAnimBundle, AnimalAnimationReference>;

void SpeciesSfx::Fields(engine::FieldVisitor& field) {
    field("species", species);
    field("sfxList", sfxList);
}

std::span<const Asset<engine::AudioClip>> AnimalAnimationReference::SfxOf(AnimalSpeciesType species) const {
    const auto own = std::ranges::find(voices, species, &SpeciesSfx::species);
    return own == voices.end() ? sfx : own->sfxList;
}

void AnimalAnimationReference::Fields(engine::FieldVisitor& field) {
    SpineAnimationReference::Fields(field);
    field("sfx", sfx);
    field("voices", voices);
}

void AnimalAnimSequence::Fields(engine::FieldVisitor& field) {
    field("anim", anim);
    field("repeatCount", repeatCount);
}

void AnimalAnimSequenceList::Fields(engine::FieldVisitor& field) {
    field("delay", delay);
    field("sequenceList", sequenceList);
}

}
