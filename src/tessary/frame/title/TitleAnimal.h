#pragma once
#include "tessary/Tessary.h"

namespace engine { class AudioClip; class SkeletonRenderer; }

namespace Tessary::Shared {

/// An animal on the title screen. It idles in its own way and jumps for joy when it is tapped.
class TitleAnimal : public Component {
public:
    void Jump();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Routine JumpAndLand();
    Routine Idle();

    Ref<engine::SkeletonRenderer> skeleton;
    Asset<engine::AudioClip> hello;
    Asset<engine::AudioClip> landing;
    RoutineHandle jumping;
};

}
