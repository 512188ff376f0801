#pragma once
#include <optional>

#include "engine/events/Ref.h"
#include "engine/maths/Maths.h"

namespace Tessary::Collection {
class AnimalData;
}
namespace Tessary::HexGame {
class Kap;
}

namespace app {

/// The best drag in a level now, in pixels from the lower left: what a lesson's hand shows, or what the game
/// would suggest.
struct BestMove {
    /// Nothing while nothing can be dragged.
    static std::optional<BestMove> Find();

    /// From the finger to what has to come over the end: the disc that hangs beside it, in a lesson itself.
    engine::vec2 OffsetFrom(engine::vec2 finger) const;
    /// The disc did not go back to the tray.
    bool IsDone() const;

    engine::vec2 from{0};
    engine::vec2 to{0};
    /// Nothing in a lesson.
    engine::Ref<Tessary::HexGame::Kap> disc = nullptr;
    const Tessary::Collection::AnimalData* animal = nullptr;
};

}
