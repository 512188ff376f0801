#pragma once
#include <string>

#include "Ground.h"

namespace navigation {

/// The mesh that the game loads. Throws `std::runtime_error` when nothing can be walked on.
std::string Bake(const Ground& ground);

}
