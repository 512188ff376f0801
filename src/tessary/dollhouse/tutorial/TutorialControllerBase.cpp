#include "tessary/dollhouse/tutorial/TutorialControllerBase.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/hints/HintHand.h"

using engine::Image;
using engine::SpriteMask;
using engine::Tween;
using Tessary::Shared::UI::HintHand;

namespace Tessary::Dollhouse {

void TutorialControllerBase::Fields(engine::FieldVisitor& field) {
    LessonStage::Fields(field);
    field("overlayMaterial", overlayMaterial);
    field("rectangleMask", rectangleMask);
}

void TutorialControllerBase::OnWake() {
    LessonStage::OnWake();
    initBgOverlayColor = backgroundOverlay->GetColor();
}

void TutorialControllerBase::OnUpdate() {
    for (const Follower& follower : followers)
        if (follower.mask && follower.followed) UpdateMask(*follower.followed, *follower.mask);
}

// --- the hand ----------------------------------------------------------------------------------------------

void TutorialControllerBase::PointAt(const Shared::UI::HintPosSettings& target, Ref<engine::Camera> camera,
                                     bool withPoof, const Shared::UI::HintPace& pace) {
    hintHand->SetScreenSpaceOverlay();
    hintHand->InitTapHint(target, camera, pace);
    hintHand->Appear(true, withPoof);
}

void TutorialControllerBase::HideHintHand(bool instant) {
    hintHand->Hide(instant);
}

// --- the overlay -------------------------------------------------------------------------------------------

Routine TutorialControllerBase::OverlayAppears(float time) {
    if (backgroundOverlay->Object().IsActive()) co_return;
    SetOverlayAlpha(0);
    ShowOverlay(time);
    co_await Seconds(time);
}

Routine TutorialControllerBase::OverlayHides(float time) {
    HideOverlay(time);
    co_await Seconds(time);
}

void TutorialControllerBase::SetOverlayAlpha(float value) {
    LessonStage::SetOverlayAlpha(value);
    backgroundOverlay->SetColor(initBgOverlayColor.WithAlpha(initBgOverlayColor.a * value));
    for (const auto& copy : overlayImages)
        if (copy) SetUIOverlayAlpha(*copy, value);
}

// --- elements of the interface -----------------------------------------------------------------------------

void TutorialControllerBase::SetUIOverlayAlpha(Image& copy, float value) {
    copy.SetColor(engine::Color().WithAlpha(value));
}

Image* TutorialControllerBase::AddUIOverlay(SceneObject& element, float time) {
    const auto* original = element.Find<Image>();
    if (!original) return nullptr;

    SceneObject& object = SceneObject::Create("Overlay_" + element.name, &element);
    object.SetPlacement({.anchorMin = vec2(0), .anchorMax = vec2(1), .sizeDelta = vec2(0)});
    auto& copy = object.Add<Image>();
    copy.SetSprite(original->GetSprite());
    copy.SetKeepsAspect(original->KeepsAspect());
    copy.SetType(original->GetType());
    copy.SetFillAmount(original->FillAmount());
    copy.material = overlayMaterial;
    copy.catchesTouches = false;
    if (time > 0) {
        // It follows the overlay once it has appeared.
        Tween::Value<float>(&copy, 0, 1, time,
                            {&copy, [&copy](float value) { SetUIOverlayAlpha(copy, value); }},
                            {.onEnd = {this, [this, shown = Ref(copy)] { overlayImages.push_back(shown); }}});
    } else {
        SetUIOverlayAlpha(copy, OverlayStrength());
        overlayImages.emplace_back(copy);
    }
    return &copy;
}

void TutorialControllerBase::RemoveUIOverlay(Image& copy, float time) {
    std::erase(overlayImages, &copy);
    Tween::CancelAll(copy);
    Tween::Value<float>(&copy, OverlayStrength(), 0, time,
                        {&copy, [&copy](float value) { SetUIOverlayAlpha(copy, value); }},
                        {.onEnd = {&copy, [&copy] { copy.Object().Destroy(); }}});
}

Image* TutorialControllerBase::AddButtonOverlay(Shared::UI::ButtonBase& button, float time) {
    button.EnableInteraction(false);
    return AddUIOverlay(button.Object(), time);
}

void TutorialControllerBase::RemoveButtonOverlay(Shared::UI::ButtonBase& button, Image& copy, float time) {
    button.EnableInteraction(true);
    RemoveUIOverlay(copy, time);
}

// --- holes -------------------------------------------------------------------------------------------------

SpriteMask& TutorialControllerBase::CreateSpriteMask(vec3 position, vec2 size) {
    SceneObject& object = SceneObject::Create("Mask", backgroundOverlay->Object().Parent());
    object.SetPosition(position);
    object.SetLocalScale(vec3(size / rectangleMask->size.x, 0));
    auto& mask = object.Add<SpriteMask>();
    mask.sprite = rectangleMask;
    return mask;
}

SpriteMask* TutorialControllerBase::TryCreateSpriteMask(SceneObject& shown) {
    const auto* renderer = shown.Find<engine::SpriteRenderer>();
    if (!renderer) return nullptr;
    SceneObject& object = SceneObject::Create("Mask_" + shown.name, backgroundOverlay->Object().Parent());
    auto& mask = object.Add<SpriteMask>();
    mask.sprite = renderer->sprite;
    UpdateMask(shown, object);
    return &mask;
}

void TutorialControllerBase::UpdateMask(const SceneObject& followed, SceneObject& mask) {
    mask.SetPosition(followed.Position());
    mask.SetLocalScale(followed.LocalScale());
}

void TutorialControllerBase::AddMaskToUpdate(SceneObject& followed, SpriteMask& mask) {
    followers.push_back({mask.Object(), followed});
}

void TutorialControllerBase::RemoveMask(SpriteMask& mask) {
    std::erase_if(followers, [&](const Follower& follower) { return follower.mask == &mask.Object(); });
}

}
