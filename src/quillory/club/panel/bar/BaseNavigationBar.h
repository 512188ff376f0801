#pragma once
#include "quillory/club/config/ContentTabType.h"
#include "quillory/Quillory.h"

namespace engine {
class CanvasGroup;
class Image;
class Sprite;
}

namespace Quillory::Subscription {

namespace UI {
class SubscriptionNavigationBarButton;
}

/// The strip of tabs at the panel's edge. It slides in while the panel is open, its buttons one after the
/// other, and a light moves behind the chosen one.
class BaseNavigationBar : public engine::Component {
public:
    Event<ContentTabType> OnButtonClicked;
    /// Written by the panel in every frame.
    bool ShouldClose = true;

    /// Nothing happens for the chosen tab, or for one without a button.
    void SwitchToButton(ContentTabType tab);
    /// 0 closed, 1 open. The dimming of the game follows it, also while the bar itself stays away.
    float OpenCloseTransition() const { return openCloseTransition; }
    bool IsClosed() const { return openCloseTimer <= 0; }

    /// How thick the bar is, in units of its canvas, for those who leave it room.
    static float Size() { return size; }
    static inline Event<> OnSizeChange;

    void Fields(engine::FieldVisitor& field) override;

protected:
    /// The buttons lie along the x axis (0) or the y axis (1).
    explicit BaseNavigationBar(int along) : along(along) {}

    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;

    virtual engine::vec2 AppearedAnchoredPos() const = 0;
    virtual engine::vec2 DisappearedAnchoredPos() const = 0;
    float HiddenDistance() const;

private:
    static void SetSize(float newSize);

    void Setup();
    void ChangeBarVisual(bool show);
    void SetupTransition();
    void MoveInAndOut();
    void LetButtonsEnter();
    void MoveSelection();
    void UpdateHolderSize();
    void SetMaskSizeBasedOnAnchors(float finalMaskHeight, float transitionProgress);
    void SetMaskLeanPosition(float transitionProgress);
    const Asset<engine::Sprite>& GetMaskSpriteFrame(float progress) const;

    int along;
    Ref<engine::SceneObject> holder;
    Ref<engine::Image> mask;
    /// From the shape behind the play button to that behind a tab.
    std::vector<Asset<engine::Sprite>> maskSprites;
    Ref<engine::CanvasGroup> buttonGroup;
    std::vector<Ref<engine::SceneObject>> itemsToChangeBarVisual;
    float transitionTime = 0.3f;
    float normalButtonMaskHeight_narrow = 185;
    float normalButtonMaskHeight_wide = 300;
    float playButtonMaskHeight_narrow = 300;
    float playButtonMaskHeight_wide = 450;
    float holderWidth_narrow = 300;
    float holderWidth_wide = 193;
    float hiddenHolderXPos_narrow = 0;
    float hiddenHolderXPos_wide = 0;
    float openCloseTimeBackground = 0.5f;
    float openCloseTimeTotal = 0.5f;

    std::vector<Ref<UI::SubscriptionNavigationBarButton>> buttons;
    Ref<UI::SubscriptionNavigationBarButton> selected;
    bool basicButtonTransitionFinised = false;
    bool showingBarVisual = true;
    float transitionTimer = 0;
    float openCloseTimer = 0;
    float openCloseBarTimer = 0;
    float openCloseTransition = 0;
    float openCloseBarTransition = 0;
    float startingMaskHeight = 0;
    float startingMaskPositionY = 0;
    static inline float size = 0;
};

/// Along the lower edge.
class SubscriptionPortraitNavigationBar : public BaseNavigationBar {
public:
    SubscriptionPortraitNavigationBar() : BaseNavigationBar(0) {}

protected:
    engine::vec2 AppearedAnchoredPos() const override { return {0, HiddenDistance()}; }
    engine::vec2 DisappearedAnchoredPos() const override { return {0, -HiddenDistance()}; }
};

/// Along the right edge.
class SubscriptionLandscapeNavigationBar : public BaseNavigationBar {
public:
    SubscriptionLandscapeNavigationBar() : BaseNavigationBar(1) {}

protected:
    engine::vec2 AppearedAnchoredPos() const override { return {0, 0}; }
    engine::vec2 DisappearedAnchoredPos() const override;
};

}
