#include "tessary/shared/animation/characters/AnimalAnimationsData.h"

#include "engine/sound/AudioClip.h"

namespace Tessary::Shared {

namespace {

const engine::RegisteredData<AnimalAnimationsData> registered{"AnimalAnimationsData"};

}

template class AnimationsData<AnimalAnim, AnimalAnimBundle, AnimalAnimationReference>;

std::span<const Asset<engine::AudioClip>> AnimalAnimationReference::Sfx() const {
    return sfx;
}

void AnimalAnimationReference::Fields(engine::FieldVisitor& field) {
    SpineAnimationReference::Fields(field);
    field("sfx", sfx);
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
