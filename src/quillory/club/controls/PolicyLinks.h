#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {
class SoundSO;
}

namespace Quillory::Subscription::UI {

class PulseEffect;

/// Opens the privacy policy as soon as the finger leaves it.
class PrivacyPolicyButton : public engine::Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    /// Without it the finger would be another's, and never leave.
    void OnPointerDown(const engine::PointerEvent&) override {}
    void OnPointerUp(const engine::PointerEvent& event) override;
};

/// Opens the policy and the terms for whoever calls it.
class TermsAndPrivacy : public engine::Component {
public:
    void OpenPrivacyPolicyLink();
    void OpenTermsOfServiceLink();

    void Fields(engine::FieldVisitor& field) override;

private:
    void Answer();

    Ref<PulseEffect> pulseEffect;
    Asset<SoundSO> buttonclickSound;
};

}
