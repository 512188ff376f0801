#pragma once
#include "tessary/shared/animation/characters/NpcAnimationsControllerWithDirections.h"

namespace Tessary::Shared {

enum class AlienAnim {
    Idle,
    SpecialPower,
    EvilExcitement,
    Unhappy,
    TeleportUp,
    TeleportDown,
    UnhappyHit,
    Appear,
    Jump
};

class AnnoyingAlienAnimationsController : public NpcAnimationsControllerWithDirections<AlienAnim> {
public:
    /// For effects that follow the head.
    const std::string& HeadBone() const { return headBone; }

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string headBone;
};

}
