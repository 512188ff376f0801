#pragma once
#include <string>
#include <vector>

#include "Drawing.h"

namespace pictures {

/// A texture as the game reads it: in several sizes one after the other, each half as large as the one
/// before. Each is packed in pieces of some rows, so that it can travel in steps.
struct PackedTexture {
    std::string bytes;
    /// What each size takes of them.
    std::vector<std::size_t> sizes;
};

PackedTexture PackSizes(Pixels texture);

}
