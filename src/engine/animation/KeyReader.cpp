#include "engine/animation/KeyReader.h"

#include <cmath>

#include "engine/text/EnumNames.h"

namespace engine {

namespace {

/// How much of the height that a squash takes away goes into the width.
constexpr float Softness = 0.6f;

float NumberAt(const Json& row, std::size_t index) {
    return static_cast<float>(row.AsList()[index].AsNumber());
}

bool IsWay(const Json& json) {
    return json.IsText() && !json.AsText().starts_with('#');
}

/// `read` is given the row and the number of its values, which is at least 1.
template <class T, class Read>
Keys<T> ReadKeys(const Json& rows, std::size_t most, const T& asDrawn, Read read) {
    Keys<T> into;
    for (const Json& row : rows.AsList()) {
        typename Keys<T>::Key key{ReadKeyTime(row), asDrawn, Ease::InOutSine};
        std::size_t count = row.AsList().size() - 1;
        bool isJump = false;
        if (count > 0 && IsWay(row.AsList().back())) {
            const std::string& way = row.AsList().back().AsText();
            const auto ease = ValueOf<Ease>(way);
            isJump = way == "Jump";
            if (!ease && !isJump) throw JsonError("\"" + way + "\" is no way to reach a key", row.line);
            key.ease = ease.value_or(Ease::Linear);
            --count;
        }
        if (count > most) throw JsonError("the key has too many values", row.line);
        if (count > 0) key.value = read(row, count);
        if (isJump && !into.keys.empty())
            into.keys.push_back({key.time, into.keys.back().value, Ease::Linear});
        into.keys.push_back(key);
    }
    return into;
}

}

float ReadKeyTime(const Json& row) {
    if (row.AsList().empty()) throw JsonError("a key begins with its time", row.line);
    const float time = NumberAt(row, 0);
    if (time < 0) throw JsonError("a key cannot lie before the start", row.line);
    return time;
}

Keys<float> ReadTurns(const Json& rows) {
    return ReadKeys(rows, 1, 0.0f, [](const Json& row, std::size_t) { return NumberAt(row, 1); });
}

Keys<vec2> ReadMoves(const Json& rows, float unit) {
    return ReadKeys(rows, 2, vec2(0), [&](const Json& row, std::size_t count) {
        if (count != 2) throw JsonError("a move has two values", row.line);
        return vec2(NumberAt(row, 1), NumberAt(row, 2)) * unit;
    });
}

Keys<vec2> ReadScales(const Json& rows) {
    return ReadKeys(rows, 2, vec2(1), [](const Json& row, std::size_t count) {
        return vec2(NumberAt(row, 1), NumberAt(row, count));
    });
}

Keys<vec2> ReadSquashes(const Json& rows) {
    return ReadKeys(rows, 1, vec2(1), [](const Json& row, std::size_t) {
        const float height = NumberAt(row, 1);
        if (height <= 0) throw JsonError("nothing can be squashed to nothing", row.line);
        return vec2(std::pow(height, -Softness), height);
    });
}

Keys<Color> ReadColors(const Json& rows) {
    return ReadKeys(rows, 1, Color{}, [](const Json& row, std::size_t) {
        Color color;
        const Json& text = row.AsList()[1];
        if (!Color::FromHex(text.AsText(), color))
            throw JsonError("\"" + text.AsText() + "\" is no colour", text.line);
        return color;
    });
}

}
