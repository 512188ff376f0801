#include "tessary/effects/SpriteDestroyVfx.h"

#include "engine/drawing/SpriteRenderer.h"

namespace Tessary {

namespace {
const engine::Registered<SpriteDestroyVfx> registered{"SpriteDestroyVfx"};
}

void SpriteDestroyVfx::Fields(engine::FieldVisitor& field) {
    VfxBase::Fields(field);
    field("spriteRenderer", spriteRenderer);
    field("sprites", sprites);
    field("spriteShowTime", spriteShowTime);
}

void SpriteDestroyVfx::PlayEffect(const TileColors&, Action onVfxEnded, Action onVfx) {
    onVfx();
    Run(ShowSprites(std::move(onVfxEnded)));
}

Routine SpriteDestroyVfx::ShowSprites(Action onVfxEnded) {
    for (std::size_t i = 0; i < sprites.size(); ++i) {
        spriteRenderer->sprite = sprites[i];
        co_await Seconds(spriteShowTime);
    }
    onVfxEnded();
}

}
