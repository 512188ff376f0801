#include "quillory/base/devtools/tabs/ContentAB.h"

#include "engine/text/Numbers.h"
#include "engine/text/Placeholders.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"

namespace Quillory {

namespace {

const engine::Registered<ABTestVariantGroup> registeredVariant{"ABTestVariantGroup"};
const engine::Registered<ABTestGroup> registeredGroup{"ABTestGroup"};
const engine::Registered<ContentAB> registered{"ContentAB"};

constexpr engine::Color OpenColor{0.5f, 0.5f, 0.5f, 1};
constexpr engine::Color ClosedColor{1, 1, 1, 1};

/// Puts values into the places that a label's authored text has for them.
void FillIn(engine::Label& label, std::initializer_list<std::pair<std::string_view, std::string>> values) {
    std::string text = label.GetText();
    for (const auto& [place, value] : values) text = engine::ReplaceAll(std::move(text), place, value);
    label.SetText(text);
}

void Clear(engine::SceneObject& parent) {
    const std::vector<engine::SceneObject*> all(parent.Children().begin(), parent.Children().end());
    for (engine::SceneObject* child : all) child->Destroy();
}

}

// --- a variant

void ABTestVariantGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("label_text", label_text);
    field("assign_button", assign_button);
}

void ABTestVariantGroup::OnWake() {
    Listen(assign_button->OnClick, [this] { ABTestVariantAssignedEvent(ab_test_variant); });
}

void ABTestVariantGroup::Init(const AppConfigABTestVariant& variant) {
    ab_test_variant = variant;
    FillIn(*label_text, {{"{TEST_VARIANT_ID}", std::to_string(variant.variant_id)}});
}

// --- a test

void ABTestGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("text_label", text_label);
    field("expand_button", expand_button);
    field("expand_button_text", expand_button_text);
    field("assign_test_button", assign_test_button);
    field("expanded_group_object", expanded_group_object);
    field("variant_template", variant_template);
}

void ABTestGroup::OnWake() {
    expanded_group_object->SetActive(false);
    Listen(expand_button->OnClick, &ABTestGroup::OnClickExpandButton);
    Listen(assign_test_button->OnClick, [this] { ABTestAssignedEvent(ab_test, nullptr); });
}

void ABTestGroup::Init(const AppConfigABTest& test) {
    ab_test = test;
    FillIn(*text_label, {{"{TEST_ID}", std::to_string(test.test_id)},
                         {"{TEST_COUNTRIES}", test.enabled_countries},
                         {"{TEST_PERCENTAGE}", engine::PercentText(test.percentage, 2)},
                         {"{TEST_VARIANT_COUNT}", std::to_string(test.variants.size())}});
    for (const AppConfigABTestVariant& variant : test.variants) {
        auto& row = engine::Instantiate(*variant_template, expanded_group_object.Get());
        row.Init(variant);
        row.ABTestVariantAssignedEvent.Add(
            this, [this](const AppConfigABTestVariant& chosen) { ABTestAssignedEvent(ab_test, &chosen); });
    }
    expand_button->Object().SetActive(!test.variants.empty());
    assign_test_button->Object().SetActive(test.variants.empty());
}

void ABTestGroup::OnClickExpandButton() {
    const bool isOpen = !expanded_group_object->IsActive();
    expanded_group_object->SetActive(isOpen);
    expand_button_text->SetText(isOpen ? "-" : "+");
    expand_button->Object().Get<engine::Image>().SetColor(isOpen ? OpenColor : ClosedColor);
}

// --- the tab

void ContentAB::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("current_test_id_label_text", current_test_id_label_text);
    field("current_variant_id_label_text", current_variant_id_label_text);
    field("content", content);
    field("group_template", group_template);
    field("custom_test_input_field", custom_test_input_field);
    field("custom_variant_input_field", custom_variant_input_field);
    field("custom_test_assign_button", custom_test_assign_button);
}

void ContentAB::OnWake() {
    Listen(custom_test_assign_button->OnClick, &ContentAB::OnClickAssignCustomTestButton);
    if (AppConfig::state == AppConfig::STATE_LOADED) return InitEntries();
    Listen(AppConfig::OnStateChanged, &ContentAB::OnConfigState);
}

void ContentAB::OnConfigState(int state) {
    if (state == AppConfig::STATE_LOADED) InitEntries();
}

void ContentAB::InitEntries() {
    Clear(*content);
    if (!AppConfig::settings) return;
    for (const AppConfigABTest& test : AppConfig::settings->ab_tests.tests) {
        auto& group = engine::Instantiate(*group_template, content.Get());
        group.Init(test);
        group.ABTestAssignedEvent.Add(this, &ContentAB::OnABTestAssigned);
    }
}

void ContentAB::OnABTestAssigned(const AppConfigABTest& test, const AppConfigABTestVariant* variant) {
    ABTesting::SetTest(test.test_id, variant ? variant->variant_id : 0, variant ? variant->parameters : "");
}

void ContentAB::OnClickAssignCustomTestButton() {
    const auto test = engine::ReadInteger<int>(custom_test_input_field->GetText());
    const auto variant = engine::ReadInteger<int>(custom_variant_input_field->GetText());
    if (!test || !variant) return;
    custom_test_input_field->SetText("");
    custom_variant_input_field->SetText("");
    ABTesting::SetTest(*test, *variant, "");
}

void ContentAB::OnUpdate() {
    current_test_id_label_text->SetText(std::to_string(ABTesting::test_id));
    current_variant_id_label_text->SetText(std::to_string(ABTesting::variant_id));
    const auto isFilled = [](const engine::InputField& field) {
        return field.GetText().find_first_not_of(" \t") != std::string::npos;
    };
    const bool canAssign = isFilled(*custom_test_input_field) && isFilled(*custom_variant_input_field);
    if (custom_test_assign_button->IsInteractable() != canAssign)
        custom_test_assign_button->SetInteractable(canAssign);
}

}
