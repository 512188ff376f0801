#include "tessary/hexgame/play/puzzle/PuzzleMask.h"

#include "engine/drawing/SpriteMask.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<PuzzleMask> registered{"PuzzleMask"};
}

void PuzzleMask::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("mask", mask);
}

void PuzzleMask::SetMaskRange(int sortingOrder) {
    mask->SetRange(sortingOrder - 1, sortingOrder + 1);
}

}
