#pragma once
#include "engine/objects/authored/DataAsset.h"
#include "tessary/Tessary.h"

namespace engine {
class MeshRenderer;
class Sprite;
}

namespace Tessary::Dollhouse {

/// How a wall or a floor is papered: a colour that runs from bottom to top, a repeated pattern, a baseboard.
class WallpaperData : public engine::DataAsset {
public:
    /// `tiling` is how often the pattern repeats to the right and upwards, then where it begins. A surface on
    /// which it does not repeat at all is switched off.
    void SetWallpaper(engine::MeshRenderer& surface, engine::vec4 tiling) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    Asset<engine::Sprite> wallSprite;
    /// Mirrors every second column of the pattern.
    bool flipTexture = false;
    engine::Color topColor;
    engine::Color bottomColor;
    /// The colours lie over the pattern.
    bool colorOnTop = false;
    /// How much of the wall, from each end, is in one colour.
    float topColorOffset = 0;
    float bottomColorOffset = 0;
    Asset<engine::Sprite> baseboardSprite;
    /// Its share of the wall.
    float baseboardHeight = 0;
};

}
