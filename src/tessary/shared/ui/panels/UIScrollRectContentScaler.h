#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// Keeps the content of a list between two margins on screens narrower than 16:9.
class UIScrollRectContentScaler : public Component {
public:
    /// Each aspect is applied once.
    void UpdateRect(float newAspect);
    /// In the next frame, when the canvas has its new size.
    void UpdateRectWithDelay(float newAspect);
    void TryInitialize();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnFocus(bool focused) override;
    void OnPause(bool paused) override;

private:
    void FitBetweenMargins();

    Ref<SceneObject> rectTransform;
    Ref<SceneObject> canvasRectTransform;
    Ref<SceneObject> safeAreaRectTransform;
    float targetAspect = 16 / 9.0f;
    /// On wide screens.
    vec2 defaultPosition{0};
    /// How wide the content is by itself.
    float defaultHorizontalSize = 1;
    float leftAnchor = 0;
    float rightAnchor = 0;
    bool clampScale = false;
    float maxScaleMultiplier = 1;
    bool updateAnotherObject = false;
    /// Its upper edge follows the size of the content.
    Ref<SceneObject> anotherObject;
    float defaultTopAnchor = 0;
    bool isInitialized = false;
    float aspect = 0;
};

}
