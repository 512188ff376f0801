#include "tessary/collection/kaps/KapVisualsUI.h"

#include "engine/animation/SkeletonGraphic.h"
#include "engine/log/Log.h"
#include "engine/ui/Image.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/collection/kaps/KapColorIcon.h"
#include "tessary/collection/kaps/KapVisualsController.h"
#include "tessary/shared/animation/AnimationsManager.h"

using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Collection {

namespace {
const engine::Registered<KapVisualsUI> registered{"KapVisualsUI"};
}

void KapVisualsUI::Fields(engine::FieldVisitor& field) {
    KapVisualsBase::Fields(field);
    field("animalSkeletonGraphic", animalSkeletonGraphic);
    field("animateSkeleton", animateSkeleton);
    field("eggImage", eggImage);
    field("glow", glow);
    field("kapFrameImage", kapFrameImage);
    field("universalKapFrameImage", universalKapFrameImage);
    field("extraKapFrames", extraKapFrames);
}

void KapVisualsUI::OnWake() {
    KapVisualsBase::OnWake();
    if (!initUniversalKapFrame && universalKapFrameImage)
        initUniversalKapFrame = universalKapFrameImage->GetSprite();
}

// --- what looks out -----------------------------------------------------------------------------------

void KapVisualsUI::SetVisuals(const AnimalData& animal, KapType type, bool newSetPose) {
    KapVisualsBase::SetVisuals(animal, type, newSetPose);
    setPose = newSetPose;
    animalKey = animal.FullKey();
    animalSkinName = AnimalManager::GetAnimalSkinName(animal);

    const OffsetAndScale& placement = PlacementOf(animal.Species);
    SceneObject& body = animalSkeletonGraphic->Object();
    body.SetAnchoredPosition(vec2(placement.offset));
    body.SetLocalScale(vec3(placement.scale));
    if (eggImage) {
        SceneObject& egg = eggImage->Object();
        eggImage->SetSprite(animal.EggSprite);
        egg.SetAnchoredPosition({egg.Placement().anchoredPosition.x, placement.eggOffsetY});
    }
    SetType(type);
}

void KapVisualsUI::SetType(KapType type) {
    if (eggImage) eggImage->SetEnabled(type == KapType::Egg);
    animalSkeletonGraphic->SetEnabled(type == KapType::Adult);
    if (type == KapType::Adult) ShowAnimal();
}

void KapVisualsUI::ShowAnimal() {
    const auto body = AnimalManager::Instance->GetSkeletonData(animalKey);
    animalSkeletonGraphic->rig = body->SkeletonDataAsset();
    animalSkeletonGraphic->initialSkin = animalSkinName;
    animalSkeletonGraphic->Initialize(true);
    animalSkeletonGraphic->updatesItself = animateSkeleton;
    animController = Shared::AnimationsManager::Instance->GetAnimalAnimationsController(
        body->Species(), *animalSkeletonGraphic);
    if (animateSkeleton) {
        PlayIdleAnimation();
    } else if (setPose) {
        SetPose();
    }
}

void KapVisualsUI::PlayIdleAnimation() {
    animController->PlayAnimation(AnimalAnimBundle::Idle, false,
                                  Action(this, &KapVisualsUI::PlayIdleAnimation));
}

void KapVisualsUI::PlayHappyAnimation() {
    if (animateSkeleton && animController) {
        animController->PlayAnimation(AnimalAnimBundle::Happy, false,
                                      Action(this, &KapVisualsUI::PlayIdleAnimation));
    } else {
        engine::Log::Warning("Can't animate skeleton");
    }
}

void KapVisualsUI::SetPose() {
    animController->PlayAnimation(AnimalAnimBundle::Pose, false);
}

void KapVisualsUI::SetAnimalVisibilityFraction(float fraction) {
    animalSkeletonGraphic->SetColor(engine::Color().WithAlpha(fraction));
}

// --- frame and glow -----------------------------------------------------------------------------------

void KapVisualsUI::SetUniversalFrame(const Asset<engine::Sprite>& customFrame) {
    if (!initUniversalKapFrame) initUniversalKapFrame = universalKapFrameImage->GetSprite();
    kapFrameImage->Object().SetActive(false);
    universalKapFrameImage->Object().SetActive(true);
    universalKapFrameImage->SetSprite(customFrame ? customFrame : initUniversalKapFrame);
    CopyToExtraFrames(*universalKapFrameImage);
    SetUniversalColorIcon();
}

void KapVisualsUI::SetColorsFrame(std::span<const TileColorType> colorTypes) {
    universalKapFrameImage->Object().SetActive(false);
    kapFrameImage->Object().SetActive(true);
    kapFrameImage->material = Controller().GetKapFrameMaterial(colorTypes);
    CopyToExtraFrames(*kapFrameImage);
    SetColorIcons(colorTypes);
}

void KapVisualsUI::ResetVisuals() {
    kapFrameImage->material = nullptr;
    universalKapFrameImage->SetSprite(initUniversalKapFrame);
    CopyToExtraFrames(*kapFrameImage);
}

void KapVisualsUI::CopyToExtraFrames(const engine::Image& frame) {
    for (const auto& copy : extraKapFrames) {
        copy->SetSprite(frame.GetSprite());
        copy->material = frame.material;
    }
}

SceneObject& KapVisualsUI::KapFrameRect() const {
    return kapFrameImage->Object();
}

engine::Color KapVisualsUI::GlowColor() const {
    return glow->GetColor();
}
void KapVisualsUI::OnSetGlowColor(const engine::Color& color) {
    glow->SetColor(color);
}

// --- highlight ----------------------------------------------------------------------------------------

void KapVisualsUI::SetHighlightMaterial(const Asset<engine::Material>& material) {
    for (const auto& icon : ColorIcons()) icon->SetHighlightMaterial(material);
}
void KapVisualsUI::EnableHighlight(bool enable) {
    for (const auto& icon : ColorIcons()) icon->EnableHighlight(enable);
}
void KapVisualsUI::SetHighlightAlpha(float alpha) {
    for (const auto& icon : ColorIcons()) icon->SetHighlightAlpha(alpha);
}

}
