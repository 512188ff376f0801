#pragma once
#include "quillory/base/config/AppConfigSettings.h"
#include "quillory/Quillory.h"

namespace engine {
class Button;
class InputField;
class Label;
class Text;
}

namespace Quillory {

/// One variant of a test, with a button that puts the player into it.
class ABTestVariantGroup : public engine::Component {
public:
    Event<const AppConfigABTestVariant&> ABTestVariantAssignedEvent;

    void Init(const AppConfigABTestVariant& variant);
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::Label> label_text;
    Ref<engine::Button> assign_button;
    AppConfigABTestVariant ab_test_variant;
};

/// One test of the configuration. It opens to show its variants.
class ABTestGroup : public engine::Component {
public:
    /// Without a variant, the test as a whole was chosen.
    Event<const AppConfigABTest&, const AppConfigABTestVariant*> ABTestAssignedEvent;

    void Init(const AppConfigABTest& test);
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void OnClickExpandButton();

    Ref<engine::Label> text_label;
    Ref<engine::Button> expand_button;
    Ref<engine::Label> expand_button_text;
    Ref<engine::Button> assign_test_button;
    Ref<engine::SceneObject> expanded_group_object;
    Ref<ABTestVariantGroup> variant_template;
    AppConfigABTest ab_test;
};

/// The tab "A/B": the tests of the configuration, and the one that the player is in. A developer can choose
/// another one, or type any.
class ContentAB : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    void OnConfigState(int state);
    void InitEntries();
    void OnABTestAssigned(const AppConfigABTest& test, const AppConfigABTestVariant* variant);
    void OnClickAssignCustomTestButton();

    Ref<engine::Label> current_test_id_label_text;
    Ref<engine::Label> current_variant_id_label_text;
    Ref<engine::SceneObject> content;
    Ref<ABTestGroup> group_template;
    Ref<engine::InputField> custom_test_input_field;
    Ref<engine::InputField> custom_variant_input_field;
    Ref<engine::Button> custom_test_assign_button;
};

}
