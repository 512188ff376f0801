#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Button;
class Image;
class Label;
}

namespace Quillory {

/// Leads to one tab of the console. Its light tells that something there wants to be looked at.
class ConsoleButton : public engine::Component {
public:
    Event<> OnClick;
    Event<> OnWarningImageUpdate;

    const std::string& ButtonText() const { return buttonName; }
    void SetButtonText(std::string_view text);

    engine::Color WarningColor() const;
    void SetWarningColor(const engine::Color& color);
    bool WarningEnabled() const;
    void SetWarningEnabled(bool enabled);
    /// The light tells of an error, not only of a warning.
    bool HasError = false;

    /// Shows that this is the tab one looks at.
    void SetChosen(bool chosen);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::Button> button;
    Ref<engine::Image> warningImage;
    Ref<engine::Label> text;
    Ref<engine::SceneObject> chosenMark;
    std::string buttonName;
};

}
