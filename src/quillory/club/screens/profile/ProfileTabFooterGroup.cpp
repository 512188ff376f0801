#include "quillory/club/screens/profile/ProfileTabFooterGroup.h"

#include "engine/settings/Settings.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/base/browser/QuilInAppBrowser.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/layout/SimpleLayout.h"
#include "quillory/club/panel/bar/BaseNavigationBar.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/screens/letters/EmailConsentPopup.h"
#include "quillory/club/screens/letters/FeedbackEmailPopup.h"

using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<ProfileTabFooterGroup> registered{
    engine::Registered<ProfileTabFooterGroup>("ProfileTabFooterGroup")
        .Calls("OnPrivacyPolicyClick", &ProfileTabFooterGroup::OnPrivacyPolicyClick)
        .Calls("OnTermsAndConditionsClick", &ProfileTabFooterGroup::OnTermsAndConditionsClick)
        .Calls("OnParentTalkClick", &ProfileTabFooterGroup::OnParentTalkClick)
        .Calls("OnManageConsentClick", &ProfileTabFooterGroup::OnManageConsentClick)};

void OpenPage(const char* path) {
    IABrowser::QuilInAppBrowser::instance().OpenURL(engine::Settings::Text("publisher_site") + path);
}

}

void ProfileTabFooterGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("parentTalkText", parentTalkText);
    field("manageConsentText", manageConsentText);
    field("scrollView", scrollView);
    field("verticalLayout", verticalLayout);
}

void ProfileTabFooterGroup::OnEnable() {
    Listen(AuthenticationData::OnEmailAddedValueChanged, [this](bool) { ShowEntries(); });
    Listen(AuthenticationData::OnSignedInUsingEmailValueChanged, [this](bool) { ShowEntries(); });
    ShowEntries();
    // The tab may have been closed before its footer had a place.
    if (initialHeight > 0 && !hasPlace) Run(FindPlace());
}

void ProfileTabFooterGroup::ShowEntries() {
    parentTalkText->Object().Parent()->SetActive(!AuthenticationData::email_added);
    manageConsentText->Object().Parent()->SetActive(AuthenticationData::signed_in_using_email);
}

void ProfileTabFooterGroup::OnStart() {
    initialHeight = HeightOf(Object());
    Run(FindPlace());
}

Routine ProfileTabFooterGroup::FindPlace() {
    co_await Seconds(0.1);
    Fit();
}

void ProfileTabFooterGroup::Fit() {
    hasPlace = true;
    const engine::SceneObject* canvas = SubscriptionRoot::MainCanvasTransform();
    if (!canvas) return;
    const float inset = SafeAreaHelper::ToUnits(Object(), SafeAreaHelper::BottomNotchSize());
    const float height = initialHeight + inset;
    float room = HeightOf(*canvas) - HeightOf(*scrollView->content) - verticalLayout->Spacing() - height;
    if (ScreenShape::PortraitMode()) {
        room -= BaseNavigationBar::Size();
    } else {
        SetHeight(Object(), height);
    }
    if (room >= 0) return;

    // What scrolls gets the footer's place, and the footer scrolls with it.
    engine::SceneObject& view = scrollView->Object();
    SetOffsets(view, OffsetMin(view) - vec2(0, initialHeight), OffsetMax(view));
    Object().SetParent(scrollView->content.Get(), engine::Keep::LocalValues);
    Object().SetLastSibling();
    engine::RectPlacement placement = Object().Placement();
    placement.anchorMin = {0, 1};
    placement.anchorMax = {1, 1};
    placement.pivot = {0.5f, 1};
    placement.anchoredPosition.x = 0;
    placement.sizeDelta = {0, initialHeight};
    Object().SetPlacement(placement);
}

void ProfileTabFooterGroup::OnPrivacyPolicyClick() {
    OpenPage("/privacy_policy/embeded");
}

void ProfileTabFooterGroup::OnTermsAndConditionsClick() {
    OpenPage("/terms/embeded");
}

void ProfileTabFooterGroup::OnParentTalkClick() {
    Popups::FeedbackEmailPopup::Open();
}

void ProfileTabFooterGroup::OnManageConsentClick() {
    Popups::EmailConsentPopup::Open();
}

}
