#include "quillory/base/devtools/performance/Graph.h"

#include <algorithm>
#include <numeric>

#include "engine/authored/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"

using engine::Color;
using engine::Rectangle;
using engine::vec2;
using engine::vec3;

namespace Quillory::PerformanceMonitor {

namespace {

const engine::Registered<Graph> registeredGraph{"Graph"};
const engine::Registered<BackgroundRenderer> registeredBackground{"BackgroundRenderer"};
const engine::Registered<UILineRenderer> registeredLine{"UILineRenderer"};

float TotalSize(const GraphSections& sections) {
    return static_cast<float>(
        std::accumulate(sections.begin(), sections.end(), 0,
                        [](int sum, const auto& section) { return sum + section.size; }));
}

}

// --- the whole

void GraphVerticalSection::Fields(engine::FieldVisitor& field) {
    field("color", color);
    field("indicatorColor", indicatorColor);
    field("size", size);
    field("value", value);
    field("textElement", textElement);
}

void Graph::Fields(engine::FieldVisitor& field) {
    Graphic::Fields(field);
    field("sections", sections);
    field("backgroundRenderer", backgroundRenderer);
    field("lineRenderer", lineRenderer);
    field("secondsToSave", secondsToSave);
    field("bottomPadding", bottomPadding);
    field("useMaxValueForIndicator", useMaxValueForIndicator);
}

void Graph::Init() {
    std::ranges::stable_sort(sections, std::greater(), &GraphVerticalSection::value);
    if (backgroundRenderer) {
        backgroundRenderer->SetSections(sections);
        backgroundRenderer->SetSecondsToSave(secondsToSave);
        const float height = backgroundRenderer->Object().LocalRect().size.y + bottomPadding;
        Object().SetRectSize({Object().LocalRect().size.x, height});
    }
    if (lineRenderer) {
        lineRenderer->SetSections(sections);
        lineRenderer->Init(secondsToSave);
    }
}

void Graph::AddValue(float value) {
    if (lineRenderer) lineRenderer->AddValue(value);
}

Color Graph::GetColorForIndicator() const {
    if (!lineRenderer) return {};
    return useMaxValueForIndicator ? lineRenderer->MaxValueColor() : lineRenderer->MinValueColor();
}

// --- the bands

void BackgroundRenderer::Fields(engine::FieldVisitor& field) {
    Graphic::Fields(field);
    field("horizontalSection", horizontalSection);
    field("label_template", label_template);
}

void BackgroundRenderer::SetSections(const GraphSections& newSections) {
    sections = newSections;
    Object().SetRectSize({Object().LocalRect().size.x, TotalSize(sections)});
    UpdateVerticalLegend();
    Redraw();
}

void BackgroundRenderer::UpdateVerticalLegend() {
    float top = Object().LocalRect().min.y;
    for (auto section = sections.rbegin(); section != sections.rend(); ++section) {
        if (!section->textElement && label_template)
            section->textElement = engine::Instantiate(*label_template, &Object());
        top += static_cast<float>(section->size);
        if (!section->textElement) continue;
        engine::SceneObject& label = section->textElement->Object();
        vec3 place = label.LocalPosition();
        place.y = top - label.LocalRect().size.y * 0.5f;
        label.SetLocalPosition(place);
        section->textElement->SetText(std::to_string(section->value));
    }
}

void BackgroundRenderer::SetSecondsToSave(float seconds) {
    if (horizontalSection.size() < 2) return;
    const Rectangle rect = Object().LocalRect();
    const auto gaps = static_cast<float>(horizontalSection.size() - 1);
    int shown = 0;
    for (const auto& label : horizontalSection) {
        if (!label) continue;
        const float share = static_cast<float>(shown++) / gaps;
        vec3 place = label->Object().LocalPosition();
        place.x = rect.min.x + share * rect.size.x;
        label->Object().SetLocalPosition(place);
        label->SetText("-" + std::to_string(static_cast<int>(seconds - share * seconds)) + "s");
    }
}

void BackgroundRenderer::Fill(engine::DrawList& list, engine::DrawState state, float) {
    const Rectangle rect = Object().LocalRect();
    float bottom = rect.min.y;
    for (auto section = sections.rbegin(); section != sections.rend(); ++section) {
        const float top = bottom + static_cast<float>(section->size);
        list.AddQuad(state,
                     {vec3(rect.min.x, bottom, 0), vec3(rect.min.x, top, 0), vec3(rect.Max().x, top, 0),
                      vec3(rect.Max().x, bottom, 0)},
                     vec2(0), vec2(1), engine::Packed(section->color));
        bottom = top;
    }
}

// --- the line

void UILineRenderer::Fields(engine::FieldVisitor& field) {
    Graphic::Fields(field);
    field("dataLength", dataLength);
    field("lineWidth", lineWidth);
    field("startValue", startValue);
}

float UILineRenderer::Height() const {
    return Object().LocalRect().size.y;
}

void UILineRenderer::Init(float secondsToSave) {
    data.assign(static_cast<std::size_t>(std::max(dataLength, 0)), Height() * startValue);
    minValue = Height();
    minTimeForElement = secondsToSave / static_cast<float>(std::max(dataLength, 1));
    Redraw();
}

void UILineRenderer::SetSections(const GraphSections& newSections) {
    sections = newSections;
    totalSectionsSize = TotalSize(sections);
    maxVerticalValue = 1;
    for (const auto& section : sections)
        maxVerticalValue = std::max(maxVerticalValue, static_cast<float>(section.value));
}

float UILineRenderer::HeightOf(float value) const {
    if (value >= maxVerticalValue) return Height();
    if (!(value > 0)) return 0;
    if (sections.size() < 2) return value / maxVerticalValue * Height();
    const float unit = Height() / totalSectionsSize;
    float below = 0;
    float previous = 0;
    for (auto section = sections.rbegin(); section != sections.rend(); ++section) {
        const auto size = static_cast<float>(section->size);
        const auto end = static_cast<float>(section->value);
        if (end >= value) return (below + (value - previous) / (end - previous) * size) * unit;
        below += size;
        previous = end;
    }
    return below * unit;
}

/// A height between two bands belongs to the lower one.
Color UILineRenderer::ColorAt(float height) const {
    constexpr float Tolerance = 0.001f;
    const float place = height / Height() * totalSectionsSize - Tolerance;
    float end = 0;
    for (auto section = sections.rbegin(); section != sections.rend(); ++section) {
        end += static_cast<float>(section->size);
        if (end > 0 && end >= place) return section->indicatorColor;
    }
    return {};
}

void UILineRenderer::AddValue(float value) {
    if (data.empty()) return;
    const double now = engine::Time::UnscaledNow();
    const auto steps = static_cast<std::ptrdiff_t>(
        std::clamp((now - lastUpdated) / minTimeForElement, 0.0, static_cast<double>(data.size() - 1)));
    if (steps == 0) return;
    const float height = HeightOf(value);
    std::shift_left(data.begin(), data.end(), steps);
    std::fill(data.end() - steps, data.end(), height);
    lastUpdated = now;

    minValue = std::ranges::min(data);
    maxValue = std::ranges::max(data);
    minValueColor = ColorAt(minValue);
    maxValueColor = ColorAt(maxValue);
    Redraw();
}

void UILineRenderer::Fill(engine::DrawList& list, engine::DrawState state, float) {
    if (data.size() < 2) return;
    const Rectangle rect = Object().LocalRect();
    const float step = rect.size.x / static_cast<float>(data.size() - 1);
    for (std::size_t i = 1; i < data.size(); ++i) {
        const vec2 from = rect.min + vec2(static_cast<float>(i - 1) * step, data[i - 1]);
        const vec2 to = rect.min + vec2(static_cast<float>(i) * step, data[i]);
        const vec2 way = glm::normalize(to - from) * lineWidth * 0.5f;
        const vec2 side(-way.y, way.x);
        list.AddQuad(state,
                     {vec3(from - side, 0), vec3(from + side, 0), vec3(to + side, 0), vec3(to - side, 0)},
                     vec2(0), vec2(1), engine::Packed(Color()));
    }
}

}
