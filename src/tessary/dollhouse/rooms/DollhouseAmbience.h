#pragma once
#include "tessary/dollhouse/items/DollhouseIdleItemBase.h"

namespace engine {
class AudioClip;
}
namespace Tessary::Shared {
class AudioObject;
}

namespace Tessary::Dollhouse {

/// What a place sounds like when nobody does anything there. A locked room is silent.
class DollhouseAmbience : public DollhouseIdleItemBase {
public:
    void Init(bool isLocked) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Asset<engine::AudioClip> sfx;
    float sfxVolume = 1;

    Ref<Shared::AudioObject> playing;
};

}
