#pragma once
#include "engine/authored/Asset.h"
#include "engine/authored/Fields.h"

namespace engine {

/// Authored data without a place in a scene: levels, rooms, prices. `assets/data/<path>.json` names the class
/// and its fields, as a component is written: `{ "LevelData": { "rows": 5 } }`.
class DataAsset : public AssetBase {
public:
    virtual void Fields(FieldVisitor& field) = 0;
};

/// What the engine knows of a class of data.
struct DataClass {
    std::string_view name;
    std::string_view assetKind;
    std::shared_ptr<DataAsset> (*create)();

    /// As a class of data and as a kind of asset.
    static void Register(const DataClass& known);
    /// Nothing for an unknown name.
    static const DataClass* Find(std::string_view name);
    /// Whether assets of this kind are files of data.
    static bool IsKind(std::string_view assetKind);
};

/// All faults of a file of data, whatever its class.
std::vector<std::string> CheckDataAsset(const std::string& path);

/// Stands beside a class of data: `const engine::RegisteredData<LevelData> registered{"LevelData"};`
template <class T>
struct RegisteredData {
    explicit RegisteredData(std::string_view name) {
        DataClass::Register(
            {name, TypeName<T>(), []() -> std::shared_ptr<DataAsset> { return std::make_shared<T>(); }});
    }
};

}
