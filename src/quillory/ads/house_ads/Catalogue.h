#pragma once
#include <string>
#include <vector>

namespace engine {
class FieldVisitor;
}

namespace HouseAds {

enum class Format { Picture, Film, Playable, Panel };

/// One thing to show: a film below the packed `films`, or a template.
struct Creative {
    std::string id;
    Format format = Format::Picture;
    std::string shows;

    void Fields(engine::FieldVisitor& field);
};

/// What advertises one game for a while.
struct Campaign {
    std::string id;
    std::string game;
    std::vector<Creative> creatives;

    void Fields(engine::FieldVisitor& field);
};

/// Everything that ad networks show on a desktop, from `assets/house-ads/catalogue.json`.
struct Catalogue {
    std::vector<Campaign> campaigns;

    static const Catalogue& Packaged();
    void Fields(engine::FieldVisitor& field);
};

}
