#include "quillory/club/content/RenderTextureExtensions.h"

namespace Quillory::Subscription::UI {

engine::Texture& RenderTextureExtensions::CreateNewOptimalRenderTexture(engine::ivec2 size) {
    constexpr std::uint8_t BLACK[] = {0, 0, 0, 255};
    std::vector<std::uint8_t> rgba(4 * static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y));
    for (std::size_t i = 0; i < rgba.size(); ++i) rgba[i] = BLACK[i % 4];
    return engine::Texture::FromPixels("VideoRT", size, std::move(rgba));
}

}
