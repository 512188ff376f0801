#pragma once
#include <filesystem>

#include "engine/drawing/Texture.h"
#include "quillory/club/config/VezaRureTabAssets.h"

namespace Quillory::Subscription {

/// What is on this device of the banners that the configuration names.
struct Banners {
    static bool IsLoading(const VezaRureTabVisualAsset& banner);
    static bool IsAnyLoading(const VezaRureTabAssets& tab);
    /// A new texture, which belongs to the caller. Nothing while there is no file, or for a damaged one.
    static engine::Texture* Image(const VezaRureTabVisualAsset& banner, bool isSubscribed);
    /// Empty while there is no file.
    static std::filesystem::path Path(const VezaRureTabVisualAsset& banner, bool isSubscribed);
};

}
