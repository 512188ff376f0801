#pragma once
#include "quillory/base/touch/IClickable.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class SkeletonRenderer;
}

namespace Tessary::Start {

/// An animal on the title screen. It idles in its own way and jumps for joy when it is tapped.
class TitleAnimal : public Component, public Quillory::IClickable {
public:
    bool CanClick() const override;
    /// It jumps at the first touch: a small child presses long.
    void OnClickStart(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Routine JumpAndLand();
    Routine Idle();
    void Say(const Asset<engine::AudioClip>& clip);

    Ref<engine::SkeletonRenderer> skeleton;
    /// Heard in turn.
    std::vector<Asset<engine::AudioClip>> hellos;
    std::size_t nextHello = 0;
    Asset<engine::AudioClip> landing;
    RoutineHandle jumping;
};

}
