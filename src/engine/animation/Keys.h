#pragma once
#include <algorithm>
#include <vector>

#include "engine/maths/Easing.h"

namespace engine {

/// A value over time. Each key says how it is reached from the one before; before the first and after the
/// last key the value stands still. Of several keys at one time the last counts, which makes a jump.
template <class T>
struct Keys {
    struct Key {
        float time = 0;
        T value{};
        Ease ease = Ease::InOutSine;
    };
    std::vector<Key> keys;

    bool IsEmpty() const { return keys.empty(); }

    /// Needs a key.
    T At(float time) const {
        const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                           [](float wanted, const Key& key) { return wanted < key.time; });
        if (next == keys.begin()) return next->value;
        const Key& last = *(next - 1);
        if (next == keys.end()) return last.value;
        return Mix(last.value, next->value, Eased(next->ease, (time - last.time) / (next->time - last.time)));
    }
};

/// The same for what cannot be mixed: it changes at each key. Nothing before the first one.
template <class T>
struct Steps {
    struct Key {
        float time = 0;
        T value{};
    };
    std::vector<Key> keys;

    bool IsEmpty() const { return keys.empty(); }

    const T* At(float time) const {
        const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                           [](float wanted, const Key& key) { return wanted < key.time; });
        return next == keys.begin() ? nullptr : &(next - 1)->value;
    }
};

}
