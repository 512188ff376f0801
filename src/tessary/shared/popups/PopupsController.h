#pragma once
#include <map>

#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Image;
}
namespace Tessary::Shared {
class CoinsBar;
}

namespace Tessary::Shared::UI {

/// The popups of a screen, of which one is shown at a time. What lies behind it is dimmed and takes no
/// touches.
class PopupsController : public Component {
public:
    static constexpr float POPUP_SHOW_TIME = 0.5f;
    static constexpr float POPUP_HIDE_TIME = 0.1f;

    Event<PopupType> OnPopupShown;
    Event<> OnPopupHidden;

    bool IsPopupShown() const { return static_cast<bool>(activePopup); }

    /// A type that the screen does not have throws `std::out_of_range`, and nothing changes.
    PopupBase& ShowPopup(PopupType type);
    /// Shows nothing and gives nothing when the popup is of another class.
    template <class T>
    T* ShowPopup(PopupType type) {
        T* popup = GetPopup<T>(type);
        if (popup) ShowPopup(*popup);
        return popup;
    }
    template <class T>
    T* GetPopup(PopupType type) const {
        return dynamic_cast<T*>(&Find(type));
    }

    /// Another popup vanishes at once, without a word to anybody.
    void ShowPopup(PopupBase& popup);
    void HidePopup(PopupBase& popup);
    void HideActivePopup();
    /// Puts the popup aside, for example to show an offer.
    void TryMinimizeActivePopup();
    void TryShowMinimizedPopup();

    void TryShowCoinsBar(float time);
    void TryHideCoinsBar(float time);

    /// Moves an element to where the popups are, above or below what dims the screen.
    void SetInFrontOfFade(SceneObject& element);
    void SetBehindFade(SceneObject& element);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    PopupBase& Find(PopupType type) const;
    void OnPopupClosed(Ref<PopupBase> popup) { HidePopup(*popup); }

    void MoveToPopups(SceneObject& element);
    void FadeInBackground(float time);
    void FadeOutBackground(float time);
    void FadeBackground(float alpha, float time, Action callback);
    void SetBackgroundAlpha(float alpha);

    Ref<engine::Image> backgroundFade;
    std::vector<Ref<PopupBase>> popups;
    Ref<Shared::CoinsBar> coinsBar;

    std::map<PopupType, Ref<PopupBase>> popupDictionary;
    Ref<PopupBase> activePopup;
    Ref<PopupBase> minimizedPopup;
    engine::Color initBackgroundFadeColor;
    engine::TweenSlot fadeTweenId;
};

}
