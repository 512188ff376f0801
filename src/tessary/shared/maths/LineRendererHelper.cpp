#include "tessary/shared/maths/LineRendererHelper.h"

#include "engine/drawing/LineRenderer.h"
#include "tessary/shared/maths/Bezier.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<LineRendererHelper> registered{"LineRendererHelper"};
}

void LineRendererHelper::LineRendererPoint::Fields(engine::FieldVisitor& field) {
    field("point", point);
    field("arcToAnotherPoint", arcToAnotherPoint);
    field("arcSegmentsCount", arcSegmentsCount);
    field("controlPoint", controlPoint);
}

void LineRendererHelper::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("points", points);
    field("lineRenderer", lineRenderer);
    field("copyZPos", copyZPos);
}

void LineRendererHelper::UpdateLineRenderer() {
    std::vector<vec3> line;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const LineRendererPoint& from = points[i];
        line.push_back(from.point);
        if (!from.arcToAnotherPoint || i + 1 == points.size()) continue;
        const vec3 to = points[i + 1].point;
        const vec3 control = engine::Mix(from.point, to, 0.5f) + from.controlPoint;
        for (int segment = 0; segment < from.arcSegmentsCount; ++segment)
            line.push_back(Bezier::EvaluateQuadratic(
                from.point, control, to,
                static_cast<float>(segment) / static_cast<float>(from.arcSegmentsCount)));
    }
    if (copyZPos)
        for (vec3& point : line) point.z = Object().Position().z;
    lineRenderer->points = std::move(line);
}

}
