#pragma once
#include <vector>

#include "quillory/Quillory.h"

namespace engine {
class Button;
class InputField;
class Label;
}

namespace Quillory {

/// The tab "General": what build this is, the frame rate and memory over the game, the game's speed, and
/// where its buttons can be touched.
class ContentGeneral : public engine::Component {
public:
    /// The console calls it once, before the tab was ever seen. What lies over the game hangs below
    /// `overlay`.
    void Init(Ref<engine::SceneObject> overlay);
    /// Frame rate and memory over the game. The argument lets it serve as a command.
    void EnablePopUp(const std::string& command);

    // --- buttons
    void CopyInfo();
    void IncreaseGameSpeed(float step);
    /// The step is negative.
    void DecreaseGameSpeed(float step);
    /// Marks every button that the game shows now.
    void TryShowAllButtonsClickArea();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnClick();
    void DisablePopUp();
    void ChangeGameSpeed(const std::string& value);

    Ref<engine::Button> performanceMonitorEnableButton;
    Ref<engine::Label> performanceMonitorEnableButtonText;
    Ref<engine::Label> buildInfoText;
    Ref<engine::Label> copyInfoText;
    Ref<engine::InputField> gameSpeedInput;
    Ref<engine::SceneObject> pop_up_template;
    Ref<engine::SceneObject> hitbox_template;
    Ref<engine::SceneObject> popUpParent;
    Ref<engine::SceneObject> popUp;
    std::vector<Ref<engine::SceneObject>> hitboxes;
};

}
