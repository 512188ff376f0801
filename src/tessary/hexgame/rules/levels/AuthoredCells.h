#pragma once
#include <vector>

#include "engine/authored/Fields.h"

namespace Tessary::HexGame::Tiles {

using engine::ivec3;

/// Fields with cells of the board, written as [column, row].
void VisitCell(engine::FieldVisitor& field, const char* name, ivec3& cell);
void VisitCells(engine::FieldVisitor& field, const char* name, std::vector<ivec3>& cells);

}
