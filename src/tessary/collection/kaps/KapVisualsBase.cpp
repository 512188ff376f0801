#include "tessary/collection/kaps/KapVisualsBase.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/collection/kaps/KapColorIcon.h"
#include "tessary/collection/kaps/KapVisualsController.h"

using engine::Tween;

namespace Tessary::Collection {

namespace {

void Disable(KapColorIcon* slot) {
    if (!slot) return;
    slot->ResetBackgroundMaterial();
    slot->Object().SetActive(false);
}

}

void OffsetAndScale::Fields(engine::FieldVisitor& field) {
    field("offset", offset);
    field("eggOffsetY", eggOffsetY);
    field("scale", scale);
}

void AnimalOffsetAndScale::Fields(engine::FieldVisitor& field) {
    OffsetAndScale::Fields(field);
    field("species", species);
}

void KapVisualsBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("defaultAnimalOffsetAndScale", defaultAnimalOffsetAndScale);
    field("animalOffsetsAndScales", animalOffsetsAndScales);
    field("centerColorIcon", centerColorIcon);
    field("leftColorIcon", leftColorIcon);
    field("rightColorIcon", rightColorIcon);
}

void KapVisualsBase::OnWake() {
    if (!HasGlow()) return;
    initGlowColor = GlowColor();
    SetGlowAlpha(0);
}

KapVisualsController& KapVisualsBase::Controller() {
    return *KapVisualsController::Instance;
}

void KapVisualsBase::SetVisuals(const AnimalData& animal, KapType, bool) {
    if (animal.IsUniversal()) {
        SetUniversalFrame(animal.CustomKapFrameSprite);
    } else {
        SetColorsFrame(animal.ColorTypes);
    }
}

const OffsetAndScale& KapVisualsBase::PlacementOf(AnimalSpeciesType species) const {
    for (const AnimalOffsetAndScale& placement : animalOffsetsAndScales)
        if (placement.species == species) return placement;
    return defaultAnimalOffsetAndScale;
}

// --- signs of the colours -----------------------------------------------------------------------------

std::vector<Ref<KapColorIcon>> KapVisualsBase::ColorIcons() const {
    std::vector<Ref<KapColorIcon>> icons{centerColorIcon, leftColorIcon, rightColorIcon};
    std::erase_if(icons, [](const Ref<KapColorIcon>& icon) { return !icon; });
    return icons;
}

void KapVisualsBase::SetUniversalColorIcon() {
    if (centerColorIcon) {
        centerColorIcon->ResetBackgroundMaterial();
        centerColorIcon->SetBackgroundImage(Controller().CenterSlotRainbowSprite());
        centerColorIcon->EnableIconImage(false);
        centerColorIcon->Object().SetActive(true);
    }
    Disable(leftColorIcon.Get());
    Disable(rightColorIcon.Get());
}

void KapVisualsBase::SetColorIcons(std::span<const TileColorType> colorTypes) {
    if (colorTypes.size() > 1) {
        Disable(centerColorIcon.Get());
        ShowColor(leftColorIcon.Get(), colorTypes[0]);
        ShowColor(rightColorIcon.Get(), colorTypes[1]);
        return;
    }
    if (centerColorIcon) centerColorIcon->SetBackgroundImage(Controller().CenterSlotDefaultSprite());
    if (!colorTypes.empty()) ShowColor(centerColorIcon.Get(), colorTypes[0]);
    Disable(leftColorIcon.Get());
    Disable(rightColorIcon.Get());
}

void KapVisualsBase::ShowColor(KapColorIcon* slot, TileColorType color) const {
    const auto room = DollhouseRoomTypeHelper::TryGetRoomType();
    if (!slot || !room) return;
    const Asset<engine::Sprite> icon = Controller().TryGetIcon(*room, color);
    if (!icon) return;
    slot->SetIconImage(icon);
    slot->EnableIconImage(true);
    slot->SetBackgroundMaterial(Controller().GetKapFrameMaterial(color));
    slot->Object().SetActive(true);
}

// --- glow ---------------------------------------------------------------------------------------------

void KapVisualsBase::ShowGlow(float time, float delay) {
    if (!HasGlow()) return;
    glowTweenId.Cancel();
    SetGlowAlpha(time > 0 ? 0 : 1);
    if (time > 0) FadeGlow(0, 1, time, delay, {});
}

void KapVisualsBase::HideGlow(float time, float delay, Action callback) {
    if (!HasGlow()) return;
    glowTweenId.Cancel();
    if (time > 0) {
        FadeGlow(1, 0, time, delay, std::move(callback));
    } else {
        SetGlowAlpha(0);
        callback();
    }
}

void KapVisualsBase::FadeGlow(float from, float to, float time, float delay, Action callback) {
    glowTweenId = Tween::Value<float>(this, from, to, time, {this, &KapVisualsBase::SetGlowAlpha},
                                      {.delay = delay, .onEnd = std::move(callback)});
}

void KapVisualsBase::SetGlowAlpha(float alpha) {
    if (HasGlow()) OnSetGlowColor(initGlowColor.WithAlpha(initGlowColor.a * alpha));
}

void KapVisualsBase::FadeInAnimal(float time) {
    Tween::Value<float>(this, 0, 1, time, {this, &KapVisualsBase::SetAnimalVisibilityFraction});
}

}
