#include "tessary/hexgame/puzzle/PuzzleMask.h"

#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<PuzzleMask> registered{"PuzzleMask"};
}

void PuzzleMask::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("mask", mask);
    field("rim", rim);
}

void PuzzleMask::SetMaskRange(int sortingOrder) {
    mask->SetRange(sortingOrder - 1, sortingOrder + 1);
    if (rim) rim->order = sortingOrder + 1;
}

}
