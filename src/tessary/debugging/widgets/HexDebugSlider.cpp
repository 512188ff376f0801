#include "tessary/debugging/widgets/HexDebugSlider.h"

#include "engine/text/Numbers.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"

namespace Tessary::HexDebug {

namespace {
const engine::Registered<HexDebugSlider> registered{"HexDebugSlider"};
}

void HexDebugSlider::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("textMesh", textMesh);
    field("valueTextMesh", valueTextMesh);
    field("slider", slider);
    field("highlightedTextColor", highlightedTextColor);
}

void HexDebugSlider::OnWake() {
    initTextColor = textMesh->GetColor();
}

void HexDebugSlider::OnEnable() {
    Listen(slider->OnChanged, &HexDebugSlider::OnChanged);
}

void HexDebugSlider::Init(const std::string& newText, WholeNumber number, engine::Callback<int> action,
                          bool highlight) {
    slider->takesWholeNumbers = true;
    Prepare(
        newText,
        {static_cast<float>(number.value), static_cast<float>(number.min), static_cast<float>(number.max)},
        highlight);
    onSliderValueChanged = std::move(action);
    OnChanged(slider->Value());
}

void HexDebugSlider::Init(const std::string& newText, Number number, engine::Callback<float> action,
                          bool highlight) {
    slider->takesWholeNumbers = false;
    Prepare(newText, number, highlight);
    onSliderFloatValueChanged = std::move(action);
    OnChanged(slider->Value());
}

void HexDebugSlider::Prepare(const std::string& newText, Number number, bool highlight) {
    // Nobody hears what the new range makes of the old value.
    ClearCallback();
    text = newText;
    highlightText = highlight;
    UpdateValues(number.value, number.min, number.max);
}

void HexDebugSlider::UpdateValues(float value, float min, float max) {
    slider->SetRange(min, max);
    slider->SetWithoutNotice(value);
    ShowValue();
}

float HexDebugSlider::SliderFloatValue() const {
    return slider->Value();
}

void HexDebugSlider::ClearCallback() {
    onSliderValueChanged = {};
    onSliderFloatValueChanged = {};
}

void HexDebugSlider::SetTextColor(const engine::Color& color) {
    (valueTextMesh ? valueTextMesh : textMesh)->SetColor(color);
}

void HexDebugSlider::EnableSlider(bool enabled) {
    slider->SetInteractable(enabled);
}

void HexDebugSlider::OnChanged(float value) {
    if (highlightText) textMesh->SetColor(value > slider->Minimum() ? highlightedTextColor : initTextColor);
    ShowValue();
    onSliderValueChanged(static_cast<int>(value));
    onSliderFloatValueChanged(value);
}

void HexDebugSlider::ShowValue() {
    const std::string value = engine::NumberText(slider->Value(), engine::Decimals::UpTo(2));
    textMesh->SetText(valueTextMesh ? text + ":" : text + ": " + value);
    if (valueTextMesh) valueTextMesh->SetText(value);
}

}
