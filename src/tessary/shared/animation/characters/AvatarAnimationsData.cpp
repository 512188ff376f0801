#include "tessary/shared/animation/characters/AvatarAnimationsData.h"

#include "engine/sound/AudioClip.h"

namespace Tessary::Shared {

namespace {

const engine::RegisteredData<AvatarAnimationsData> registered{"AvatarAnimationsData"};

}

template class AnimationsData<AvatarAnim, AvatarAnimBundle, AvatarAnimationReference>;

void AvatarSfx::Fields(engine::FieldVisitor& field) {
    field("avatarType", avatarType);
    field("sfxList", sfxList);
}

std::span<const Asset<engine::AudioClip>> AvatarAnimationReference::SfxOf(
    Tessary::AvatarType avatarType) const {
    for (const AvatarSfx& sfx : sfxList)
        if (sfx.avatarType == avatarType) return sfx.sfxList;
    return {};
}

void AvatarAnimationReference::Fields(engine::FieldVisitor& field) {
    SpineAnimationReference::Fields(field);
    field("sfxList", sfxList);
}

}
