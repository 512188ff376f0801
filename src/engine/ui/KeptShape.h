#pragma once
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/events/Ref.h"

namespace engine {

/// The triangles of an element in its own units, kept until it changes and copied to its place in every
/// frame.
class KeptShape {
public:
    /// Empty, for the element to fill.
    DrawList& Begin();
    /// The element has filled it.
    void End();
    /// False when a texture was destroyed since: the shape must not be shown any more.
    bool IsWhole() const;

    void AppendTo(DrawList& target, const mat4& place, const Color& tint, int clip = -1,
                  std::uint32_t shade = 0) const;

private:
    DrawList list;
    std::vector<LifeNumber> textures;
};

/// How many pixels a unit takes for those who draw their shape for it, such as letters. While an element
/// grows or shrinks, its old shape does; it gets a new one when that rests.
class SteadyPixels {
public:
    /// Whether the shape has to be made anew. `usual` is a guess for the first one.
    bool Update(float pixelsPerUnit, float usual) {
        const bool rests = std::exchange(last, pixelsPerUnit) == pixelsPerUnit;
        const float next = rests ? pixelsPerUnit : chosen > 0 ? chosen : usual;
        return std::exchange(chosen, next) != next;
    }
    float Get() const { return chosen; }

private:
    float last = 0;
    float chosen = 0;
};

}
