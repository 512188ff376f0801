#include "tessary/hexgame/popups/LevelCompletedPopupItem.h"

#include <array>

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/audio/AudioController.h"

using Tessary::Shared::AudioController;

namespace Tessary::HexGame {

namespace {
const engine::Registered<LevelCompletedPopupItem> registered{"LevelCompletedPopupItem"};
}

void LevelCompletedPopupItem::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("kaps", kaps);
    field("kapCount", kapCount);
    field("kapsCountText", kapsCountText);
    field("kapAppearSfx", kapAppearSfx);
    field("egg", egg);
    field("eggImage", eggImage);
    field("eggAppearParticles", eggAppearParticles);
    field("eggAppearSfx", eggAppearSfx);
}

void LevelCompletedPopupItem::Init(const Collection::AnimalData& animalData, int newCount) {
    count = newCount;
    isUnlocked = animalData.IsUnlocked;
    for (int i = 0; i < std::min<int>(count, kaps.size()); ++i) {
        kaps[i]->Object().SetActive(true);
        kaps[i]->SetVisuals(animalData, Collection::KapType::Egg, false);
    }
    SetKapsCount(0);
    HideAtOnce(*kapCount, countScaleTweenId);
    HideAtOnce(*egg, eggScaleTweenId);
    if (isUnlocked) eggImage->SetSprite(animalData.EggSprite);
}

void LevelCompletedPopupItem::SetKapsCount(int visibleCount) {
    for (int i = 0; i < std::ssize(kaps); ++i) kaps[i]->Object().SetActive(i < visibleCount);
    kapsCountText->SetText(std::to_string(visibleCount));
}

void LevelCompletedPopupItem::Show(SceneObject& target, engine::TweenSlot& tweenId, float time) {
    target.SetActive(true);
    Shared::AnimationsHelper::Scale(target, tweenId, vec3(1), time);
}

void LevelCompletedPopupItem::HideAtOnce(SceneObject& target, engine::TweenSlot& tweenId) {
    Shared::AnimationsHelper::Scale(target, tweenId, vec3(0), 0);
    target.SetActive(false);
}

Routine LevelCompletedPopupItem::LandEgg() {
    constexpr float DROP_HEIGHT = 90;
    constexpr float WOBBLE_TIME = 0.1f;
    const std::array wobbles{vec3(1.24f, 0.74f, 1), vec3(0.92f, 1.1f, 1), vec3(1.05f, 0.95f, 1), vec3(1)};

    SceneObject& picture = eggImage->Object();
    picture.SetLocalScale(1);
    const vec3 place = egg->LocalPosition();
    egg->SetLocalPosition(place + vec3(0, DROP_HEIGHT, 0));
    engine::Tween::MoveLocal(*egg, place, EGG_APPEAR_TIME, {.easing = engine::Ease::InQuad});
    co_await Seconds(EGG_APPEAR_TIME);
    for (const vec3 scale : wobbles) {
        engine::Tween::Scale(picture, scale, WOBBLE_TIME, {.easing = engine::Ease::OutQuad});
        co_await Seconds(WOBBLE_TIME);
    }
}

float LevelCompletedPopupItem::GetAnimationTime() const {
    const float eggTime = EGG_APPEAR_DELAY + EGG_APPEAR_TIME + DELAY_AFTER_EGG_APPEAR;
    return static_cast<float>(count) * KAP_APPEAR_TIME + (isUnlocked ? eggTime : 0);
}

Routine LevelCompletedPopupItem::Animate() {
    Show(*kapCount, countScaleTweenId, KAP_APPEAR_TIME);
    const double start = engine::Time::Now();
    for (int visible = 1; visible <= count; ++visible) {
        // From the start, so that slow frames don't add up.
        co_await Seconds(start + visible * KAP_APPEAR_TIME - engine::Time::Now());
        SetKapsCount(visible);
        AudioController::PlayOnce(kapAppearSfx);
    }
    if (!isUnlocked) co_return;

    co_await Seconds(EGG_APPEAR_DELAY);
    eggAppearParticles->Play();
    AudioController::PlayOnce(eggAppearSfx);
    Show(*egg, eggScaleTweenId, EGG_APPEAR_TIME);
    Run(LandEgg());
    SetKapsCount(0);
    HideAtOnce(*kapCount, countScaleTweenId);
    co_await Seconds(EGG_APPEAR_TIME + DELAY_AFTER_EGG_APPEAR);
}

}
