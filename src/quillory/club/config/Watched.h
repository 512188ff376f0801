#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// A value that everybody may read and write. Writing another one tells its listeners; the same one again
/// tells nobody.
template <class T, class... Told>
class Watched {
public:
    Watched(T value, const Event<Told...>& onChanged) : value(value), onChanged(onChanged) {}
    Watched(const Watched&) = delete;

    operator const T&() const { return value; }
    const T& Get() const { return value; }

    Watched& operator=(const T& next) {
        if (IsSame(next)) return *this;
        value = next;
        if constexpr (sizeof...(Told) == 0) {
            onChanged();
        } else {
            onChanged(next);
        }
        return *this;
    }

private:
    bool IsSame(const T& next) const {
        if constexpr (std::is_same_v<T, engine::vec2>) {
            return engine::AreSame(value, next);
        } else {
            return value == next;
        }
    }

    T value;
    const Event<Told...>& onChanged;
};

}
