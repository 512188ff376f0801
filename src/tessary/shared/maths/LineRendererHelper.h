#pragma once
#include "tessary/Tessary.h"

namespace engine {
class LineRenderer;
}

namespace Tessary::Shared {

/// Draws a line through authored points, straight or in curves.
class LineRendererHelper : public Component {
public:
    struct LineRendererPoint {
        vec3 point{0};
        /// Goes on to the next point in a curve.
        bool arcToAnotherPoint = false;
        int arcSegmentsCount = 8;
        /// From the middle between both points to the one that draws the curve towards it.
        vec3 controlPoint{0};

        void Fields(engine::FieldVisitor& field);
    };

    std::vector<LineRendererPoint> points;

    void UpdateLineRenderer();
    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::LineRenderer> lineRenderer;
    /// All points lie at the depth of this object.
    bool copyZPos = false;
};

}
