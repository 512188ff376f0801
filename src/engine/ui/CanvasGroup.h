#pragma once
#include "engine/objects/Component.h"
#include "engine/objects/routines/Tween.h"

namespace engine {

/// Fades, freezes or opens to touches everything below its object at once. Groups inside groups add up.
class CanvasGroup : public Component, public Tintable {
public:
    float alpha = 1;
    /// With false, touches go to what lies beneath. An alpha of 0 alone does not do that.
    bool blocksTouches = true;

    /// With false, the buttons and other widgets below take no input and look so.
    void SetInteractable(bool interactable);

    /// Only the alpha counts, so that it can be faded like that of an image.
    Color GetColor() const override { return Color().WithAlpha(alpha); }
    void SetColor(const Color& color) override { alpha = color.a; }

    /// Whether all groups around an object let it take input.
    static bool AllowInput(const SceneObject& object);

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void TellAll() const;

    bool isInteractable = true;
};

}
