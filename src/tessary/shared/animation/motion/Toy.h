#pragma once
#include "quillory/base/touch/IClickable.h"
#include "tessary/shared/animation/motion/Wobble.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Shared {

/// A thing that has nothing to do but to answer a tap: it wobbles, with its sound.
class Toy : public Wobble, public Quillory::IClickable {
public:
    bool CanClick() const override { return IsEnabled(); }
    /// At the first touch: a small child presses long.
    void OnClickStart(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

private:
    /// Heard in turn.
    std::vector<Asset<engine::AudioClip>> sfxList;
    std::size_t nextSfx = 0;
};

}
