#pragma once
#include "engine/drawing/Material.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

/// How a lesson darkens the level and lets things glow. Whatever stands before its overlay follows it.
class LessonLight {
public:
    virtual ~LessonLight() = default;
    /// From the start of a lesson to its end.
    virtual bool IsTutorialActive() const = 0;
    /// As dark as it is now.
    virtual engine::Color OverlayColor() const = 0;
    /// The overlay grows or fades.
    Event<> OnChanged;

    virtual const Asset<engine::Material>& HighlightOverlayMaterial() const = 0;
};

}
