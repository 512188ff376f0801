#pragma once
#include "engine/drawing/Material.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

/// With what a lesson darkens the level and lets things glow. Whatever it covers draws its own layers with
/// it.
class LessonLight {
public:
    virtual ~LessonLight() = default;
    /// From the start of a lesson to its end.
    virtual bool IsTutorialActive() const = 0;
    /// How dark the overlay is now.
    virtual float OverlayAlpha() const = 0;

    virtual const Asset<engine::Material>& OverlayMaterial() const = 0;
    virtual const Asset<engine::Material>& SpriteOverlayMaterial() const = 0;
    virtual const Asset<engine::Material>& SpineOverlayMaterial() const = 0;
    virtual const Asset<engine::Material>& HighlightOverlayMaterial() const = 0;
};

}
