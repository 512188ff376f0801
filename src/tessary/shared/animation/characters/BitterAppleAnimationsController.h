#pragma once
#include "tessary/shared/animation/characters/NpcAnimationsControllerWithDirections.h"

namespace Tessary::Shared {

enum class AppleAnim {
    Idle,
    SpecialPower,
    EvilExcitement,
    Unhappy,
    HitLeft,
    HitRight,
    Appear,
    JumpStartEnd,
    Jump,
    EvilExcitement2,
    Idle2
};

class BitterAppleAnimationsController : public NpcAnimationsControllerWithDirections<AppleAnim> {};

}
