#include "quillory/base/devtools/performance/Indicator.h"

#include "engine/ui/Label.h"
#include "quillory/base/devtools/performance/Graph.h"

namespace Quillory::PerformanceMonitor {

namespace {
const engine::Registered<Indicator> registered{"Indicator"};
}

void Indicator::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("textLabel", textLabel);
    field("image", image);
    field("graph", graph);
}

void Indicator::OnStart() {
    if (graph) graph->Init();
}

void Indicator::SetValue(const std::string& text, float value) {
    textLabel->SetText(text);
    if (!graph) return;
    graph->AddValue(value);
    image->SetColor(graph->GetColorForIndicator());
}

void Indicator::SetValue(const engine::Color& color, const std::string& text) {
    textLabel->SetText(text);
    image->SetColor(color);
}

void Indicator::ShowGraph(bool shown) {
    if (!graph || graph->Object().IsActive() == shown) return;
    graph->Object().SetActive(shown);
    const engine::vec2 size = Object().LocalRect().size;
    const float graphHeight = graph->Object().LocalRect().size.y;
    Object().SetRectSize({size.x, size.y + (shown ? graphHeight : -graphHeight)});
}

}
