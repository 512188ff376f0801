#include "tessary/hexgame/light/TutorialOverlays.h"

#include "engine/ui/Image.h"
#include "tessary/hexgame/light/LessonLight.h"

namespace Tessary::HexGame {

void TutorialOverlays::SetAsTutorialObject(LessonLight& light) {
    for (const auto& overlay : overlays) {
        overlay->material = light.OverlayMaterial();
        overlay->Object().SetActive(true);
    }
}

void TutorialOverlays::SetCustomTutorialOverlayAlpha(float alpha) {
    tutorialOverlayAlpha = alpha;
    for (const auto& overlay : overlays) overlay->SetColor(engine::Color().WithAlpha(alpha));
}

void TutorialOverlays::RemoveAsTutorialObject() {
    SetCustomTutorialOverlayAlpha(1);
    for (const auto& overlay : overlays) {
        overlay->material = nullptr;
        overlay->Object().SetActive(false);
    }
}

}
