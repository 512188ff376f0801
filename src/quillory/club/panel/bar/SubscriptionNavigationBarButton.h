#pragma once
#include "engine/maths/Curve.h"
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/Quillory.h"

namespace engine {
class Image;
class Label;
class LayoutElement;
class Outline;
}

namespace Quillory::Subscription::UI {

/// One tab of the navigation bar, or its play button. The bar moves it and tells it how far it is chosen.
class SubscriptionNavigationBarButton : public engine::Component,
                                        public engine::IPointerClick,
                                        public engine::IPointerDown,
                                        public engine::IPointerUp {
public:
    Event<SubscriptionNavigationBarButton&> OnClick;

    ContentTabType Type() const { return type; }
    bool PlayButton() const { return playButton; }
    /// The web tab, as long as nobody has anything to show there.
    bool ComingSoon() const;

    /// 0 beyond the edge of the bar, 1 in its place.
    void UpdateShowHidePos(float show);
    /// Remembers the present look, from which `UpdateTransitionValues` starts.
    void CaptureTransitionableValues();
    void UpdateTransitionValues(float progress, bool selected, bool selectedIsPlay);

    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override { CaptureTransitionableValues(); }
    void OnEnable() override;
    void OnUpdate() override;

private:
    static constexpr engine::Color WHITE_TRANSPARENT_COLOR{1, 1, 1, 0};
    static int Along() { return ScreenShape::PortraitMode() ? 0 : 1; }

    void ShowPlay(float progress, bool selected);
    void ShowTab(float progress, bool selected);
    void ShowBadges(float progress, bool selected);
    float PreferredLength(bool selected) const;
    void ShowComingSoon();
    void FollowTabEnabled();
    void ShowDisplay(int display);

    ContentTabType type = ContentTabType::Play;
    bool playButton = false;
    Ref<engine::SceneObject> root;
    Ref<engine::SceneObject> scaler;
    Ref<engine::SceneObject> holder;
    Ref<engine::SceneObject> button;
    Ref<engine::LayoutElement> layoutElement;
    Ref<engine::Label> text;
    Ref<engine::Image> background;
    Ref<engine::Image> icon;
    Ref<engine::Image> blurImage;
    Ref<engine::Image> comingSoonImage;
    // The two looks of the play button.
    Ref<engine::Image> small;
    Ref<engine::Image> big;
    // The badges of the web tab.
    Ref<engine::Image> newImage;
    Ref<engine::Image> liveImage;
    Ref<engine::Outline> backgroundOutline;

    engine::Color mainTint;
    engine::Color disabledBackgroundColor;
    engine::Color disabledLockedIconColor;
    engine::Color comingSoonBackgroundColor;
    engine::Color comingSoonIconColor;

    engine::vec2 normalButtonSelectedOffset{0, -20};
    engine::vec2 playButtonSelectedOffset{-31, -20};
    float narrowestNormalScale = 1;
    float widestNormalScale = 1.5f;
    float narrowestSelectedScale = 1.1f;
    float widestSelectedScale = 1.6f;
    float narrowestSelectedPlayScale = 1.8f;
    float widestSelectedPlayScale = 2.3f;

    engine::Curve pulsingCurve;
    float pulsingSpeed = 1;
    float pulsingIntensity = 1;
    bool allowPulsing = false;
    float pulsingTimer = 0;
    float pulsingTimerDecreaseVelocity = 0;
    bool isClicked = false;

    bool comingSoon = false;
    /// Follows the panel's switches for single tabs.
    bool subscriptionLocked = false;
    bool isDisabled = false;

    engine::Color lastTextColor;
    engine::Color lastBackgroundColor;
    engine::Color lastIconColor;
    engine::Color lastComingSoonImageColor;
    engine::vec3 lastLocalScale{1};
    engine::vec3 lastLocalPosition{0};
    float lastPreferredHeight = 0;
    float lastSmallAlpha = 1;
};

}
