#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

/// The usual ways to make something grow and fade. Who animates keeps one tween id for each thing and kind;
/// the tween under that id ends without its callback when another one begins. Without time the value is set
/// at once, whatever the delay.
namespace Tessary::Shared::AnimationsHelper {

constexpr float SCALE_TIME = 0.25f;
constexpr float FADE_TIME = 0.5f;

void Scale(SceneObject& target, engine::TweenSlot& scaleTweenId, vec3 scale, float time,
           engine::TweenOptions options = {});
/// Of an image, or anything else with a colour.
void SetAlpha(engine::Tintable& image, engine::TweenSlot& alphaTweenId, float alpha, float time,
              float delay = 0);

}
