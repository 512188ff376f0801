#pragma once
#include <vector>

#include "engine/ui/Graphic.h"
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory::PerformanceMonitor {

/// One band of a graph. It shows the values from the end of the band below up to its own `value`.
struct GraphVerticalSection {
    engine::Color color;
    /// What a light shows while the watched value lies here.
    engine::Color indicatorColor;
    /// Its height.
    int size = 0;
    int value = 0;
    Ref<engine::Label> textElement;

    void Fields(engine::FieldVisitor& field);
};
/// The highest band first.
using GraphSections = std::vector<GraphVerticalSection>;

/// Paints the bands, and labels them and the time below them.
class BackgroundRenderer : public engine::Graphic {
public:
    /// Takes the height of all bands.
    void SetSections(const GraphSections& newSections);
    void SetSecondsToSave(float seconds);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void Fill(engine::DrawList& list, engine::DrawState state, float pixelsPerUnit) override;

private:
    void UpdateVerticalLegend();

    std::vector<Ref<engine::Label>> horizontalSection;
    Ref<engine::Label> label_template;
    GraphSections sections;
};

/// The line of the latest values, the newest to the right. Values that come faster than there are points are
/// dropped.
class UILineRenderer : public engine::Graphic {
public:
    void Init(float secondsToSave);
    void SetSections(const GraphSections& newSections);
    void AddValue(float value);

    /// The lowest and the highest point of the line, and the colours of their bands.
    float MinValue() const { return minValue; }
    float MaxValue() const { return maxValue; }
    const engine::Color& MinValueColor() const { return minValueColor; }
    const engine::Color& MaxValueColor() const { return maxValueColor; }
    const std::vector<float>& Heights() const { return data; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void Fill(engine::DrawList& list, engine::DrawState state, float pixelsPerUnit) override;

private:
    float Height() const;
    float HeightOf(float value) const;
    engine::Color ColorAt(float height) const;

    int dataLength = 60;
    float lineWidth = 2;
    /// Where the line lies before there are values, as a share of the height.
    float startValue = 0;

    GraphSections sections;
    std::vector<float> data;
    float maxVerticalValue = 1;
    float totalSectionsSize = 0;
    double minTimeForElement = 1;
    double lastUpdated = 0;
    float minValue = 0;
    float maxValue = 0;
    engine::Color minValueColor;
    engine::Color maxValueColor;
};

/// A line of values over coloured bands, and the colour that a light beside it should have.
class Graph : public engine::Graphic {
public:
    void Init();
    void AddValue(float value);
    engine::Color GetColorForIndicator() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    GraphSections sections;
    Ref<BackgroundRenderer> backgroundRenderer;
    Ref<UILineRenderer> lineRenderer;
    float secondsToSave = 60;
    /// For the labels of the time.
    float bottomPadding = 30;
    /// The light follows the highest value in sight, not the lowest.
    bool useMaxValueForIndicator = false;
};

}
