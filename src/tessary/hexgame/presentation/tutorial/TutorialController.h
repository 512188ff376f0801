#pragma once
#include "engine/drawing/Material.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

/// Darkens the board and lifts what a tutorial speaks of.
class TutorialController : public Component {
public:
    /// What tutorial objects draw their dimming layers and their glow with.
    const Asset<engine::Material>& OverlayMaterial() const { return newOverlayMaterial; }
    const Asset<engine::Material>& HighlightOverlayMaterial() const { return highlightOverlayMaterial; }

private:
    Asset<engine::Material> newOverlayMaterial;
    Asset<engine::Material> highlightOverlayMaterial;
};

}
