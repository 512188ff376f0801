#include "quillory/ads/house_ads/Catalogue.h"

#include "engine/authored/Record.h"
#include "engine/files/Content.h"

namespace HouseAds {

void Creative::Fields(engine::FieldVisitor& field) {
    field("id", id);
    field("format", format);
    field("shows", shows);
}

void Campaign::Fields(engine::FieldVisitor& field) {
    field("id", id);
    field("game", game);
    field("creatives", creatives);
}

void Catalogue::Fields(engine::FieldVisitor& field) {
    field("campaigns", campaigns);
}

const Catalogue& Catalogue::Packaged() {
    static const Catalogue packaged = [] {
        Catalogue catalogue;
        const std::string text = engine::ReadPackagedText("house-ads/catalogue.json").value_or("{}");
        engine::ReadRecord(engine::Json::Parse(text, {.allowComments = true}), catalogue);
        return catalogue;
    }();
    return packaged;
}

}
