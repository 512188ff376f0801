#pragma once
#include <array>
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

    std::string_view NameOf(int value) const {
        for (const Member& member : members)
            if (member.value == value) return member.name;
        return {};
    }
    std::optional<int> ValueOf(std::string_view name) const {
        for (const Member& member : members)
            if (member.name == name) return member.value;
        return {};
    }
};

namespace detail {
template <class E, E value>
constexpr std::string_view MemberName() {
    // "... [E = Colour, value = Colour::Blue]", or "value = (Colour)7]" for a number without a member
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.rfind("value = ") + 8);
    text.remove_suffix(1);
    if (const auto colon = text.rfind(':'); colon != text.npos) text = text.substr(colon + 1);
    const bool isNumber = text.empty() || text.front() == '-' || (text.front() >= '0' && text.front() <= '9');
    return isNumber || text.find(')') != text.npos ? std::string_view() : text;
}

constexpr int FirstNamed = -1;
constexpr int NamedCount = 128;

template <class E, int... offsets>
constexpr std::array<std::string_view, NamedCount> AllNames(std::integer_sequence<int, offsets...>) {
    return {MemberName<E, static_cast<E>(FirstNamed + offsets)>()...};
}
}

template <class E>
    requires std::is_enum_v<E>
const EnumNames& NamesOf() {
    static const EnumNames names = [] {
        static constexpr auto all =
            detail::AllNames<E>(std::make_integer_sequence<int, detail::NamedCount>{});
        EnumNames result;
        for (int i = 0; i < detail::NamedCount; ++i)
            if (!all[i].empty()) result.members.push_back({detail::FirstNamed + i, all[i]});
        return result;
    }();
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
