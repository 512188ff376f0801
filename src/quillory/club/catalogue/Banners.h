#pragma once
#include <filesystem>

#include "quillory/club/config/VezaRureTabAssets.h"

namespace Quillory::Subscription {

/// What is on this device of the banners that the configuration names.
struct Banners {
    static bool IsLoading(const VezaRureTabVisualAsset& banner);
    static bool IsAnyLoading(const VezaRureTabAssets& tab);
    /// Empty while there is no file.
    static std::filesystem::path Path(const VezaRureTabVisualAsset& banner, bool isSubscribed);
};

}
