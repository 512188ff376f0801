#pragma once
#include "quillory/club/popups/ClubScreen.h"

namespace Quillory::Subscription::Views {

/// A page of the club that fills the screen and is no tab. It goes as soon as a tab is opened or the game is
/// played.
///
/// A view opens itself by `OpenView`.
class SubscriptionView : public ClubScreen {
protected:
    void OnEnable() override;
    engine::vec2 StartOfSlide() const override;

private:
    /// The screen may have been turned: what is as wide as the screen stays so, in the same units.
    void Turn();
};

/// The template of a view for the present orientation, by its name.
std::string GetViewName(std::string_view name);

/// Shows a view from its template.
template <class View>
View& OpenView(std::string_view name) {
    auto& view =
        engine::Instantiate(engine::Templates::Load("club/Views/" + GetViewName(name))).template Get<View>();
    view.Show();
    return view;
}

/// Says that a tab has nothing to show yet.
class TabUnavailableView : public SubscriptionView {
public:
    static TabUnavailableView& Open() { return OpenView<TabUnavailableView>("TabUnavailableView"); }
};

}
