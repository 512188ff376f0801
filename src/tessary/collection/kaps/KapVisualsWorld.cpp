#include "tessary/collection/kaps/KapVisualsWorld.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/collection/kaps/KapVisualsController.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<KapVisualsWorld> registered{"KapVisualsWorld"};
}

void KapVisualsWorld::Fields(engine::FieldVisitor& field) {
    KapVisualsBase::Fields(field);
    field("animalSkeletonAnimation", animalSkeletonAnimation);
    field("kapFrame", kapFrame);
    field("universalKapFrame", universalKapFrame);
    field("extraKapFrames", extraKapFrames);
    field("defaultKapFrameMaterial", defaultKapFrameMaterial);
    field("maskTransform", maskTransform);
    field("glow", glow);
    field("extraGlow", extraGlow);
}

void KapVisualsWorld::OnWake() {
    KapVisualsBase::OnWake();
    if (!initUniversalKapFrame && universalKapFrame) initUniversalKapFrame = universalKapFrame->sprite;
}

// --- the animal ---------------------------------------------------------------------------------------

void KapVisualsWorld::SetVisuals(const AnimalData& animal, KapType type, bool setPose) {
    KapVisualsBase::SetVisuals(animal, type, setPose);
    if (!animalSkeletonAnimation) return;
    SceneObject& body = animalSkeletonAnimation->Object();
    body.SetActive(type == KapType::Adult);
    if (type != KapType::Adult) return;
    animalSkeletonAnimation->rig =
        AnimalManager::Instance->GetSpeciesSkeletonData(animal.Species)->SkeletonDataAsset();
    animalSkeletonAnimation->initialSkin = AnimalManager::GetAnimalSkinName(animal);
    animalSkeletonAnimation->Initialize(true);
    const OffsetAndScale& placement = PlacementOf(animal.Species);
    body.SetLocalPosition(placement.offset);
    body.SetLocalScale(vec3(placement.scale));
}

void KapVisualsWorld::SetAnimalVisibilityFraction(float fraction) {
    if (animalSkeletonAnimation) animalSkeletonAnimation->SetColor(engine::Color().WithAlpha(fraction));
}

void KapVisualsWorld::ResetMaskTransform() {
    maskTransform->SetLocalScale(vec3(0));
}

void KapVisualsWorld::ShowMaskTransform(float time, Action callback) {
    engine::Tween::Scale(*maskTransform, {3, 3, 1}, time,
                         {.easing = engine::Ease::InQuad, .onEnd = std::move(callback)});
}

// --- frame and glow -----------------------------------------------------------------------------------

void KapVisualsWorld::SetUniversalFrame(const Asset<engine::Sprite>& customFrame) {
    if (!initUniversalKapFrame && universalKapFrame) initUniversalKapFrame = universalKapFrame->sprite;
    if (kapFrame) kapFrame->Object().SetActive(false);
    if (universalKapFrame) {
        universalKapFrame->Object().SetActive(true);
        universalKapFrame->sprite = customFrame ? customFrame : initUniversalKapFrame;
    }
    CopyToExtraFrames(universalKapFrame.Get());
    SetUniversalColorIcon();
}

void KapVisualsWorld::SetColorsFrame(std::span<const TileColorType> colorTypes) {
    if (universalKapFrame) universalKapFrame->Object().SetActive(false);
    if (kapFrame) {
        kapFrame->Object().SetActive(true);
        kapFrame->material = Controller().GetKapFrameMaterial(colorTypes);
    }
    CopyToExtraFrames(kapFrame.Get());
    SetColorIcons(colorTypes);
}

void KapVisualsWorld::ResetVisuals() {
    if (kapFrame) kapFrame->material = defaultKapFrameMaterial;
    if (universalKapFrame) universalKapFrame->sprite = initUniversalKapFrame;
    CopyToExtraFrames(nullptr);
}

void KapVisualsWorld::CopyToExtraFrames(const engine::SpriteRenderer* frame) {
    for (const auto& copy : extraKapFrames) {
        copy->sprite = frame ? frame->sprite : nullptr;
        copy->material = frame ? frame->material : defaultKapFrameMaterial;
    }
}

void KapVisualsWorld::EnableGlow(bool enable) {
    if (glow) glow->Object().SetActive(enable);
}
engine::Color KapVisualsWorld::GlowColor() const {
    return glow->GetColor();
}
void KapVisualsWorld::OnSetGlowColor(const engine::Color& color) {
    glow->SetColor(color);
    if (extraGlow) extraGlow->SetColor(color);
}

}
