#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored/Fields.h"
#include "engine/files/Json.h"

namespace engine {

/// Loads what authored objects need, file by file, before they are built: templates, rigs, sounds, data. So
/// no step takes longer than one file's own content. What it overlooks is loaded when it is asked for.
class Preparation {
public:
    /// Of an object and those below it.
    void AddNeeds(const Json& object);
    /// Loads the next file. False when all are there.
    bool LoadNext();

private:
    struct File {
        /// Nothing for a template.
        std::string_view assetKind;
        std::string path;
        /// What it needs itself comes first, and so after it in the list.
        bool areNeedsKnown = false;
    };

    void Add(std::string_view assetKind, const std::string& path);
    void AddNeeds(const FieldType& type, const Json& value);
    void AddNeedsOfData(const std::string& path);
    void Load(const File& file);

    std::vector<File> files;
    /// They would go again before anybody uses them.
    std::vector<std::shared_ptr<AssetBase>> assets;
};

}
