#pragma once
#include "tessary/shared/objects/Singleton.h"

namespace engine {
class Label;
}

namespace Tessary::Shared::UI {

class UIPanel;

/// A short message that slides in over whatever the game shows, and leaves by itself.
class GlobalMessage : public Singleton<GlobalMessage> {
public:
    static constexpr std::string_view AD_NOT_AVAILABLE_MESSAGE = "Ad not available";
    static constexpr std::string_view NOT_ENOUGH_COINS_MESSAGE = "Not enough coins!";
    static constexpr float APPEAR_TIME = 1;
    static constexpr float SHOW_TIME = 5;
    static constexpr float HIDE_TIME = 0.5f;

    /// Takes the place of the one before it, if that is still there.
    void Show(std::string message);
    void Hide();
    void ShowAdNotAvailable() { Show(std::string(AD_NOT_AVAILABLE_MESSAGE)); }
    void ShowNotEnoughCoins() { Show(std::string(NOT_ENOUGH_COINS_MESSAGE)); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    Ref<UIPanel> messagePanel;
    Ref<engine::Label> messageText;
    bool isShowingMessage = false;
    /// Since the message came.
    float showTimer = 0;
};

}
