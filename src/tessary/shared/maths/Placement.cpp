#include "tessary/shared/maths/Placement.h"

#include <glm/trigonometric.hpp>

namespace Tessary::Shared {

using engine::vec3;

void CirclePlacementSettings::Fields(engine::FieldVisitor& field) {
    field("minAngle", minAngle);
    field("maxAngle", maxAngle);
    field("distance", distance);
    field("pointCount", pointCount);
    field("circleHeight", circleHeight);
    field("currentCount", currentCount);
}

void HexPlacementSettings::Fields(engine::FieldVisitor& field) {
    field("hexWidth", hexWidth);
    field("hexHeight", hexHeight);
    field("maxHexCountPerRow", maxHexCountPerRow);
    field("allowMaxCountInOffsetRows", allowMaxCountInOffsetRows);
    field("hexCount", hexCount);
    field("style", style);
}

namespace CirclePlacement {

float GetAngleStep(float minAngle, float maxAngle, int pointCount) {
    return (maxAngle - minAngle) / static_cast<float>(pointCount - 1);
}

float GetAngleOffset(float minAngle, float maxAngle, float angleStep, int count) {
    if (count <= 0) return 0;
    return -std::abs((maxAngle - minAngle) / 2) - static_cast<float>(count - 1) / 2 * angleStep;
}

float GetAngle(float minAngle, float angleStep, float angleOffset, int index) {
    return static_cast<float>(index) * angleStep + minAngle + angleOffset;
}

vec3 GetPosInCircle(vec3 centerPos, float dist, float angle, float circleHeight) {
    const float radians = glm::radians(angle);
    return centerPos + vec3(std::cos(radians) * dist, std::sin(radians) * dist * circleHeight, 0);
}

std::vector<vec3> GetPositions(vec3 centerPos, const CirclePlacementSettings& settings) {
    const float step = GetAngleStep(settings.minAngle, settings.maxAngle, settings.pointCount);
    const float offset = GetAngleOffset(settings.minAngle, settings.maxAngle, step, settings.currentCount);
    std::vector<vec3> positions;
    for (int i = 0; i < settings.currentCount; ++i)
        positions.push_back(GetPosInCircle(centerPos, settings.distance,
                                           GetAngle(settings.minAngle, step, offset, i),
                                           settings.circleHeight));
    return positions;
}

std::vector<vec3> GetPositions(vec3 centerPos, CirclePlacementSettings settings, int currentCount) {
    settings.currentCount = currentCount;
    return GetPositions(centerPos, settings);
}

}

namespace HexPlacement {

namespace {

struct Row {
    int number;
    int count = 0;
};

int RowAfter(int row, HexPlacementStyle style) {
    switch (style) {
        case HexPlacementStyle::TopToBottom:
            return row - 1;
        case HexPlacementStyle::BottomToTop:
            return row + 1;
        case HexPlacementStyle::AroundCenter:
            return row > 0 ? -row : 1 - row;  // 0, 1, -1, 2, -2 ...
    }
    return row + 1;
}

std::vector<Row> FillRows(const HexPlacementSettings& settings) {
    std::vector<Row> rows{{0}};
    // With fewer than one to a row there would be no end.
    const int most = std::max(settings.maxHexCountPerRow, 1);
    for (int left = settings.hexCount; left > 0;) {
        Row& row = rows.back();
        const bool isShort = IsOffsetRow(row.number) && !settings.allowMaxCountInOffsetRows;
        if (row.count >= most - (isShort ? 1 : 0)) {
            rows.push_back({RowAfter(row.number, settings.style)});
        } else {
            ++row.count;
            --left;
        }
    }
    std::erase_if(rows, [](const Row& row) { return row.count == 0; });
    return rows;
}

}

std::vector<vec3> GetPositions(vec3 centerPos, const HexPlacementSettings& settings) {
    const std::vector<Row> rows = FillRows(settings);
    int widest = 0;
    int fullRows = 0;
    for (const Row& row : rows) {
        widest = std::max(widest, row.count);
        if (row.count == settings.maxHexCountPerRow) ++fullRows;
    }
    float left = -static_cast<float>(widest - 1) * settings.hexWidth / 2;
    if (settings.allowMaxCountInOffsetRows && fullRows >= 2) left -= settings.hexWidth / 4;
    const bool isBetweenRows = settings.style == HexPlacementStyle::AroundCenter && rows.size() % 2 == 0;
    const float down = isBetweenRows ? settings.hexHeight / 2 : 0;

    std::vector<vec3> positions;
    for (const Row& row : rows) {
        const float indent = IsOffsetRow(row.number) ? settings.hexWidth / 2 : 0;
        for (int i = 0; i < row.count; ++i)
            positions.push_back(centerPos + vec3(left + indent + static_cast<float>(i) * settings.hexWidth,
                                                 static_cast<float>(row.number) * settings.hexHeight - down,
                                                 0));
    }
    return positions;
}

std::vector<vec3> GetPositions(vec3 centerPos, HexPlacementSettings settings, int count) {
    settings.hexCount = count;
    return GetPositions(centerPos, settings);
}

}

}
