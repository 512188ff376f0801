/*
 * Checks where a tilemap places its cells in the world, under a parent that is turned and then
 * tilted, and which cells and bounds it reports after loading and after Clear.
 */
#include "engine/drawing/Tilemap.h"

#include "engine/Authored.h"
#include "engine/Stage.h"

namespace engine {
namespace {

using TilemapTest = Stage;

TEST_F(TilemapTest, OddRowsLieHalfACellToTheRightAndGrowUpwards) {
    root.SetLocalAngles({-90, 0, 0});
    auto& map = SceneObject::Create("Map", &root).Add<Tilemap>();
    map.cellSize = {2, 4};
    // Odd rows move by half the width, 1, and rows lie three quarters of the height, 3, apart. Row
    // -1 counts as odd as well.
    const std::pair<ivec3, vec3> cases[] = {{{0, 0, 0}, {0, 0, 0}},
                                            {{3, 0, 0}, {6, 0, 0}},
                                            {{0, 1, 0}, {1, 3, 0}},
                                            {{0, -1, 0}, {1, -3, 0}},
                                            {{0, 2, 0}, {0, 6, 0}}};
    for (const auto& [cell, place] : cases) EXPECT_LT(glm::distance(map.CellToWorld(cell), place), 1e-4f);

    // A board that is tilted by 30 degrees: its upper rows lie farther away.
    root.SetLocalAngles({30 - 90, 0, 0});
    // Row 2 lies 6 up the board, which gives 6 * sin(30°) = 3 in depth.
    const vec3 upper = map.CellToWorld({0, 2, 0});
    EXPECT_NEAR(upper.y, 6 * std::cos(glm::radians(30.0f)), 1e-4);
    EXPECT_NEAR(upper.z, 3, 1e-4);
}

TEST_F(TilemapTest, KnowsItsCells) {
    auto& map = Authored<Tilemap>(R"({ "Tilemap": { "cells": [[-1, 2], [3, 0]] } })");
    EXPECT_EQ(map.GetBounds().min, ivec3(-1, 0, 0));
    // The maximum is itself a cell position, not one beyond.
    EXPECT_EQ(map.GetBounds().max, ivec3(3, 2, 0));
    EXPECT_TRUE(map.Has({3, 0, 0}));
    EXPECT_FALSE(map.Has({0, 0, 0}));
    map.Clear();
    EXPECT_FALSE(map.Has({3, 0, 0}));
    // An empty map has a maximum below its minimum.
    EXPECT_LT(map.GetBounds().max.x, map.GetBounds().min.x);
}

}
}
