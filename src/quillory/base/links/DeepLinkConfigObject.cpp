#include "quillory/base/links/DeepLinkConfigObject.h"

namespace Quillory::DeepLinking {

namespace {
const engine::RegisteredData<DeepLinkConfigObject> registered{"DeepLinkConfigObject"};
}

void DeepLinkData::Fields(engine::FieldVisitor& field) {
    field("enabled", enabled);
    field("scheme", scheme);
    field("authority", authority);
    field("route", route);
}

void PlatformDeepLinkData::Fields(engine::FieldVisitor& field) {
    field("enabled", enabled);
    field("platform", platform);
    field("deep_links", deep_links);
}

void DeepLinkConfigObject::Fields(engine::FieldVisitor& field) {
    field("scheme", scheme);
    field("authority", authority);
    field("platform_deep_link_data", platform_deep_link_data);
}

}
