#include "tessary/hexgame/board/tiles/TutorialTileObjectBase.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/light/LessonLight.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<SpriteRendererTutorialObject> registered{"SpriteRendererTutorialObject"};
}

void SpriteRendererTutorialObject::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("overlayRenderers", overlayRenderers);
}

void SpriteRendererTutorialObject::SetAsTutorialObject(LessonLight& light) {
    for (const auto& overlay : overlayRenderers) {
        overlay->material = light.OverlayMaterial();
        overlay->Object().SetActive(true);
        overlay->SetColor(engine::Color().WithAlpha(overlayAlpha));
    }
}

void SpriteRendererTutorialObject::SetCustomTutorialOverlayAlpha(float alpha) {
    overlayAlpha = alpha;
    for (const auto& overlay : overlayRenderers) overlay->SetColor(engine::Color().WithAlpha(alpha));
}

void SpriteRendererTutorialObject::RemoveAsTutorialObject() {
    for (const auto& overlay : overlayRenderers) {
        overlay->material = nullptr;
        overlay->Object().SetActive(false);
    }
}

}
