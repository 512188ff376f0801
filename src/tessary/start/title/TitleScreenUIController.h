#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Button;
}

namespace Tessary::Shared::UI {
class ButtonBase;
}

namespace Tessary::Start {

/// The title screen's music and buttons. The club's panel lies over it as its menu; either play button leads
/// into the dollhouse.
class TitleScreenUIController : public Component {
public:
    static void EnableSubscriptionNavigationBar(bool enable);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    void OnPlayClicked();
    void OnBannerClicked();
    void OnClubPlayClicked();

    Asset<engine::AudioClip> backgroundMusic;
    Ref<Shared::UI::ButtonBase> playButton;
    Ref<engine::Button> subscriptionBanner;
};

}
