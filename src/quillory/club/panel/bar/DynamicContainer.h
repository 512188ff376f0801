#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Keeps its rectangle, stretched over its parent, clear of notches and of the panel's navigation bar.
class DynamicContainer : public engine::Component {
public:
    void UpdateOffsets(bool checkSusbcriptionSideBar);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void FollowBar();
    void BarVisualChanged(bool isShown);
    void SizeChanged();

    bool leftNotch = false;
    bool topNotch = false;
    bool rightNotch = false;
    bool bottomNotch = false;
    bool subscriptionSidebar = false;
    /// On a screen that lies, the bar counts only while the panel is open.
    bool checkIfSubscriptionBarIsOpen = false;
    engine::HandlerToken barFollowed;
};

}
