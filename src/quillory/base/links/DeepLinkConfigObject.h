#pragma once
#include <string>
#include <vector>

#include "engine/objects/authored/DataAsset.h"

namespace Quillory::DeepLinking {

struct DeepLinkData {
    bool enabled = false;
    std::string scheme;
    std::string authority;
    std::string route;

    void Fields(engine::FieldVisitor& field);
};

struct PlatformDeepLinkData {
    bool enabled = false;
    /// As servers know it: "android".
    std::string platform;
    std::vector<DeepLinkData> deep_links;

    void Fields(engine::FieldVisitor& field);
};

/// The links from outside that may lead into the app.
class DeepLinkConfigObject : public engine::DataAsset {
public:
    std::string scheme = "gamedl";
    std::string authority = "mylink";
    std::vector<PlatformDeepLinkData> platform_deep_link_data;

    void Fields(engine::FieldVisitor& field) override;
};

}
