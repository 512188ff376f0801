#include "quillory/ads/ironsource/IronSourceImpression.h"

#include "engine/authored/Fields.h"

namespace Quillory {

void IronSourceImpression::Fields(engine::FieldVisitor& field) {
    field("auctionId", auctionId);
    field("placement", placement);
    field("adNetwork", adNetwork);
    field("instanceId", instanceId);
    field("instanceName", instanceName);
    field("adUnit", adUnit);
    field("revenue", revenue);
}

ImpressionData IronSourceImpression::ToImpressionData() const {
    return {.impression_id = auctionId,
            .ad_placement = placement,
            .ad_platform = "IronSource",
            .ad_source = adNetwork,
            .ad_unit_id = instanceId,
            .ad_unit_name = instanceName,
            .ad_format = adUnit,
            .currency = "USD",
            .value = revenue.value_or(0)};
}

}
