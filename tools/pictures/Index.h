#pragma once
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

#include "Packing.h"
#include "Sizes.h"

namespace pictures {

using Json = nlohmann::json;

/// What a folder of pictures has become, as the game reads it. Sprites count the textures from the folder's
/// first.
struct Atlas {
    /// Changes with the sources and with this tool.
    std::string fingerprint;
    Json textures = Json::array();
    Json sprites = Json::object();
};

/// By folder.
using Atlases = std::map<std::string, Atlas>;

/// `files` are the packed textures.
Atlas Describe(const std::string& folder, const std::string& fingerprint, const std::vector<Sprite>& sprites,
               const Packed& packed, const std::vector<PackedTexture>& files);

/// What an earlier run has made, without atlases whose textures are gone.
Atlases ReadIndex(const std::filesystem::path& target);
/// The text of index.json, one line a sprite.
std::string IndexText(const Atlases& atlases);

}
