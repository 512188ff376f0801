#include "engine/objects/authored/DataAsset.h"

#include "engine/authored/FieldReader.h"
#include "engine/objects/authored/SceneFile.h"

namespace engine {

namespace {

std::map<std::string_view, DataClass>& Classes() {
    // Classes register themselves before `main`.
    static auto* classes = new std::map<std::string_view, DataClass>;
    return *classes;
}

struct Loaded {
    const DataClass* type = nullptr;
    std::shared_ptr<DataAsset> asset;
};

Loaded Read(const std::string& path, AuthoringErrors& errors) {
    const std::string file = "data/" + path + ".json";
    const auto json = ReadAuthoredFile(file, errors);
    if (!json) return {};

    FieldReader reader(file, errors);
    if (!json->IsObject() || json->AsObject().size() != 1) {
        reader.Report(json->line, "a file of data holds one class with its fields");
        return {};
    }
    const auto& [name, fields] = json->AsObject().front();
    const DataClass* type = DataClass::Find(name);
    if (!type) {
        reader.Report(fields.line, "there is no class of data \"" + name + "\"");
        return {};
    }
    auto asset = type->create();
    reader.ReadInto([&](FieldVisitor& field) { asset->Fields(field); }, fields);
    for (const auto& reference : reader.references)
        if (!PointToTemplate(*reference.type, reference.value, reference.target))
            reader.Report(reference.line,
                          "there is no template \"" + reference.target + "\" of the class that is wanted");
    return {type, std::move(asset)};
}

std::shared_ptr<AssetBase> Load(std::string_view assetKind, const std::string& path, std::string& error) {
    AuthoringErrors errors;
    Loaded loaded = Read(path, errors);
    if (!loaded.asset) {
        error = errors.front();
        return nullptr;
    }
    if (loaded.type->assetKind != assetKind) {
        error = "it is a " + std::string(loaded.type->name);
        return nullptr;
    }
    LogFaults(errors);
    return loaded.asset;
}

}

void DataClass::Register(const DataClass& known) {
    Classes().emplace(known.name, known);
    Assets::Register({known.assetKind, [kind = known.assetKind](const std::string& path, std::string& error) {
                          return Load(kind, path, error);
                      }});
}

const DataClass* DataClass::Find(std::string_view name) {
    const auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : &found->second;
}

bool DataClass::IsKind(std::string_view assetKind) {
    return std::ranges::any_of(Classes(),
                               [=](const auto& known) { return known.second.assetKind == assetKind; });
}

std::vector<std::string> CheckDataAsset(const std::string& path) {
    AuthoringErrors errors;
    Read(path, errors);
    return errors;
}

}
