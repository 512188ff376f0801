#pragma once
#include "tessary/shared/popups/PopupBase.h"

namespace Tessary::HexGame {

/// Consoles after a lost level. It stays until another one begins or the scene changes.
class LevelFailedPopup : public Shared::UI::PopupBase {
public:
    void Init(Action newOnGoHome, Action newOnRestartLevel);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnHomeButtonClick();
    void OnRestartButtonClick();

    Ref<Shared::UI::ButtonBase> homeButton;
    Ref<Shared::UI::ButtonBase> restartButton;

    Action onGoHome;
    Action onRestartLevel;
};

}
