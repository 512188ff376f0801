/*
 * Translates atlases to and from the text of index.json. In memory a folder's sprites count
 * textures from 0; in the file all folders share one list, so `IndexText` adds the number of
 * textures before the folder's own and `ReadIndex` subtracts it. Both go through the folders in
 * the order of their names, which keeps the two counts equal. `Describe` builds the atlas of a
 * folder that was packed anew.
 */
#include "Index.h"

#include <algorithm>
#include <cmath>
#include <fstream>

namespace fs = std::filesystem;

namespace pictures {
namespace {

constexpr double UsualDensity = 2;

/// Rounded, so that no digits are spent on what nobody can see.
Json Lengths(std::initializer_list<double> lengths) {
    Json list = Json::array();
    for (const double length : lengths) {
        // 12.3456 becomes 12.346, while 8.0 is stored as an int and printed as 8.
        const double rounded = std::round(length * 1000) / 1000;
        if (rounded == std::trunc(rounded))
            list.push_back(static_cast<int>(rounded));
        else
            list.push_back(rounded);
    }
    return list;
}

bool IsThere(const fs::path& target, const Json& texture) {
    std::error_code missing;
    const auto bytes = fs::file_size(target / texture["file"], missing);
    // The size must match the sum of the packed sizes, so a file that was cut short counts as
    // missing too.
    std::size_t expected = 0;
    for (const Json& size : texture.at("packed")) expected += size.get<std::size_t>();
    return !missing && bytes == expected;
}

void AppendLines(std::string& text, const Json& values) {
    for (const auto& [key, value] : values.items()) {
        // `text` must come in with a line break at its end: that marks the first value, and before
        // later ones a comma is due.
        if (text.back() != '\n') text += ",\n";
        if (values.is_object()) text += Json(key).dump() + ":";
        text += value.dump();
    }
}

}

Atlas Describe(const std::string& folder, const std::string& fingerprint, const std::vector<Sprite>& sprites,
               const Packed& packed, const std::vector<PackedTexture>& files) {
    Atlas atlas{.fingerprint = fingerprint};
    // `files` run parallel to `packed.textures`, and `packed.spots` to `sprites`, so neither order
    // may change in between.
    for (std::size_t i = 0; i < files.size(); ++i) {
        const Pixels& texture = packed.textures[i];
        atlas.textures.push_back({{"file", folder + "-" + std::to_string(i) + ".rgba.zst"},
                                  {"size", {texture.width, texture.height}},
                                  {"packed", files[i].sizes}});
    }
    for (std::size_t i = 0; i < sprites.size(); ++i) {
        const Sprite& sprite = sprites[i];
        const Spot& spot = packed.spots[i];
        const auto [left, bottom, right, top] = sprite.border;
        Json line{{"texture", spot.texture},
                  {"rect", {spot.x, spot.y, sprite.pixels.width, sprite.pixels.height}},
                  {"size", Lengths({sprite.size.x, sprite.size.y})},
                  {"offset", Lengths({sprite.offset.x, sprite.offset.y})},
                  {"pivot", Lengths({sprite.pivot.x, sprite.pivot.y})},
                  {"place", Lengths({sprite.place.x, sprite.place.y})},
                  {"border", Lengths({left, bottom, right, top})}};
        if (sprite.density != UsualDensity) line["density"] = sprite.density;
        // Names can meet when a part is called like a file further down: part `left` of the set
        // `ui/button` and the picture `ui/button/left`.
        if (atlas.sprites.contains(sprite.name))
            throw std::runtime_error{"two pictures are called " + sprite.name};
        atlas.sprites[sprite.name] = line;
    }
    return atlas;
}

Atlases ReadIndex(const fs::path& target) try {
    std::ifstream file{target / "index.json"};
    if (!file) return {};
    const Json index = Json::parse(file);

    Atlases atlases;
    std::map<std::string, int> firstTextures;
    int first = 0;
    for (const auto& [folder, made] : index.at("folders").items()) {
        Atlas& atlas = atlases[folder];
        atlas.fingerprint = made.at("fingerprint");
        firstTextures[folder] = first;
        // `first` runs on through all folders: if the first has two textures, the next begins at
        // 2, and its sprite with texture 2 gets 0 below.
        for (int count = made.at("textures"); count > 0; --count)
            atlas.textures.push_back(index.at("textures").at(first++));
    }
    for (const auto& [name, sprite] : index.at("sprites").items()) {
        const std::string folder = name.substr(0, name.find('/'));
        // A sprite whose folder is not listed makes `at` throw, which discards the whole index.
        Json& copy = atlases.at(folder).sprites[name] = sprite;
        copy["texture"] = copy["texture"].get<int>() - firstTextures[folder];
    }
    std::erase_if(atlases, [&](const auto& entry) {
        return !std::ranges::all_of(entry.second.textures,
                                    [&](const Json& texture) { return IsThere(target, texture); });
    });
    return atlases;
} catch (const std::exception&) {
    // Damaged or of another age: everything is made again.
    return {};
}

std::string IndexText(const Atlases& atlases) {
    Json folders = Json::object(), textures = Json::array(), sprites = Json::object();
    for (const auto& [folder, atlas] : atlases) {
        folders[folder] = {{"fingerprint", atlas.fingerprint}, {"textures", atlas.textures.size()}};
        for (const auto& [name, sprite] : atlas.sprites.items()) {
            Json& copy = sprites[name] = sprite;
            copy["texture"] = copy["texture"].get<std::size_t>() + textures.size();
        }
        // Only after the folder's sprites, which need the count without their own textures.
        textures.insert(textures.end(), atlas.textures.begin(), atlas.textures.end());
    }
    std::string text = "{\"density\":" + Json(UsualDensity).dump() + ",\n\"folders\":{\n";
    AppendLines(text, folders);
    text += "},\n\"textures\":[\n";
    AppendLines(text, textures);
    text += "],\n\"sprites\":{\n";
    AppendLines(text, sprites);
    return text + "}}\n";
}

}
