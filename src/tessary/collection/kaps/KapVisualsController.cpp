#include "tessary/collection/kaps/KapVisualsController.h"

#include "engine/drawing/Material.h"
#include "engine/log/Log.h"

using engine::PropertyId;

namespace Tessary::Collection {

namespace {

const engine::Registered<KapVisualsController> registered{"KapVisualsController"};

const PropertyId topColorId("_ColorTop");
const PropertyId topColorShadowId("_ColorShadowTop");
const PropertyId bottomColorId("_ColorBot");
const PropertyId bottomColorShadowId("_ColorShadowBot");

}

void KapColors::Fields(engine::FieldVisitor& field) {
    field("colorType", colorType);
    field("color", color);
    field("shadowColor", shadowColor);
}

void KapVisualsController::Fields(engine::FieldVisitor& field) {
    Singleton::Fields(field);
    field("kapColors", kapColors);
    field("allKapIconDataList", allKapIconDataList);
    field("centerSlotDefaultSprite", centerSlotDefaultSprite);
    field("centerSlotRainbowSprite", centerSlotRainbowSprite);
    field("kapFrameMaterial", kapFrameMaterial);
}

engine::Color KapVisualsController::GetColor(TileColorType colorType) const {
    const KapColors* colors = FindColors(colorType);
    return colors ? colors->color : engine::Color();
}

Asset<engine::Sprite> KapVisualsController::TryGetIcon(DollhouseRoomType roomType,
                                                       TileColorType colorType) const {
    return allKapIconDataList ? allKapIconDataList->TryGetIcon(roomType, colorType) : nullptr;
}

Asset<engine::Material> KapVisualsController::GetKapFrameMaterial(std::span<const TileColorType> colorTypes) {
    if (colorTypes.empty()) return kapFrameMaterial;
    Shared::KeyList<TileColorType> key;
    key.AddRange(colorTypes.first(std::min<std::size_t>(colorTypes.size(), 2)));
    Asset<engine::Material>& material = kapFrameMaterialDictionary[key];
    if (material) return material;

    material = kapFrameMaterial->Copy();
    if (const KapColors* bottom = FindColors(key[0])) {
        material->properties.Set(bottomColorId, bottom->color);
        material->properties.Set(bottomColorShadowId, bottom->shadowColor);
    }
    if (const KapColors* top = FindColors(key[key.Count() - 1])) {
        material->properties.Set(topColorId, top->color);
        material->properties.Set(topColorShadowId, top->shadowColor);
    }
    return material;
}

const KapColors* KapVisualsController::FindColors(TileColorType colorType) const {
    for (const KapColors& colors : kapColors)
        if (colors.colorType == colorType) return &colors;
    return nullptr;
}

}
