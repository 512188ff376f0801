#include "quillory/club/content/RenderTextureExtensions.h"

namespace Quillory::Subscription::UI {

engine::Texture& RenderTextureExtensions::CreateNewOptimalRenderTexture(engine::ivec2 size) {
    return engine::Texture::FromPixels("VideoRT", size, std::vector<std::uint8_t>());
}

}
