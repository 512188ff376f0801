#include "tessary/shared/animation/motion/ShinySpriteUI.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<ShinySpriteUI> registered{"ShinySpriteUI"};

}

void ShinySpriteUI::InitMaterial(const Asset<engine::Material>& material) {
    mat = material.Get()->Copy();
    image->material = mat;
}

void ShinySpriteUI::OnSetTextureOffset(vec2 offset) {
    mat->properties.Set(ScrollTexOffset, engine::vec4(tiling, offset));
    image->Redraw();
}

void ShinySpriteUI::Fields(engine::FieldVisitor& field) {
    ShinySpriteBase::Fields(field);
    field("image", image);
}

}
