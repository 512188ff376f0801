#pragma once
#include <string>
#include <vector>

#include "engine/objects/Component.h"

namespace engine {

/// The hex cells of a board: which there are, and where each lies in the world. Nothing draws it.
///
/// The hexes stand on a tip. Cell (0, 0) lies at the object; rows grow upwards, and every odd one lies half a
/// cell to the right. The cells lie in the object's x-z plane, so a parent turned by -90 degrees about x
/// stands them upright.
class Tilemap : public Component {
public:
    /// From flat side to flat side, and from tip to tip.
    vec2 cellSize{1, 1.1547f};

    /// The centre of any cell, there or not.
    vec3 CellToWorld(ivec3 cell) const;
    bool Has(ivec3 cell) const;
    /// Smallest and largest column and row, both included; the end lies before the beginning when there are
    /// none.
    struct CellBounds {
        ivec3 min{0};
        ivec3 max{-1};
    };
    CellBounds GetBounds() const;
    void Clear() { cells.clear(); }

    void Fields(FieldVisitor& field) override;

private:
    /// Columns and rows.
    std::vector<vec2> cells;
};

}
