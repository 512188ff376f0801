#include "engine/drawing/ShrinkingRows.h"

#include <algorithm>

namespace engine {

namespace {

void AddPixel(float* sum, const std::uint8_t* rgba, int share) {
    const auto weight = static_cast<float>(rgba[3] * share);
    for (int channel = 0; channel < 3; ++channel) sum[channel] += static_cast<float>(rgba[channel]) * weight;
    sum[3] += weight;
}

std::uint8_t Rounded(float value) {
    return static_cast<std::uint8_t>(value + 0.5f);
}

}

ShrinkingRows::ShrinkingRows(ivec2 from, ivec2 to) : from(from), picture{to, {}}, missing(from.y) {
    const std::size_t rowLength = std::size_t{4} * static_cast<std::size_t>(to.x);
    picture.rgba.resize(rowLength * static_cast<std::size_t>(to.y));
    if (from == to) return;
    narrowed.resize(rowLength);
    sums.resize(rowLength);
}

void ShrinkingRows::Add(const std::uint8_t* row) {
    const ivec2 to = picture.size;
    if (from == to) {
        std::copy_n(row, 4 * to.x, picture.rgba.data() + finishedBytes);
        finishedBytes += static_cast<std::size_t>(4 * to.x);
        return;
    }
    Narrow(row);
    const int share = std::min(to.y, missing);
    AddNarrowed(share);
    if (missing > 0) return;
    FinishRow();
    missing = from.y;
    AddNarrowed(to.y - share);
}

void ShrinkingRows::Narrow(const std::uint8_t* row) {
    const int width = picture.size.x;
    std::ranges::fill(narrowed, 0.0f);
    float* sum = narrowed.data();
    int lacking = from.x;
    for (int x = 0; x < from.x; ++x, row += 4) {
        const int share = std::min(width, lacking);
        AddPixel(sum, row, share);
        lacking -= share;
        if (lacking > 0) continue;
        sum += 4;
        lacking = from.x - (width - share);
        if (share < width) AddPixel(sum, row, width - share);
    }
}

void ShrinkingRows::AddNarrowed(int share) {
    missing -= share;
    const auto weight = static_cast<float>(share);
    for (std::size_t i = 0; i < sums.size(); ++i) sums[i] += narrowed[i] * weight;
}

void ShrinkingRows::FinishRow() {
    const float whole = static_cast<float>(from.x) * static_cast<float>(from.y);
    std::uint8_t* rgba = picture.rgba.data() + finishedBytes;
    for (std::size_t i = 0; i < sums.size(); i += 4) {
        const float alpha = sums[i + 3];
        for (std::size_t channel = i; channel < i + 3; ++channel)
            rgba[channel] = alpha > 0 ? Rounded(sums[channel] / alpha) : std::uint8_t{0};
        rgba[i + 3] = Rounded(alpha / whole);
    }
    finishedBytes += sums.size();
    std::ranges::fill(sums, 0.0f);
}

}
