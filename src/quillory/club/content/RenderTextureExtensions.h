#pragma once
#include "engine/drawing/Texture.h"

namespace Quillory::Subscription::UI {

class RenderTextureExtensions {
public:
    /// What a film is shown on, black at first. It belongs to the caller.
    static engine::Texture& CreateNewOptimalRenderTexture(engine::ivec2 size);
};

}
