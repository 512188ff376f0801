#pragma once
#include <string>
#include <type_traits>

#include "engine/authored/Record.h"
#include "engine/log/Log.h"
#include "engine/text/EnumNames.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

/// One value that the app remembers from start to start:
///
///     Saved<int> level{"CurrentLevel", 1};
///     level = level + 1;
///
/// Numbers, flags, texts, enumerations (by number) and records (as JSON). The text in the saved data is what
/// counts; it is parsed when it has changed, whoever changed it. One that makes no sense is logged and counts
/// as missing.
///
/// `SavedData` itself serves where this can't: for keys that are made or handed over at run time, for texts
/// that may have quotes in them, for what earlier versions of the app have left, and for what a run may see
/// otherwise than it was saved, such as forced privacy settings.
template <class T>
class Saved {
public:
    explicit Saved(std::string key, T fallback = {})
        : key(std::move(key)), fallback(std::move(fallback)), value(this->fallback) {}
    Saved(const Saved&) = delete;

    const T& Get() const {
        std::string stored = SavedData::GetString(key, NOTHING);
        if (stored == text) return value;
        value = fallback;
        try {
            if (stored != NOTHING) value = Read(stored);
        } catch (const std::exception& error) {
            engine::Log::Error("The saved value of " + key + " counts as missing: " + error.what());
        }
        text = std::move(stored);
        return value;
    }
    operator const T&() const { return Get(); }
    const T* operator->() const { return &Get(); }

    Saved& operator=(const T& next) {
        if constexpr (IS_NUMBER) {
            SavedData::SetInt(key, static_cast<int>(next));
        } else if constexpr (std::is_same_v<T, double>) {
            SavedData::SetDouble(key, next);
        } else if constexpr (std::is_same_v<T, std::string>) {
            SavedData::SetString(key, next);
        } else {
            SavedData::SetJSON(key, engine::WriteRecord(next).Write());
        }
        return *this;
    }
    Saved& operator=(const Saved& other) { return *this = other.Get(); }

    bool IsSaved() const { return SavedData::HasKey(key); }
    /// The fallback counts again.
    void Forget() { SavedData::DeleteKey(key); }

private:
    static constexpr bool IS_NUMBER = std::is_same_v<T, int> || std::is_same_v<T, bool> || std::is_enum_v<T>;
    /// No saved text looks like this.
    static constexpr std::string_view NOTHING{"\0", 1};

    T Read(const std::string& stored) const {
        if constexpr (std::is_same_v<T, bool>) {
            return SavedData::GetInt(key, fallback) > 0;
        } else if constexpr (std::is_enum_v<T>) {
            const T saved = static_cast<T>(SavedData::GetInt(key, static_cast<int>(fallback)));
            return engine::NameOf(saved).empty() ? fallback : saved;
        } else if constexpr (std::is_same_v<T, int>) {
            return SavedData::GetInt(key, fallback);
        } else if constexpr (std::is_same_v<T, double>) {
            return SavedData::GetDouble(key, fallback);
        } else if constexpr (std::is_same_v<T, std::string>) {
            return stored;
        } else {
            return engine::ReadRecord<T>(SavedData::GetJSON(key, {}));
        }
    }

    std::string key;
    T fallback;
    mutable std::string text{NOTHING};
    mutable T value;
};

}
