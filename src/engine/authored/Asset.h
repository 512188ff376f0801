#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/events/Ref.h"

namespace engine {

class AssetBase;

/// How assets of one class are loaded. `load` returns nothing and explains itself in `error` when it cannot.
struct AssetKind {
    std::string_view name;
    std::function<std::shared_ptr<AssetBase>(const std::string& path, std::string& error)> load;
    /// What stands in for a missing one, so that a fault is seen and not crashed on. May be nothing.
    std::function<std::shared_ptr<AssetBase>()> standIn = {};
};

/// Data that is shared and does not change while the game runs: sprites, sounds, rigs, levels.
class AssetBase {
public:
    virtual ~AssetBase() = default;
    /// The name it was loaded by; empty for one made by code.
    const std::string& AssetPath() const { return path; }

private:
    friend class Assets;
    std::string path;
};

/// Loads each asset once and keeps it while somebody holds it.
class Assets {
public:
    /// Logs a missing or broken one and gives the stand-in of its kind.
    static std::shared_ptr<AssetBase> Load(std::string_view kind, const std::string& path);
    /// Nothing and a reason when it cannot be loaded, for checks.
    static std::shared_ptr<AssetBase> TryLoad(std::string_view kind, const std::string& path,
                                              std::string& error);
    /// What shows in the place of a missing one; may be nothing.
    static std::shared_ptr<AssetBase> StandIn(std::string_view kind);
    /// `kind` is `TypeName` of the asset's class.
    static void Register(AssetKind kind);
};

/// A reference to an asset by its path. `T` may be only declared.
template <class T>
class Asset {
public:
    Asset() = default;
    Asset(std::nullptr_t) {}
    Asset(std::shared_ptr<T> asset) : asset(std::move(asset)) {}
    /// Loads it; a missing one is logged and shows its stand-in.
    static Asset Load(const std::string& path) {
        return std::dynamic_pointer_cast<T>(Assets::Load(TypeName<T>(), path));
    }

    explicit operator bool() const { return asset != nullptr; }
    T* Get() const { return asset.get(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!asset) MissingReference::Throw(TypeName<T>());
        return *asset;
    }
    const std::shared_ptr<T>& Shared() const { return asset; }
    bool operator==(const Asset&) const = default;

private:
    std::shared_ptr<T> asset;
};

/// Stands beside the class of an asset: `const engine::RegisteredAsset<Sprite> registered{&LoadSprite};`
template <class T>
struct RegisteredAsset {
    explicit RegisteredAsset(std::function<std::shared_ptr<AssetBase>(const std::string&, std::string&)> load,
                             std::function<std::shared_ptr<AssetBase>()> standIn = {}) {
        Assets::Register({TypeName<T>(), std::move(load), std::move(standIn)});
    }
};

}
