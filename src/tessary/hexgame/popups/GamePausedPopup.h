#pragma once
#include "tessary/shared/popups/PopupBase.h"

namespace Tessary::HexGame {

/// A rest in a level: go on, or home.
class GamePausedPopup : public Shared::UI::PopupBase {
public:
    /// One of the two is called, once. An earlier pair that nobody answered is forgotten.
    void Init(Action newOnHomeButtonClicked, Action newOnCloseButtonClicked);

    void Fields(engine::FieldVisitor& field) override;

private:
    void OnHome();
    void OnClosed();
    void RemoveHandlers();

    Ref<Shared::UI::ButtonBase> homeButton;

    Action onHomeButtonClicked;
    Action onCloseButtonClicked;
};

}
