#pragma once
#include <vector>

#include "engine/authored/Fields.h"
#include "engine/maths/Maths.h"

namespace Tessary::Shared {

/// Slots on an arc.
struct CirclePlacementSettings {
    /// Degrees. Things lie in the middle of the arc when the larger one comes first.
    float minAngle = 180;
    float maxAngle = 0;
    float distance = 1;
    /// How many slots the arc has, which tells how far apart they are.
    int pointCount = 2;
    /// Squashes the circle.
    float circleHeight = 1;
    int currentCount = 0;

    void Fields(engine::FieldVisitor& field);
};

/// Spreads things on an arc round a centre. Angles are degrees.
namespace CirclePlacement {
float GetAngleStep(float minAngle, float maxAngle, int pointCount);
float GetAngleOffset(float minAngle, float maxAngle, float angleStep, int count);
float GetAngle(float minAngle, float angleStep, float angleOffset, int index);
engine::vec3 GetPosInCircle(engine::vec3 centerPos, float dist, float angle, float circleHeight);
std::vector<engine::vec3> GetPositions(engine::vec3 centerPos, const CirclePlacementSettings& settings);
std::vector<engine::vec3> GetPositions(engine::vec3 centerPos, CirclePlacementSettings settings,
                                       int currentCount);
}

enum class HexPlacementStyle { AroundCenter, TopToBottom, BottomToTop };

/// Rows of a honeycomb.
struct HexPlacementSettings {
    float hexWidth = 1;
    float hexHeight = 1;
    int maxHexCountPerRow = 3;
    /// Otherwise every odd row holds one less.
    bool allowMaxCountInOffsetRows = false;
    int hexCount = 0;
    HexPlacementStyle style = HexPlacementStyle::AroundCenter;

    void Fields(engine::FieldVisitor& field);
};

/// Spreads things in rows round a centre.
namespace HexPlacement {
constexpr bool IsOffsetRow(int row) {
    return (row & 1) != 0;
}
std::vector<engine::vec3> GetPositions(engine::vec3 centerPos, const HexPlacementSettings& settings);
std::vector<engine::vec3> GetPositions(engine::vec3 centerPos, HexPlacementSettings settings, int count);
}

}
