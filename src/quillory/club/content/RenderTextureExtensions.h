#pragma once
#include "engine/drawing/Texture.h"

namespace Quillory::Subscription::UI {

class RenderTextureExtensions {
public:
    /// What a film is shown on, clear until its first picture. It belongs to the caller.
    static engine::Texture& CreateNewOptimalRenderTexture(engine::ivec2 size);
};

}
