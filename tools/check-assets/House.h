#pragma once
#include <string>
#include <vector>

/// What the animals of the dollhouse rely on and would miss without a word: depths, the order of floors and
/// rooms, doors, colliders with their tags, rooms that open one after another, and everything that animals
/// do, for each species.
std::vector<std::string> CheckHouse();
