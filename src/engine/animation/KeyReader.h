#pragma once
#include <string>

#include "engine/animation/Keys.h"
#include "engine/files/Json.h"
#include "engine/maths/Maths.h"

namespace engine {

/// Keys as rigs and clips write them: `[[0], [0.3, 12, "OutBack"], [0.8]]`. A key begins with its time;
/// without values the thing is as it was drawn. The last word says how the key is reached: an easing, smooth
/// if none is named, or "Jump". Throws `JsonError`.
Keys<float> ReadTurns(const Json& rows);
/// Two numbers, multiplied by `unit`.
Keys<vec2> ReadMoves(const Json& rows, float unit);
/// One number or two.
Keys<vec2> ReadScales(const Json& rows);
/// A height; the width makes up for it.
Keys<vec2> ReadSquashes(const Json& rows);
Keys<Color> ReadColors(const Json& rows);

/// Of a key: never negative.
float ReadKeyTime(const Json& row);

/// `[[0, "open"], [0.3, "closed"]]`
template <class T, class Read>
Steps<T> ReadSteps(const Json& rows, Read read) {
    Steps<T> steps;
    for (const Json& row : rows.AsList()) {
        const float time = ReadKeyTime(row);
        if (row.AsList().size() != 2) throw JsonError("the key needs a time and one value", row.line);
        steps.keys.push_back({time, read(row.AsList()[1])});
    }
    return steps;
}

}
