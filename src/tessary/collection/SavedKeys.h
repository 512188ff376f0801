#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Tessary::Collection {

/// Full keys of animals that are saved under one name: each once, in the order in which they came.
class SavedKeys {
public:
    explicit SavedKeys(std::string_view saveDataKey) : saveDataKey(saveDataKey) {}

    void Load();
    void Save() const;

    const std::vector<std::string>& All() const { return keys; }
    bool Contains(std::string_view fullKey) const;

    // They change nothing that is saved.
    /// False when it was there already.
    bool Add(std::string_view fullKey);
    bool Remove(std::string_view fullKey);
    void Clear() { keys.clear(); }

private:
    std::string_view saveDataKey;
    std::vector<std::string> keys;
};

}
