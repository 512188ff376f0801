#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace engine {
class Graphic;
class Label;
}

namespace Quillory::PerformanceMonitor {

class Graph;

/// A text with a light, and perhaps a graph below it.
class Indicator : public engine::Component {
public:
    /// The graph draws the value and colours the light. Without one only the text changes.
    void SetValue(const std::string& text, float value);
    void SetValue(const engine::Color& color, const std::string& text);
    void Expand() { ShowGraph(true); }
    void Collapse() { ShowGraph(false); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    void ShowGraph(bool shown);

    Ref<engine::Label> textLabel;
    Ref<engine::Graphic> image;
    Ref<Graph> graph;
};

}
