#pragma once
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

/// The members of an enumeration by name, taken from the compiler. Values from -1 to 126 have names.
struct EnumNames {
    struct Member {
        int value;
        std::string_view name;
    };
    std::vector<Member> members;

    std::string_view NameOf(int value) const;
    std::optional<int> ValueOf(std::string_view name) const;
};

namespace detail {
constexpr int FirstNamed = -1;
constexpr int NamedCount = 128;

/// Reads "... [E = Colour, values = <(Colour)-1, Colour::Red, Colour::Green, (Colour)2>]".
EnumNames ReadEnumNames(std::string_view text);

template <class E, E... values>
consteval std::string_view Spelled() {
    return {__PRETTY_FUNCTION__, sizeof __PRETTY_FUNCTION__ - 1};
}
template <class E, int... offsets>
consteval std::string_view SpelledMembers(std::integer_sequence<int, offsets...>) {
    return Spelled<E, static_cast<E>(FirstNamed + offsets)...>();
}
}

template <class E>
    requires std::is_enum_v<E>
const EnumNames& NamesOf() {
    static const EnumNames names = detail::ReadEnumNames(
        detail::SpelledMembers<E>(std::make_integer_sequence<int, detail::NamedCount>{}));
    return names;
}

/// Empty for a value without a name.
template <class E>
std::string_view NameOf(E value) {
    return NamesOf<E>().NameOf(static_cast<int>(value));
}
template <class E>
std::optional<E> ValueOf(std::string_view name) {
    const auto value = NamesOf<E>().ValueOf(name);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

}
