#include "engine/files/Preferences.h"

#include <atomic>
#include <map>
#include <mutex>
#include <optional>
#include <vector>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/log/Log.h"
#include "engine/time/Threads.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

using Values = std::map<std::string, std::string, std::less<>>;
/// By key; nothing where one was deleted.
using Changes = std::map<std::string, std::optional<std::string>, std::less<>>;

/// The file, and what it holds or will hold next. Changes come from the main thread, writing happens on any.
class PreferencesFile {
public:
    Values Read() {
        try {
            if (const auto text = Files::ReadText(path))
                for (const auto& [key, value] : Json::Parse(*text).AsObject()) values[key] = value.AsText();
        } catch (const std::exception& error) {
            KeepBroken(error.what());
        }
        return values;
    }

    void HandOver(Changes changes) {
        const std::lock_guard lock(changesMutex);
        handedOver.push_back(std::move(changes));
    }

    /// On a slow disk all that comes meanwhile waits in one thread, not in one for each.
    void WriteInBackground() {
        if (!isWaiting.exchange(true)) RunInBackground([this] { Write(); });
    }

    void Write() {
        const std::lock_guard lock(fileMutex);
        isWaiting = false;
        TakeChanges();
        if (!hasChanges) return;
        try {
            Files::Write(path, Json(Json::Members(values.begin(), values.end())).Write(1));
            hasChanges = false;
        } catch (const fs::filesystem_error& error) {
            Log::Error(std::string("Preferences were not saved: ") + error.what());
        }
    }

private:
    void TakeChanges() {
        std::vector<Changes> taken;
        {
            const std::lock_guard lock(changesMutex);
            taken.swap(handedOver);
        }
        for (Changes& changes : taken) {
            for (auto& [key, value] : changes) {
                if (value) {
                    values[key] = std::move(*value);
                } else {
                    values.erase(key);
                }
                hasChanges = true;
            }
        }
    }

    /// What can still be read by a person is not written over.
    void KeepBroken(const std::string& reason) {
        fs::path kept = path;
        std::error_code unknown;
        // What lies there may be a link to itself, and following that would fail for ever.
        for (int number = 1; fs::exists(fs::symlink_status(kept, unknown)); ++number)
            kept = fs::path(path) += ".broken" + std::to_string(number);
        std::error_code failed;
        fs::rename(path, kept, failed);
        Log::Error("The preferences in " + path.native() + " are broken: " + reason +
                   (failed ? "" : "; they are kept as " + kept.filename().native()));
    }

    const fs::path path = DataFolder::Get() / "preferences.json";
    std::mutex fileMutex;
    Values values;
    bool hasChanges = false;
    std::mutex changesMutex;
    std::vector<Changes> handedOver;
    /// Somebody will write and has not yet taken the changes.
    std::atomic<bool> isWaiting = false;
};

PreferencesFile& File() {
    static auto* file = new PreferencesFile;  // the last work in the background may outlive static objects
    return *file;
}

class Store {
public:
    static Store& Get() {
        static Store store;
        return store;
    }

    Values values = File().Read();
    /// Since the last flush.
    Changes changes;

    void HandOver() {
        if (!changes.empty()) File().HandOver(std::exchange(changes, {}));
    }

private:
    Store() = default;
    ~Store() { Preferences::Flush(); }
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

std::vector<std::string> Preferences::Keys() {
    std::vector<std::string> keys;
    for (const auto& [key, value] : Store::Get().values) keys.push_back(key);
    return keys;
}

void Preferences::Set(std::string_view key, std::string_view value) {
    Store& store = Store::Get();
    const auto [entry, isNew] = store.values.try_emplace(std::string(key));
    if (!isNew && entry->second == value) return;
    entry->second = value;
    store.changes.insert_or_assign(entry->first, entry->second);
}

void Preferences::Delete(std::string_view key) {
    Store& store = Store::Get();
    const auto found = store.values.find(key);
    if (found == store.values.end()) return;
    store.changes.insert_or_assign(found->first, std::nullopt);
    store.values.erase(found);
}

void Preferences::DeleteAll() {
    Store& store = Store::Get();
    for (const auto& [key, value] : store.values) store.changes.insert_or_assign(key, std::nullopt);
    store.values.clear();
}

void Preferences::Flush() {
    Store::Get().HandOver();
    File().Write();
}

void Preferences::FlushInBackground() {
    Store::Get().HandOver();
    File().WriteInBackground();
}

}
