#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Of the buttons of all phones' makers, shows the one that works on this device.
class SignInWithThirdPartyButton : public engine::Component {
public:
    /// Signs in with the account of the phone's maker, while the club shows that it waits. `Authentication`
    /// tells how it went.
    static Task<> SignIn();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    static Task<bool> Ending();

    Ref<engine::SceneObject> googleSignInButton;
    Ref<engine::SceneObject> appleSignInButton;
    Ref<engine::SceneObject> amazonSignInButton;
};

}
