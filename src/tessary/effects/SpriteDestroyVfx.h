#pragma once
#include "tessary/effects/VfxBase.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}

namespace Tessary {

/// A flip book: shows its pictures one after the other, and hits at once.
class SpriteDestroyVfx : public VfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(const TileColors& colorTypes, Action onVfxEnded, Action onVfx) override;

private:
    Routine ShowSprites(Action onVfxEnded);

    Ref<engine::SpriteRenderer> spriteRenderer;
    std::vector<Asset<engine::Sprite>> sprites;
    /// Seconds for each.
    float spriteShowTime = 0.05f;
};

}
