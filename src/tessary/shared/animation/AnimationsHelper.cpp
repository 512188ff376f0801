#include "tessary/shared/animation/AnimationsHelper.h"

namespace Tessary::Shared::AnimationsHelper {

void Scale(SceneObject& target, engine::TweenSlot& scaleTweenId, vec3 scale, float time,
           engine::TweenOptions options) {
    scaleTweenId.Cancel();
    if (time > 0) {
        scaleTweenId = engine::Tween::Scale(target, scale, time, std::move(options));
    } else {
        target.SetLocalScale(scale);
        options.onEnd();
    }
}

void SetAlpha(engine::Tintable& image, engine::TweenSlot& alphaTweenId, float alpha, float time,
              float delay) {
    alphaTweenId.Cancel();
    if (time > 0) {
        alphaTweenId = engine::Tween::Fade(image, alpha, time, {.delay = delay});
    } else {
        engine::Color color = image.GetColor();
        color.a = alpha;
        image.SetColor(color);
    }
}

}
