#include "quillory/base/saved_data/SavedPairs.h"

namespace Quillory {

const std::string* SavedPairs::Find(std::string_view key) const {
    const auto place = places.find(key);
    return place == places.end() ? nullptr : &place->second->value;
}

void SavedPairs::Set(std::string_view key, std::string_view value) {
    const auto place = places.find(key);
    if (place != places.end()) {
        place->second->value = value;
        return;
    }
    pairs.push_back({std::string(key), std::string(value)});
    places.emplace(pairs.back().key, std::prev(pairs.end()));
}

void SavedPairs::Remove(std::string_view key) {
    const auto place = places.find(key);
    if (place == places.end()) return;
    const auto pair = place->second;
    places.erase(place);
    pairs.erase(pair);
}

}
