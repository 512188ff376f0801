#pragma once
#include <optional>
#include <string>

#include "quillory/base/ads/ImpressionData.h"

namespace engine {
class FieldVisitor;
}

namespace Quillory {

/// What the SDK tells about one showing of an ad.
struct IronSourceImpression {
    std::string auctionId;
    std::string placement;
    std::string adNetwork;
    std::string instanceId;
    std::string instanceName;
    std::string adUnit;
    std::optional<double> revenue;

    void Fields(engine::FieldVisitor& field);
    ImpressionData ToImpressionData() const;
};

}
