#include "quillory/club/catalogue/SubscriptionAssets.h"

#include "engine/text/Uri.h"

namespace Quillory::Subscription {

void VezaRureTabButtonAsset::Fields(engine::FieldVisitor& field) {
    field("subscribed_url", subscribed_url);
    field("subscribed_url_visible", subscribed_url_visible);
}

bool VezaRureTabButtonAsset::SubscribedURLValid() const {
    const auto uri = engine::Uri::Parse(subscribed_url);
    return uri && (uri->scheme == "http" || uri->scheme == "https");
}

void SubscriptionAssets::LoadVezarureTabAssets() {}

}
