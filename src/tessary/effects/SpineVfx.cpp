#include "tessary/effects/SpineVfx.h"

#include "engine/animation/SkeletonRenderer.h"

namespace Tessary {

namespace {
const engine::Registered<BasicSpineVfx> registeredBasic{"BasicSpineVfx"};
const engine::Registered<ColorSpineVfx> registeredColor{"ColorSpineVfx"};
}

void SpineVfxBase::Fields(engine::FieldVisitor& field) {
    VfxBase::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
}

void SpineVfxBase::PlayAnimation(const std::string& animation, float callbackDelay, Action onVfxEnded,
                                 Action onVfx) {
    hit = std::move(onVfx);
    if (callbackDelay > 0) {
        hitDelay = engine::After(this, callbackDelay, [this] { Hit(); });
    } else {
        Hit();
    }
    Begin(animation, std::move(onVfxEnded), false);
}

void SpineVfxBase::PlayAnimation(const std::string& animation, Action onVfxEnded, Action onVfx) {
    hit = std::move(onVfx);
    Begin(animation, std::move(onVfxEnded), true);
}

void SpineVfxBase::Begin(const std::string& animation, Action onVfxEnded, bool hitsAtEvent) {
    const auto end = [this, onVfxEnded] {
        Hit();
        onVfxEnded();
    };
    skeletonAnimation->Animations().mixTime = 0;
    const auto entry = skeletonAnimation->Animations().Play(animation);
    if (!entry) return end();
    if (hitsAtEvent) entry->OnEvent.Add(this, [this](const std::string&) { Hit(); });
    entry->OnComplete.Add(this, end);
}

/// What was cut short hits nobody during the next play.
void SpineVfxBase::OnDisable() {
    hitDelay.Cancel();
    hit = {};
}

void SpineVfxBase::Hit() {
    hitDelay.Cancel();
    std::exchange(hit, {})();
}

void BasicSpineVfx::Fields(engine::FieldVisitor& field) {
    SpineVfxBase::Fields(field);
    field("animation", animation);
}

void BasicSpineVfx::PlayEffect(const TileColors&, Action onVfxEnded, Action onVfx) {
    PlayAnimation(animation, 0, std::move(onVfxEnded), std::move(onVfx));
}

void ColorSpineAnimation::Fields(engine::FieldVisitor& field) {
    field("animation", animation);
    field("colorTypes", colorTypes);
}

void ColorSpineVfx::Fields(engine::FieldVisitor& field) {
    SpineVfxBase::Fields(field);
    field("animations", animations);
    field("animationCallbackTime", animationCallbackTime);
    field("eventCallback", eventCallback);
}

void ColorSpineVfx::PlayEffect(const TileColors& colorTypes, Action onVfxEnded, Action onVfx) {
    const std::string& animation = SelectByColors(animations, colorTypes).animation;
    if (eventCallback) {
        PlayAnimation(animation, std::move(onVfxEnded), std::move(onVfx));
    } else {
        PlayAnimation(animation, animationCallbackTime, std::move(onVfxEnded), std::move(onVfx));
    }
}

}
