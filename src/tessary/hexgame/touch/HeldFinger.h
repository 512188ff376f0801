#pragma once
#include <optional>

#include "engine/time/Time.h"

namespace Tessary::HexGame {

/// The finger that holds something. Whoever is told of it in every frame notices here when it was forgotten
/// without a word, as happens when touches are switched off.
class HeldFinger {
public:
    void Seen() { frame = engine::Time::Frame(); }
    void LetGo() { frame.reset(); }
    bool IsHolding() const { return frame.has_value(); }
    bool IsLost() const { return frame && engine::Time::Frame() > *frame + 1; }

private:
    std::optional<std::uint64_t> frame;
};

}
