#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Image;
}

namespace Tessary::Shared::UI {

/// What lies behind a full-screen view: images that fade together, one of which can scroll with the content.
class UIControllerBackground : public Component {
public:
    void TryInitialize();

    void Show(float time, Action callback);
    void Hide(float time, Action callback);
    void LeanAlpha(float targetAlpha, float time, Action callback);
    /// Multiplies the authored alphas.
    void SetAlpha(float newAlpha);

    /// 0 to 1.
    void TrySetScrollFraction(float fraction);
    void SetScrollFraction(float fraction);
    /// Never less than that of the canvas.
    void SetBackgroundHeight(float newHeight);
    void TryUpdateScrollableBackgroundHeight();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    std::vector<Ref<engine::Image>> backroundImageList;
    Ref<SceneObject> scrollableBackgroundRect;
    Ref<SceneObject> canvasRect;
    bool isInitialized = false;
    std::vector<engine::Color> initImageColorList;
    bool canScroll = false;
    /// As it was asked for.
    float height = 0;
    float scrollableBackgroundHeight = 0;
    float scrollFraction = 0;
    float alpha = 1;
    engine::TweenSlot alphaTweenId;
};

}
