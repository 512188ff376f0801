#include "tessary/collection/kaps/KapOverlayUI.h"

#include "engine/ui/Image.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<KapOverlayUI> registered{"KapOverlayUI"};
}

void KapOverlayUI::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("overlayImage", overlayImage);
    field("overlayImageToCopy", overlayImageToCopy);
}

void KapOverlayUI::SetActive(bool active) {
    if (overlayImageToCopy) overlayImage->SetSprite(active ? overlayImageToCopy->GetSprite() : nullptr);
    Object().SetActive(active);
}

}
