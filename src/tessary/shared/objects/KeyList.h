#pragma once
#include <functional>
#include <span>
#include <vector>

namespace Tessary::Shared {

/// A list that grows and can be the key of an unordered map: equal lists have the same elements in the same
/// order.
template <class T>
class KeyList {
public:
    KeyList() = default;
    explicit KeyList(std::size_t capacity) { items.reserve(capacity); }

    void Add(const T& item) {
        items.push_back(item);
        hashCode ^= static_cast<int>(std::hash<T>{}(item));
    }
    void AddRange(std::span<const T> range) {
        for (const T& item : range) Add(item);
    }

    const T& operator[](int index) const { return items[index]; }
    int Count() const { return static_cast<int>(items.size()); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    /// The same for every order of the elements.
    int GetHashCode() const { return hashCode; }
    bool operator==(const KeyList& other) const { return hashCode == other.hashCode && items == other.items; }

private:
    int hashCode = 0;
    std::vector<T> items;
};

}

template <class T>
struct std::hash<Tessary::Shared::KeyList<T>> {
    std::size_t operator()(const Tessary::Shared::KeyList<T>& list) const noexcept {
        return list.GetHashCode();
    }
};
