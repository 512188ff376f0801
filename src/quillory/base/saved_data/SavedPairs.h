#pragma once
#include <list>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Quillory {

/// Texts by key, in the order in which the keys were first set.
class SavedPairs {
public:
    struct Pair {
        const std::string key;
        std::string value;
    };

    SavedPairs() = default;
    SavedPairs(SavedPairs&&) = default;
    SavedPairs& operator=(SavedPairs&&) = default;

    /// Nothing when the key is not there.
    const std::string* Find(std::string_view key) const;
    void Set(std::string_view key, std::string_view value);
    void Remove(std::string_view key);

    std::size_t Count() const { return pairs.size(); }
    bool IsEmpty() const { return pairs.empty(); }
    auto begin() const { return pairs.begin(); }
    auto end() const { return pairs.end(); }

private:
    std::list<Pair> pairs;
    /// The keys' texts lie in the list, whose nodes never move.
    std::unordered_map<std::string_view, std::list<Pair>::iterator> places;
};

}
