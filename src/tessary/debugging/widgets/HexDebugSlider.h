#pragma once
#include <string>

#include "tessary/Tessary.h"

namespace engine {
class Label;
class Slider;
}

namespace Tessary::HexDebug {

/// A number on the game's tab of the developers' console, whole or with a fraction.
class HexDebugSlider : public Component {
public:
    /// The action hears of the first value at once. A highlighted one is coloured while it is above its
    /// minimum.
    void Init(const std::string& text, int value, int min, int max, engine::Callback<int> action,
              bool highlight);
    void Init(const std::string& text, float value, float min, float max, engine::Callback<float> action,
              bool highlight);

    int SliderValue() const { return static_cast<int>(SliderFloatValue()); }
    float SliderFloatValue() const;
    void UpdateValues(float value, float min, float max);
    void ClearCallback();
    /// Of the value, or of the whole text where that has no label of its own.
    void SetTextColor(const engine::Color& color);
    void EnableSlider(bool enabled);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void Prepare(const std::string& newText, float value, float min, float max, bool highlight);
    void OnChanged(float value);
    void ShowValue();

    Ref<engine::Label> textMesh;
    Ref<engine::Label> valueTextMesh;
    Ref<engine::Slider> slider;
    engine::Color highlightedTextColor;
    engine::Color initTextColor;
    std::string text;
    bool highlightText = false;
    engine::Callback<int> onSliderValueChanged;
    engine::Callback<float> onSliderFloatValueChanged;
};

}
