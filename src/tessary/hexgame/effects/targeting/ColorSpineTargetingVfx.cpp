#include "tessary/hexgame/effects/targeting/ColorSpineTargetingVfx.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/sound/AudioClip.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<ColorSpineTargetingVfx> registered{"ColorSpineTargetingVfx"};
}

void SpineTargetingVfxBase::Fields(engine::FieldVisitor& field) {
    TargetingVfxBase::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("eventCallback", eventCallback);
    field("waitForAnimationToFinish", waitForAnimationToFinish);
}

void SpineTargetingVfxBase::PlayAnimation(const std::string& animation, float callbackDelay,
                                          TargetingMove move, Asset<engine::AudioClip> sfx,
                                          Asset<engine::AudioClip> destroySfx) {
    PlaySfx(sfx);
    hit = {this, [move, destroySfx] {
               if (!move.targetCells.empty()) PlaySfx(destroySfx);
               move.TargetAllCells();
           }};
    skeletonAnimation->Animations().mixTime = 0;
    const auto entry = skeletonAnimation->Animations().Play(animation);
    if (entry && eventCallback) entry->OnEvent.Add(this, [this](const std::string&) { Hit(); });
    Run(WaitForAnimation(callbackDelay, entry ? entry->Duration() : 0, std::move(move)));
}

Routine SpineTargetingVfxBase::WaitForAnimation(float callbackDelay, float length, TargetingMove move) {
    if (eventCallback) {
        co_await Seconds(length);
    } else {
        co_await Seconds(callbackDelay);
        Hit();
        if (waitForAnimationToFinish) co_await Seconds(length - callbackDelay);
    }
    // An animation without its event still hits, if late.
    Hit();
    move.End();
}

void ColorSpineTargetingAnimation::Fields(engine::FieldVisitor& field) {
    ColorSpineAnimation::Fields(field);
    field("animationCallbackTime", animationCallbackTime);
}

Asset<engine::AudioClip> ColorSpineAnimationSfx::GetRandomSfx() const {
    return sfxList.empty() ? nullptr : engine::Random::Pick(sfxList);
}

void ColorSpineAnimationSfx::Fields(engine::FieldVisitor& field) {
    field("sfxList", sfxList);
    field("colorCount", colorCount);
}

void ColorSpineTargetingVfx::Fields(engine::FieldVisitor& field) {
    SpineTargetingVfxBase::Fields(field);
    field("animations", animations);
    field("sfx", sfx);
    field("destroySfx", destroySfx);
}

void ColorSpineTargetingVfx::PlayEffect(TargetingMove move) {
    const ColorSpineTargetingAnimation& played = SelectByColors(animations, move.colorTypes);
    const auto sound =
        std::ranges::find(sfx, static_cast<int>(move.colorTypes.size()), &ColorSpineAnimationSfx::colorCount);
    PlayAnimation(played.animation, played.animationCallbackTime, std::move(move),
                  sound == sfx.end() ? nullptr : sound->GetRandomSfx(), destroySfx);
}

}
