#include "tessary/hexgame/puzzle/PuzzleReveal.h"

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/shared/animation/motion/ShinySpriteWorld.h"

namespace Tessary::HexGame {

using engine::Tween;

namespace {
const engine::Registered<PuzzleReveal> registered{"PuzzleReveal"};
const engine::PropertyId UVRemap("_UVRemap");
const engine::PropertyId Cutoff("_Cutoff");
}

void PuzzleReveal::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroup", sortingGroup);
    field("cutoffSpriteRenderer", cutoffSpriteRenderer);
    field("revealParticles", revealParticles);
    field("revealParticlesYPosMinMax", revealParticlesYPosMinMax);
    field("revealTime", revealTime);
    field("revealEase", revealEase);
    field("shinySprite", shinySprite);
    field("shineDuration", shineDuration);
    field("shineParticles", shineParticles);
    field("delayAfterShine", delayAfterShine);
}

void PuzzleReveal::Init(const Asset<engine::Sprite>& puzzleSprite) {
    sortingGroup->order = SortingOrderHelper::GetRequirementsOrder() - 1;
    if (puzzleSprite) {
        cutoffSpriteRenderer->sprite = puzzleSprite;
        shinySprite->Init(puzzleSprite);
    } else {
        shinySprite->Init();
    }
    const engine::Rectangle area = cutoffSpriteRenderer->sprite->TextureArea();
    cutoffSpriteRenderer->properties.Set(UVRemap,
                                         engine::vec4(area.min.x, area.min.y, area.size.x, area.size.y));
    ShowWhole(false);
    SetRevealFraction(0);
}

void PuzzleReveal::PlayRevealAnimation(Action callback, bool shineOnly) {
    revealTweenId.Cancel();
    shinySprite->CancelShine();
    revealParticles->Play();
    shineParticles->StopEmitting();
    if (shineOnly) {
        SetRevealFraction(1);
        Shine(std::move(callback));
        return;
    }
    ShowWhole(false);
    revealTweenId =
        Tween::Value<float>(this, 0, 1, revealTime, {this, &PuzzleReveal::SetRevealFraction},
                            {.easing = revealEase, .onEnd = {this, &PuzzleReveal::Shine, callback}});
}

void PuzzleReveal::Shine(Action callback) {
    revealParticles->StopEmitting();
    ShowWhole(true);
    shineParticles->Play();
    const auto wait = [this, callback] { revealTweenId = Tween::Call(this, delayAfterShine, callback); };
    shinySprite->Shine(shineDuration, 0, engine::Ease::InSine, {this, wait});
}

void PuzzleReveal::ShowWhole(bool isWhole) {
    cutoffSpriteRenderer->Object().SetActive(!isWhole);
    shinySprite->Object().SetActive(isWhole);
}

void PuzzleReveal::SetRevealFraction(float fraction) {
    const vec2 ends = revealParticlesYPosMinMax;
    revealParticles->Object().SetLocalPosition(
        {0, engine::Mix(ends.x, ends.y, std::clamp(fraction, 0.0f, 1.0f)), 0});
    cutoffSpriteRenderer->properties.Set(Cutoff, fraction);
}

}
