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
    struct WholeNumber {
        int value, min, max;
    };
    struct Number {
        float value, min, max;
    };
    /// The action hears of the first value at once. A highlighted one is coloured while it is above its
    /// minimum.
    void Init(const std::string& text, WholeNumber number, engine::Callback<int> action,
              bool highlight = false);
    void Init(const std::string& text, Number number, engine::Callback<float> action, bool highlight = false);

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
    void Prepare(const std::string& newText, Number number, bool highlight);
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
