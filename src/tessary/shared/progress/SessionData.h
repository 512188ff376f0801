#pragma once
#include <any>
#include <map>
#include <string>
#include <string_view>

#include "engine/events/Ref.h"
#include "engine/log/Log.h"

namespace Tessary::Shared {

/// Hands values from one scene or step of the start-up to a later one. Nothing of it outlives the run.
class SessionData {
public:
    /// Texts are kept as `std::string`, however they come.
    template <class T>
    static void SetEntry(std::string_view key, T value) {
        if constexpr (std::is_convertible_v<T, std::string_view> && !std::is_same_v<T, std::string>) {
            SetEntry(key, std::string(std::string_view(value)));
        } else {
            objectLibrary.insert_or_assign(std::string(key), Entry{std::move(value), engine::TypeName<T>()});
        }
    }
    static void RemoveEntry(std::string_view key) {
        if (const auto found = objectLibrary.find(key); found != objectLibrary.end())
            objectLibrary.erase(found);
    }
    static bool HasEntry(std::string_view key) { return objectLibrary.contains(key); }

    /// A value of another type is logged and gives the default, too: an `int` is no `double`.
    template <class T>
    static T GetEntry(std::string_view key, T defaultValue) {
        const auto found = objectLibrary.find(key);
        if (found == objectLibrary.end()) return defaultValue;
        if (const T* value = std::any_cast<T>(&found->second.value)) return *value;
        engine::Log::Error("SessionData.GetEntry: Invalid cast from " + std::string(found->second.type) +
                           " to " + std::string(engine::TypeName<T>()));
        return defaultValue;
    }

private:
    struct Entry {
        std::any value;
        std::string_view type;
    };
    static inline std::map<std::string, Entry, std::less<>> objectLibrary;
};

/// What is handed on in the session. Whoever reads a value that is meant for one reading removes it.
struct SessionDataKeys {
    /// `std::string`: what the player leaves, for the advertisement on the way.
    static constexpr std::string_view INTERSTITIAL_AD_LOCATION = "InterstitialAdLocation";
    /// `int`
    static constexpr std::string_view REFRESH_COUNT_AT_LEVEL_START = "RefreshesAtStart";
    /// `int`
    static constexpr std::string_view SESSION_COMPLETED_LEVELS = "SessionCompletedLevels";
    /// `double`: seconds of total play time.
    static constexpr std::string_view LAST_LEVEL_COMPLETED_TIME = "LastLevelCompletedTime";
    /// `std::vector<std::string>`: full animal keys.
    static constexpr std::string_view SAVEDATA_PATCH_V3_UNLOCKED_ANIMALS = "V3UnlockedAnimals";
    /// `std::vector<std::string>`: full animal keys, each once.
    static constexpr std::string_view SAVEDATA_PATCH_V4_UNLOCKED_VALID_ANIMALS = "V4UnlockedAnimals";
    /// `Scene`
    static constexpr std::string_view AVATAR_SELECTION_NEXT_SCENE = "AvatarSelectionNextScene";
};

}
