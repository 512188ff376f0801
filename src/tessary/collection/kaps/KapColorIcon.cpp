#include "tessary/collection/kaps/KapColorIcon.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<KapColorIcon> registered{"KapColorIcon"};
}

void KapColorIcon::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("colorBackgroundImage", colorBackgroundImage);
    field("iconImage", iconImage);
    field("highlightImage", highlightImage);
    field("colorBackground", colorBackground);
    field("icon", icon);
}

void KapColorIcon::OnWake() {
    if (colorBackground) {
        initBackgroundMaterial = colorBackground->material;
    } else if (colorBackgroundImage) {
        initBackgroundMaterial = colorBackgroundImage->material;
    }
}

void KapColorIcon::SetBackgroundImage(Asset<engine::Sprite> sprite) {
    if (highlightImage) highlightImage->SetSprite(sprite);
    if (colorBackground) {
        colorBackground->sprite = std::move(sprite);
    } else if (colorBackgroundImage) {
        colorBackgroundImage->SetSprite(std::move(sprite));
    }
}

Asset<engine::Sprite> KapColorIcon::GetBackgroundImage() const {
    if (colorBackground) return colorBackground->sprite;
    return colorBackgroundImage ? colorBackgroundImage->GetSprite() : nullptr;
}

void KapColorIcon::SetBackgroundMaterial(Asset<engine::Material> material) {
    if (colorBackground) {
        colorBackground->material = std::move(material);
    } else if (colorBackgroundImage) {
        colorBackgroundImage->material = std::move(material);
    }
}

void KapColorIcon::ResetBackgroundMaterial() {
    if (initBackgroundMaterial) SetBackgroundMaterial(initBackgroundMaterial);
}

void KapColorIcon::SetIconImage(Asset<engine::Sprite> sprite) {
    if (icon) {
        icon->sprite = std::move(sprite);
    } else if (iconImage) {
        iconImage->SetSprite(std::move(sprite));
    }
}

Asset<engine::Sprite> KapColorIcon::GetIconImage() const {
    if (icon) return icon->sprite;
    return iconImage ? iconImage->GetSprite() : nullptr;
}

void KapColorIcon::EnableIconImage(bool enable) {
    if (icon) {
        icon->SetEnabled(enable);
    } else if (iconImage) {
        iconImage->SetEnabled(enable);
    }
}

void KapColorIcon::SetHighlightMaterial(Asset<engine::Material> material) {
    if (highlightImage) highlightImage->material = std::move(material);
}

void KapColorIcon::EnableHighlight(bool enable) {
    if (highlightImage) highlightImage->Object().SetActive(enable);
}

void KapColorIcon::SetHighlightAlpha(float alpha) {
    if (highlightImage) highlightImage->SetColor(engine::Color().WithAlpha(alpha));
}

}
