#pragma once
#include "engine/drawing/Screen.h"
#include "tessary/Tessary.h"

namespace engine {
class Canvas;
}

namespace Tessary::Shared::UI {

/// Keeps a rectangle of its canvas within what no notch or rounded corner covers, however the phone is
/// turned.
class CanvasHelper : public Component {
public:
    static inline Event<> onOrientationChange;
    static inline Event<> onResolutionChange;
    static inline bool isLandscape = false;

    /// Those of the canvas that woke first, in canvas units. Without any canvas, the screen in pixels.
    static vec2 GetCanvasSize();
    static vec2 GetSafeAreaSize();

    void ApplySafeArea();

    Ref<engine::Canvas> Canvas() const { return canvas; }
    /// May be nothing.
    Ref<SceneObject> SafeAreaTransform() const { return safeAreaTransform; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnScreenChanged();

    /// What the screen was like when somebody last looked.
    struct ScreenState {
        engine::Orientation orientation = engine::Orientation::Portrait;
        engine::ivec2 resolution{0};
        engine::Rectangle safeArea;
    };
    static void TakeOrientation();
    static void TakeSafeArea();
    static void TakeResolution();

    /// In the order in which they woke. The first one watches the screen for all.
    static inline std::vector<Ref<CanvasHelper>> helpers;
    static inline std::optional<ScreenState> last;

    Ref<engine::Canvas> canvas;
    Ref<SceneObject> safeAreaTransform;
    /// The rectangle reaches the right edge of the screen when the phone lies with its head to the left.
    bool forceAlignToRight = false;
    /// Not when it lies the other way round.
    bool alignToRightIfLeftOrientation = false;
};

/// Keeps an element at the right edge of the screen although its parent keeps within the safe area.
class CanvasHelperChild : public Component {
public:
    void UpdateSafeAreaAnchors();
    void TryAlign();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Ref<CanvasHelper> canvasHelper;
    bool alignToRight = false;
    vec2 safeAreaAnchorMin{0};
    vec2 safeAreaAnchorMax{0};
};

}
