#pragma once
#include <vector>

#include "engine/drawing/Picture.h"

namespace engine {

/// Makes a picture out of the rows of a larger one as they come, so that the larger one never stands in
/// memory. Each pixel is the mean of those that it covers, and clear ones bring no colour with them.
class ShrinkingRows {
public:
    /// Both of `from`'s sides are at least those of `to`.
    ShrinkingRows(ivec2 from, ivec2 to);

    /// RGBA, the uppermost first.
    void Add(const std::uint8_t* row);
    /// After the last row.
    Picture Take() { return std::move(picture); }

private:
    void Narrow(const std::uint8_t* row);
    void AddNarrowed(int share);
    void FinishRow();

    ivec2 from;
    Picture picture;
    std::size_t finishedBytes = 0;

    // Colours hold their alpha in these.
    /// The row that came last, in the smaller width.
    std::vector<float> narrowed;
    std::vector<float> sums;
    /// How much the sums still lack. A row of the larger picture brings `to.y`, and one of the smaller
    /// picture takes `from.y`.
    int missing;
};

}
