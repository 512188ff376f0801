#pragma once
#include "engine/authored/Asset.h"
#include "engine/authored/Fields.h"

namespace engine {

/// Authored data without a place in a scene: levels, rooms, prices. `assets/data/<path>.json` holds its fields.
class DataAsset : public AssetBase {
public:
    virtual void Fields(FieldVisitor& field) = 0;
};

std::shared_ptr<AssetBase> LoadDataAsset(std::shared_ptr<DataAsset> fresh, const std::string& path, std::string& error);

/// Stands beside a class of data: `const engine::RegisteredData<LevelData> registered;`
template <class T>
struct RegisteredData : RegisteredAsset<T> {
    RegisteredData()
        : RegisteredAsset<T>([](const std::string& path, std::string& error) {
              return LoadDataAsset(std::make_shared<T>(), path, error);
          }) {}
};

}
