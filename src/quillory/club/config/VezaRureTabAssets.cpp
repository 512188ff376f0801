#include "quillory/club/config/VezaRureTabAssets.h"

#include <algorithm>

#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/links/LinkOpener.h"

namespace Quillory::Subscription {

namespace {

constexpr const char* IMAGE_TYPE = "image";

}

bool VezaRureTabVisualAsset::IsImage(bool isSubscribed) const {
    return (HasOwn(isSubscribed) ? subscribed_type : default_type) == IMAGE_TYPE;
}

const std::string& VezaRureTabVisualAsset::GetClickURL(bool isSubscribed) const {
    return isSubscribed && !subscribed_url.empty() ? subscribed_url : default_url;
}

void VezaRureTabVisualAsset::Fields(engine::FieldVisitor& field) {
    field("default_asset", default_asset);
    field("default_type", default_type);
    field("default_url", default_url);
    field("subscribed_asset", subscribed_asset);
    field("subscribed_type", subscribed_type);
    field("subscribed_url", subscribed_url);
}

void VezaRureTabVisualAssetSizeType::Fields(engine::FieldVisitor& field) {
    field("mobile", mobile);
    field("tablet", tablet);
}

bool VezaRureTabButtonAsset::DefaultURLValid() const {
    return LinkOpener::IsWebAddress(default_url);
}

bool VezaRureTabButtonAsset::SubscribedURLValid() const {
    return LinkOpener::IsWebAddress(subscribed_url);
}

void VezaRureTabButtonAsset::Fields(engine::FieldVisitor& field) {
    field("default_url", default_url);
    field("subscribed_url", subscribed_url);
    field("default_url_visible", default_url_visible);
    field("subscribed_url_visible", subscribed_url_visible);
}

void VezaRureTabOrientation::Fields(engine::FieldVisitor& field) {
    field("top_banner", top_banner);
    field("mid_banner", mid_banner);
    field("benefits_banner", benefits_banner);
    field("choose_all_games_button", choose_all_games_button);
}

std::array<const VezaRureTabVisualAsset*, 3> VezaRureTabAssets::Banners() const {
    return {&TopBanner(), &MidBanner(), &BenefitsBanner()};
}

const VezaRureTabOrientation& VezaRureTabAssets::Orientation() const {
    return ScreenShape::PortraitMode() ? portrait : landscape;
}

const VezaRureTabVisualAsset& VezaRureTabAssets::ForScreen(const VezaRureTabVisualAssetSizeType& banner) {
    return ScreenShape::TabletMode() ? banner.tablet : banner.mobile;
}

void VezaRureTabAssets::Fields(engine::FieldVisitor& field) {
    field("landscape", landscape);
    field("portrait", portrait);
}

}
