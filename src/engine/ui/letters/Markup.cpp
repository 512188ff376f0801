#include "engine/ui/letters/Markup.h"

#include <charconv>
#include <optional>

#include "engine/text/Utf8.h"

namespace engine {

namespace {

struct NamedColor {
    std::string_view name;
    Color color;
};
constexpr NamedColor namedColors[] = {
    {"black", {0, 0, 0, 1}},          {"blue", {0, 0, 1, 1}}, {"green", {0, 0.5f, 0, 1}},
    {"orange", {1, 0.5f, 0, 1}},      {"red", {1, 0, 0, 1}},  {"white", {1, 1, 1, 1}},
    {"yellow", {1, 0.92f, 0.02f, 1}},
};

}

std::optional<Color> ReadColor(std::string_view text) {
    for (const NamedColor& named : namedColors)
        if (named.name == text) return named.color;
    Color color;
    return Color::FromHex(text, color) ? std::optional(color) : std::nullopt;
}

namespace {

template <class Number>
std::optional<Number> ReadNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const std::string_view rest(end, static_cast<std::size_t>(text.data() + text.size() - end));
    if (error != std::errc() || !(rest.empty() || rest == "%")) return {};
    return number;
}

std::string_view WithoutQuotes(std::string_view text) {
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') return text.substr(1, text.size() - 2);
    return text;
}

class Reader {
public:
    Reader(float size, const Color& color) : sizes{size}, colors{color} {}

    MarkedText Read(std::string_view text, bool isRich) {
        while (!text.empty()) {
            if (isRich && text.front() == '<') {
                const auto end = text.find('>');
                if (end != text.npos && TakeTag(text.substr(1, end - 1))) {
                    text.remove_prefix(end + 1);
                    continue;
                }
            }
            const char32_t code = TakeCharacter(text);
            if (code != U'\r') Add(code);
        }
        return std::move(result);
    }

private:
    MarkedCharacter& Add(char32_t code) {
        return result.characters.emplace_back(code, sizes.back(), colors.back(), links.back());
    }

    /// False when it is none of ours and stays in the text.
    bool TakeTag(std::string_view tag) {
        if (tag == "br") {
            Add(U'\n');
            return true;
        }
        if (tag == "/color") return End(colors);
        if (tag == "/size") return End(sizes);
        if (tag == "/link") return End(links);

        const auto equals = tag.find('=');
        if (equals == tag.npos) return false;
        const std::string_view name = tag.substr(0, equals);
        const std::string_view value = WithoutQuotes(tag.substr(equals + 1));
        if (name == "color") return Begin(colors, ReadColor(value));
        if (name == "size") return Begin(sizes, ReadSize(value));
        if (name == "sprite") return TakeIcon(value);
        if (name != "link") return false;
        result.links.emplace_back(value);
        return Begin(links, std::optional(static_cast<int>(result.links.size()) - 1));
    }

    template <class T>
    static bool Begin(std::vector<T>& values, const std::optional<T>& next) {
        if (next) values.push_back(*next);
        return next.has_value();
    }
    template <class T>
    static bool End(std::vector<T>& values) {
        if (values.size() == 1) return false;
        values.pop_back();
        return true;
    }

    std::optional<float> ReadSize(std::string_view value) const {
        const auto number = ReadNumber<float>(value);
        if (!number || *number <= 0) return {};
        return value.ends_with('%') ? sizes.front() * *number / 100 : *number;
    }

    bool TakeIcon(std::string_view value) {
        const auto comma = std::min(value.find(','), value.size());
        const auto number = ReadNumber<int>(value.substr(0, comma));
        if (!number || *number < 0) return false;
        const bool isTinted = value.substr(comma).find("tint=1") != value.npos;
        MarkedCharacter& icon = Add(IconCode);
        icon.icon = *number;
        if (!isTinted) icon.color = Color().WithAlpha(icon.color.a);
        return true;
    }

    /// What counts now is at the end.
    std::vector<float> sizes;
    std::vector<Color> colors;
    std::vector<int> links{MarkedCharacter::None};
    MarkedText result;
};

}

MarkedText ReadMarkup(std::string_view text, float size, const Color& color, bool isRich) {
    return Reader(size, color).Read(text, isRich);
}

}
