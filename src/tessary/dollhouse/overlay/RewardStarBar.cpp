#include "tessary/dollhouse/overlay/RewardStarBar.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/text/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Ease;
using engine::Tween;
using Tessary::Shared::AnimationsHelper::Scale;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<RewardStarBar> registered{
    engine::Registered<RewardStarBar>("RewardStarBar")
        .Calls("PlayCollectParticles", &RewardStarBar::PlayCollectParticles)};
}

void RewardStarBar::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("starTarget", starTarget);
    field("barFill", barFill);
    field("barText", barText);
    field("rewardImage", rewardImage);
    field("collectParticles", collectParticles);
    field("collectSfxList", collectSfxList);
}

void RewardStarBar::Show(float time, float delay) {
    if (IsShown() || isRetired) return;
    Object().SetActive(true);
    Scale(Object(), scaling, vec3(1), time, {.delay = delay, .easing = Ease::OutBack});
}

void RewardStarBar::Hide(float time, float delay, Action callback) {
    const Action onEnd(this, [this, callback] {
        callback();
        Object().SetActive(false);
    });
    Scale(Object(), scaling, vec3(0), time, {.delay = delay, .easing = Ease::OutSine, .onEnd = onEnd});
}

void RewardStarBar::Retire(float time) {
    isRetired = true;
    Hide(time, 0);
}

void RewardStarBar::SetBarFillAmount(float fraction) {
    filling.Cancel();
    barFill->Object().SetRectSize({fraction * BAR_MAX_WIDTH, barFill->Object().LocalRect().size.y});
}

void RewardStarBar::AnimateToFillAmount(float fraction, Action onComplete) {
    if (!Object().IsActiveInHierarchy()) {
        SetBarFillAmount(fraction);
        return onComplete();
    }
    filling =
        Tween::Resize(barFill->Object(), {fraction * BAR_MAX_WIDTH, barFill->Object().LocalRect().size.y},
                      BAR_FILL_TIME, {.onEnd = std::move(onComplete)});
}

void RewardStarBar::SetBarTextAmount(int amount, int requiredTotal) {
    barText->SetText(std::to_string(amount) + "/" + std::to_string(requiredTotal));
}

void RewardStarBar::SetRewardSprite(Asset<engine::Sprite> sprite, float scaleMultiplier) {
    rewardImage->SetSprite(std::move(sprite));
    rewardImage->Object().SetLocalScale(vec3(scaleMultiplier));
}

SceneObject& RewardStarBar::TakeOutReward() const {
    SceneObject& shown = rewardImage->Object();
    SceneObject& copy = engine::Instantiate(shown, Object().Parent());
    copy.SetPosition(shown.Position());
    return copy;
}

void RewardStarBar::PlayCollectParticles() {
    collectParticles->Play();
    Shared::AudioController::PlayRandomSound(collectSfxList);
}

}
