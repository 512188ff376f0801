#include "quillory/club/catalogue/Banners.h"

#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"

namespace Quillory::Subscription {

bool Banners::IsLoading(const VezaRureTabVisualAsset& banner) {
    return SubscriptionAssetLoader::IsLoading(banner.default_asset) ||
           SubscriptionAssetLoader::IsLoading(banner.subscribed_asset);
}

bool Banners::IsAnyLoading(const VezaRureTabAssets& tab) {
    return std::ranges::any_of(tab.Banners(), [](const auto* banner) { return IsLoading(*banner); });
}

std::filesystem::path Banners::Path(const VezaRureTabVisualAsset& banner, bool isSubscribed) {
    return SubscriptionAssets::GetHighestVersionFilePath(banner.File(isSubscribed),
                                                         SubscriptionAssets::VezarurePath());
}

}
