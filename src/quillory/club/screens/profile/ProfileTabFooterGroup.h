#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Label;
class ScrollView;
}

namespace Quillory::Subscription::UI {

class SimpleVerticalLayout;

/// The links at the end of the parents' page. They stay in sight if there is room for them below what
/// scrolls.
class ProfileTabFooterGroup : public engine::Component {
public:
    void OnPrivacyPolicyClick();
    void OnTermsAndConditionsClick();
    void OnParentTalkClick();
    void OnManageConsentClick();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    void ShowEntries();
    Routine FindPlace();
    void Fit();

    Ref<engine::Label> parentTalkText;
    Ref<engine::Label> manageConsentText;
    Ref<engine::ScrollView> scrollView;
    Ref<SimpleVerticalLayout> verticalLayout;
    float initialHeight = 0;
    bool hasPlace = false;
};

}
