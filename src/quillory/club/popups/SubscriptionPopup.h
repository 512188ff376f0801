#pragma once
#include "quillory/club/popups/ClubScreen.h"

namespace Quillory::Subscription::Popups {

/// A dialog of the club, which lies above all that was opened before. It stays when tabs change. Its close
/// button counts from when it has arrived.
///
/// A popup opens itself by `OpenPopup`.
class SubscriptionPopup : public ClubScreen {
public:
    static inline Event<SubscriptionPopup&> OnAnyPopupOpened;
    static inline Event<> OnAnyPopupClosed;
    /// Also while it is on its way in or out.
    static bool IsAnyOpen() { return openCount > 0; }

    void OnClickClose() override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    engine::vec2 StartOfSlide() const override;
    void Opened() override { fullyOpened = true; }

    bool fullyOpened = false;

private:
    static inline int openCount = 0;
};

/// The template of a popup for the present orientation, by its name.
std::string GetPopupName(std::string_view name);

/// Brings a popup from its template, not yet shown.
template <class Popup>
Popup& BringPopup(std::string_view path) {
    return engine::Instantiate(engine::Templates::Load("club/Popups/" + std::string(path)))
        .template Get<Popup>();
}
/// The same for the present orientation, and shows it.
template <class Popup>
Popup& OpenPopup(std::string_view name) {
    auto& popup = BringPopup<Popup>(GetPopupName(name));
    popup.Show();
    return popup;
}

}
