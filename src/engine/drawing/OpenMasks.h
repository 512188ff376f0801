#pragma once
#include "engine/drawing/DrawList.h"

namespace engine {

class SpriteMask;

/// The masks that act on what is drawn just now, while the queue goes down into sorting groups and up again.
class OpenMasks {
public:
    void Clear();
    std::size_t Count() const { return open.size(); }
    /// Adds a mask if it acts on what is drawn at this order.
    void Add(SpriteMask& mask, int order);
    void ShrinkTo(std::size_t count) { open.resize(count); }

    /// Sees to it that the list holds the open masks, and sets up the test of a renderer. False when it
    /// cannot be seen.
    bool Test(DrawList& list, MaskTest test, DrawState& state);

private:
    std::vector<SpriteMask*> open;
    /// Those in the list's latest mask.
    std::vector<SpriteMask*> drawn;
    std::uint8_t level = 0;
};

}
