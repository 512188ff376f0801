#include "tessary/dollhouse/rooms/WallpaperData.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"

namespace Tessary::Dollhouse {

using engine::PropertyId;
using engine::vec4;

namespace {

const engine::RegisteredData<WallpaperData> registered{"WallpaperData"};

constexpr std::string_view WALLPAPER_SHADER = "Custom/WallpaperWithGradient";

const PropertyId wallpaperTextureId("_TopTex");
const PropertyId wallpaperTilingId("_TopTex_ST");
const PropertyId flipTextureId("_Flip");
const PropertyId topColorId("_ColorTop");
const PropertyId bottomColorId("_ColorBottom");
const PropertyId topColorOffsetId("_OffsetTop");
const PropertyId bottomColorOffsetId("_OffsetBottom");
const PropertyId colorOnTopId("_ColorFlip");
const PropertyId baseboardTextureId("_BottomTex");
const PropertyId baseboardTilingId("_BottomTex_ST");
const PropertyId baseboardHeightId("_BottomHeight");

}

void WallpaperData::Fields(engine::FieldVisitor& field) {
    field("wallSprite", wallSprite);
    field("flipTexture", flipTexture);
    field("topColor", topColor);
    field("bottomColor", bottomColor);
    field("colorOnTop", colorOnTop);
    field("topColorOffset", topColorOffset);
    field("bottomColorOffset", bottomColorOffset);
    field("baseboardSprite", baseboardSprite);
    field("baseboardHeight", baseboardHeight);
}

void WallpaperData::SetWallpaper(engine::MeshRenderer& surface, vec4 tiling) const {
    if (tiling.x == 0) return surface.Object().SetActive(false);

    // One material for the whole house; what differs belongs to the renderers.
    static const Asset<engine::Material> material = engine::Material::WithShader(WALLPAPER_SHADER);
    surface.material = material;
    engine::Properties& look = surface.properties;
    if (wallSprite) {
        look.Set(wallpaperTextureId, wallSprite);
        look.Set(wallpaperTilingId, tiling);
    }
    look.Set(flipTextureId, flipTexture ? 1.0f : 0.0f);
    look.Set(topColorId, topColor);
    look.Set(bottomColorId, bottomColor);
    look.Set(topColorOffsetId, topColorOffset);
    look.Set(bottomColorOffsetId, bottomColorOffset);
    look.Set(colorOnTopId, colorOnTop ? 1.0f : 0.0f);
    if (baseboardSprite) {
        look.Set(baseboardTextureId, baseboardSprite);
        look.Set(baseboardTilingId, vec4(tiling.x, 1, tiling.z, tiling.w));
    }
    look.Set(baseboardHeightId, baseboardHeight);
}

}
