#include "engine/authored/Asset.h"

#include <map>

#include "engine/log/Log.h"

namespace engine {

namespace {

struct Shelf {
    AssetKind kind;
    std::map<std::string, std::weak_ptr<AssetBase>> loaded;
};

std::map<std::string_view, Shelf>& Shelves() {
    // Classes register themselves before `main`.
    static auto* shelves = new std::map<std::string_view, Shelf>;
    return *shelves;
}

}

void Assets::Register(AssetKind kind) {
    const std::string_view name = kind.name;
    Shelves()[name].kind = std::move(kind);
}

std::shared_ptr<AssetBase> Assets::TryLoad(std::string_view kind, const std::string& path,
                                           std::string& error) {
    const auto shelf = Shelves().find(kind);
    if (shelf == Shelves().end()) {
        error = "assets of the class " + std::string(kind) + " cannot be loaded";
        return nullptr;
    }
    auto& kept = shelf->second.loaded[path];
    if (auto asset = kept.lock()) return asset;

    auto asset = shelf->second.kind.load(path, error);
    if (!asset) {
        shelf->second.loaded.erase(path);
        return nullptr;
    }
    if (asset->path.empty()) asset->path = path;
    kept = asset;
    return asset;
}

std::shared_ptr<AssetBase> Assets::Load(std::string_view kind, const std::string& path) {
    std::string error;
    if (auto asset = TryLoad(kind, path, error)) return asset;
    Log::Error(std::string(kind) + " \"" + path + "\": " + error);
    return StandIn(kind);
}

std::shared_ptr<AssetBase> Assets::StandIn(std::string_view kind) {
    const auto shelf = Shelves().find(kind);
    if (shelf == Shelves().end() || !shelf->second.kind.standIn) return nullptr;
    return shelf->second.kind.standIn();
}

}
