#include "engine/maths/Curve.h"

namespace engine {

Curve Curve::Line(vec2 from, vec2 to) {
    const float slope = to.x == from.x ? 0 : (to.y - from.y) / (to.x - from.x);
    return {{{from.x, from.y, slope, slope}, {to.x, to.y, slope, slope}}};
}

Curve Curve::Through(std::vector<Key> keys) {
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
    return {std::move(keys)};
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;

    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float at, const Key& key) { return at < key.time; });
    const Key& from = *(next - 1);
    const Key& to = *next;
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.out +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * length * to.in;
}

Color Gradient::At(float share) const {
    if (keys.empty()) return {};
    if (share <= keys.front().time) return keys.front().color;
    for (std::size_t i = 1; i < keys.size(); ++i) {
        const Key& from = keys[i - 1];
        const Key& to = keys[i];
        if (share < to.time) return Mix(from.color, to.color, (share - from.time) / (to.time - from.time));
    }
    return keys.back().color;
}

}
