#include "engine/files/Preferences.h"

#include <map>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/log/Log.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

class Store {
public:
    static Store& Get() {
        static Store store;
        return store;
    }

    std::map<std::string, std::string, std::less<>> values;
    bool hasChanges = false;

    void Flush() {
        if (!hasChanges) return;
        Json::Members members(values.begin(), values.end());
        try {
            Files::Write(path, Json(std::move(members)).Write(1));
            hasChanges = false;
        } catch (const fs::filesystem_error& error) {
            Log::Error(std::string("Preferences were not saved: ") + error.what());
        }
    }

private:
    Store() {
        try {
            const auto text = Files::ReadText(path);
            if (!text) return;
            for (const auto& [key, value] : Json::Parse(*text).AsObject()) values[key] = value.AsText();
        } catch (const std::exception& error) {
            KeepBroken(error.what());
        }
    }
    ~Store() { Flush(); }

    /// What can still be read by a person is not written over.
    void KeepBroken(const std::string& reason) {
        fs::path kept = path;
        for (int number = 1; fs::exists(kept); ++number) kept = fs::path(path) += ".broken" + std::to_string(number);
        std::error_code failed;
        fs::rename(path, kept, failed);
        Log::Error("The preferences in " + path.native() + " are broken: " + reason +
                   (failed ? "" : "; they are kept as " + kept.filename().native()));
    }

    const fs::path path = DataFolder::Get() / "preferences.json";
};

}

bool Preferences::Has(std::string_view key) {
    return Store::Get().values.contains(key);
}

std::string Preferences::Get(std::string_view key, std::string_view fallback) {
    const auto& values = Store::Get().values;
    const auto found = values.find(key);
    return found == values.end() ? std::string(fallback) : found->second;
}

void Preferences::Set(std::string_view key, std::string_view value) {
    Store& store = Store::Get();
    const auto [entry, isNew] = store.values.try_emplace(std::string(key));
    if (!isNew && entry->second == value) return;
    entry->second = value;
    store.hasChanges = true;
}

void Preferences::Delete(std::string_view key) {
    Store& store = Store::Get();
    const auto found = store.values.find(key);
    if (found == store.values.end()) return;
    store.values.erase(found);
    store.hasChanges = true;
}

void Preferences::DeleteAll() {
    Store& store = Store::Get();
    store.hasChanges |= !store.values.empty();
    store.values.clear();
}

void Preferences::Flush() {
    Store::Get().Flush();
}

}
