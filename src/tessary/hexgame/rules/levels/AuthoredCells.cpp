#include "tessary/hexgame/rules/levels/AuthoredCells.h"

namespace Tessary::HexGame::Tiles {

using engine::vec2;

void VisitCell(engine::FieldVisitor& field, const char* name, ivec3& cell) {
    vec2 authored(cell);
    field(name, authored);
    cell = ivec3(authored, 0);
}

void VisitCells(engine::FieldVisitor& field, const char* name, std::vector<ivec3>& cells) {
    std::vector<vec2> authored(cells.begin(), cells.end());
    field(name, authored);
    cells.clear();
    for (const vec2 cell : authored) cells.emplace_back(cell, 0);
}

}
