#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string_view>
#include <type_traits>

namespace engine {

class Referable;

/// The number of one life: never used again, 0 for none. The lower half is a slot, the upper its generation.
using LifeNumber = std::uint64_t;

namespace lives {
constexpr std::uint32_t MaximumLives = 1u << 20;
/// Only the pages of slots that were ever used take memory.
extern std::uint32_t generations[MaximumLives];

inline bool IsAlive(LifeNumber life) {
    return life != 0 &&
           generations[static_cast<std::uint32_t>(life)] == static_cast<std::uint32_t>(life >> 32);
}
/// The object behind a life, nothing once it has ended.
Referable* Find(LifeNumber life);
}

/// What a `Ref` can refer to: scene objects, components, textures.
class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    LifeNumber Life() const { return life; }
    bool IsAlive() const { return lives::IsAlive(life); }

    virtual ~Referable();

protected:
    Referable();

    /// From here on every reference tests false. The memory lives on until the object is deleted.
    void EndLife();

    bool IsPinned() const { return pins > 0; }

private:
    friend class Pin;
    LifeNumber life;
    int pins = 0;
};

/// Keeps the memory (not the life) of an object while a coroutine that is a member of it exists.
class Pin {
public:
    Pin() = default;
    explicit Pin(Referable& object) : object(&object) { ++object.pins; }
    Pin(const Pin&) = delete;
    Pin& operator=(const Pin&) = delete;
    ~Pin() {
        if (object) --object->pins;
    }

private:
    Referable* object = nullptr;
};

/// A call through a reference whose object is gone. It ends the callback that made it, not the game.
class MissingReference : public std::runtime_error {
public:
    explicit MissingReference(std::string_view type);
    [[noreturn]] static void Throw(std::string_view type);
};

namespace detail {
template <class T>
consteval std::string_view SpelledWith() {
    return {__PRETTY_FUNCTION__, sizeof __PRETTY_FUNCTION__ - 1};
}
constexpr std::size_t TypeBegins = SpelledWith<int>().find("int]");
}

/// As the compiler spells it.
template <class T>
consteval std::string_view TypeName() {
    constexpr auto text = detail::SpelledWith<T>();
    return text.substr(detail::TypeBegins, text.size() - detail::TypeBegins - 1);
}

/// Refers to an object, component or texture beyond the current call and keeps nothing alive. `T` may be an
/// interface or only declared. Tests false when there is nothing or when the thing was destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : pointer(object), life(LifeOf(object)) {}
    Ref(T& object) : Ref(&object) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : pointer(other.pointer), life(other.life) {}

    explicit operator bool() const { return lives::IsAlive(life); }
    /// Nothing once the object was destroyed.
    T* Get() const { return *this ? pointer : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) MissingReference::Throw(TypeName<T>());
        return *pointer;
    }
    /// Tells objects apart even after their death, as a key in a map.
    LifeNumber Life() const { return life; }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return Alive() == other.Alive();
    }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class U>
    friend class Ref;

    LifeNumber Alive() const { return *this ? life : 0; }

    static LifeNumber LifeOf(T* object) {
        if (!object) return 0;
        if constexpr (std::is_base_of_v<Referable, T>) {
            return object->Life();
        } else {
            auto* referable = dynamic_cast<const Referable*>(object);
            return referable ? referable->Life() : 0;
        }
    }

    T* pointer = nullptr;
    LifeNumber life = 0;
};

}

template <class T>
struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& ref) const noexcept {
        return std::hash<std::uint64_t>{}(ref.Life());
    }
};
