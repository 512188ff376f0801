#include "engine/authored/DataAsset.h"

#include "engine/authored/FieldReader.h"
#include "engine/authored/SceneFile.h"

namespace engine {

std::shared_ptr<AssetBase> LoadDataAsset(std::shared_ptr<DataAsset> fresh, const std::string& path, std::string& error) {
    const std::string file = "data/" + path + ".json";
    AuthoringErrors errors;
    const auto json = ReadAuthoredFile(file, errors);
    if (!json) {
        error = errors.front();
        return nullptr;
    }
    FieldReader reader(file, errors);
    reader.ReadInto([&](FieldVisitor& field) { fresh->Fields(field); }, *json);
    for (const auto& reference : reader.references)
        if (!PointToTemplate(*reference.type, reference.value, reference.target))
            reader.Report(reference.line, "there is no template \"" + reference.target + "\" of the class that is wanted");
    LogFaults(errors);
    return fresh;
}

}
