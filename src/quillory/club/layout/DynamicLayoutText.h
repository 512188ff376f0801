#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory::Subscription::UI {

/// Makes a box as large as its text: one line as wide as it is, or several of the greatest width.
class DynamicLayoutText : public engine::Component {
public:
    void SetText(std::string newText);
    const std::string& MessageText() const;
    void SetColor(const engine::Color& color);
    engine::Color GetColor() const;
    engine::vec2 GetPreferredSizeDelta() const;
    engine::SceneObject* RectTransform() const { return rectTransform.Get(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    void UpdateLayout();

    Ref<engine::SceneObject> rectTransform;
    Ref<engine::Label> text;
    float maxWidth = 650;
    float minHeight = 65;
    engine::vec2 padding{0};
    bool sizeUpdated = false;
};

}
