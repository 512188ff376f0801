#include "tessary/hexgame/light/SkeletonDimming.h"

#include <algorithm>

#include "engine/animation/AnimatedSkeleton.h"
#include "engine/drawing/Material.h"
#include "tessary/hexgame/light/LessonLight.h"

namespace Tessary::HexGame {

void SkeletonDimming::Begin(engine::AnimatedSkeleton& skeleton,
                            const std::vector<Asset<engine::Material>>& sources, const LessonLight& light) {
    tutorial = light;
    for (const auto& source : sources) {
        if (std::ranges::find(overrides, source, &Override::source) != overrides.end()) continue;
        overrides.push_back({source, light.SpineOverlayMaterial()->Copy()});
        skeleton.OverrideMaterial(source, overrides.back().copy);
    }
    SetAlpha(alpha);
}

void SkeletonDimming::SetAlpha(float newAlpha) {
    static const engine::PropertyId FillPhase("_FillPhase");
    alpha = newAlpha;
    if (!tutorial) return;
    const float phase = tutorial->OverlayAlpha() * alpha;
    for (const Override& override : overrides) override.copy->properties.Set(FillPhase, phase);
}

void SkeletonDimming::End(engine::AnimatedSkeleton& skeleton) {
    for (const Override& override : overrides) skeleton.RemoveMaterialOverride(override.source);
    overrides.clear();
}

}
