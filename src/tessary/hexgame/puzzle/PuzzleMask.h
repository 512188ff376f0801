#pragma once
#include "tessary/Tessary.h"

namespace engine {
class SpriteMask;
class SpriteRenderer;
}

namespace Tessary::HexGame {

/// A hole in the shape of a cell, through which the hidden puzzle shows.
class PuzzleMask : public Component {
public:
    /// Only what is drawn at this order shows through.
    void SetMaskRange(int sortingOrder);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SpriteMask> mask;
    /// Lies over the edge of what shows.
    Ref<engine::SpriteRenderer> rim;
};

}
