#include "tessary/dollhouse/items/animation/ItemAnimationsBase.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

void ItemAnimationsBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sfxVolume", sfxVolume);
}

// --- what is missing ---------------------------------------------------------------------------------

namespace {

/// Of the texts that name clips or animations, those that nobody knows.
class UnknownNames : public engine::FieldVisitor {
public:
    UnknownNames(const SceneObject& item, std::vector<std::string>& faults)
        : animators(item.FindAllInChildren<engine::Animator>(true)),
          skeletons(item.FindAllInChildren<engine::SkeletonRenderer>(true)),
          faults(faults) {}

private:
    void Visit(const char* name, const engine::FieldType& type, void* value) override {
        using enum engine::FieldType::Kind;
        if (type.kind == Record) type.visitRecord(value, *this);
        if (type.kind == List)
            for (std::size_t i = 0; i < type.count(value); ++i)
                Visit(name, type.element(), type.at(value, i));
        if (type.kind != Text || std::string_view(name).find("nim") == std::string_view::npos) return;
        const std::string& text = *static_cast<const std::string*>(value);
        if (!text.empty() && !IsKnown(text)) faults.push_back(name + (": there is no \"" + text + "\""));
    }
    bool IsKnown(const std::string& animation) const {
        return std::ranges::any_of(animators, [&](auto* one) { return one->Length(animation) > 0; }) ||
               std::ranges::any_of(skeletons, [&](auto* one) { return one->Duration(animation) > 0; });
    }

    std::vector<engine::Animator*> animators;
    std::vector<engine::SkeletonRenderer*> skeletons;
    std::vector<std::string>& faults;
};

}

void ItemAnimationsBase::FindFaults(std::vector<std::string>& faults) {
    UnknownNames names(Object(), faults);
    Fields(names);
}

// --- sounds ------------------------------------------------------------------------------------------

void ItemAnimationsBase::PlaySfx(const Sfx& sfx) const {
    Shared::AudioController::PlaySoundAt(sfx, Object(), sfxVolume);
}

void ItemAnimationsBase::PlayRandomSfx(const SfxList& sfxList) const {
    if (!sfxList.empty()) PlaySfx(engine::Random::Pick(sfxList));
}

void ItemAnimationsBase::Keep(KeptSound& sound, const Sfx& sfx, bool loop, float fadeInTime) const {
    Silence(sound);
    if (!sfx) return;
    sound = Shared::AudioController::PlaySoundOnObject(sfx, &Object(),
                                                       {.spatial = true,
                                                        .loop = loop,
                                                        .fadeInTime = fadeInTime,
                                                        .volume = sfxVolume,
                                                        .returnToPoolAfter = false});
}

void ItemAnimationsBase::Silence(KeptSound& sound, float fadeOutTime) {
    if (sound) sound->StopAndReturnToPool(fadeOutTime);
    sound = nullptr;
}

}
