#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace engine {
class InputField;
class Label;
}

namespace Quillory::QuilPulsePackage {

/// The service's tab in the developers' console: the install's number, its sampling value, which can be
/// changed, and which events the service wants.
class QuilPulseTabController : public engine::Component {
public:
    void OnClickUserId();
    void SetCurrentValue();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnInitialized();
    void AddEvents();
    Routine ConfirmCopy();

    Ref<engine::InputField> percentageInputField;
    /// A template with a label.
    Ref<engine::SceneObject> eventEntry;
    Ref<engine::SceneObject> eventContentsParent;
    Ref<engine::Label> userIDText;
    bool eventsAdded = false;
};

}
