#include "tessary/shared/animation/motion/ShinySpriteWorld.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<ShinySpriteWorld> registered{"ShinySpriteWorld"};

}

void ShinySpriteWorld::OnSetTextureOffset(vec2 offset) {
    spriteRenderer->properties.Set(ScrollTexOffset, engine::vec4(tiling, offset));
}

void ShinySpriteWorld::Fields(engine::FieldVisitor& field) {
    ShinySpriteBase::Fields(field);
    field("spriteRenderer", spriteRenderer);
}

}
