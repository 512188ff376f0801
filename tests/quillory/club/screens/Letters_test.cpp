#include "engine/ui/Canvas.h"
#include "quillory/club/gate/SubscriptionParentalGatePopup.h"
#include "quillory/club/panel/bar/BaseNavigationBar.h"
#include "quillory/club/popups/WarningHeaderPopup.h"
#include "quillory/club/screens/account/ChangePasswordView.h"
#include "quillory/club/screens/account/DeleteAccountPopup.h"
#include "quillory/club/screens/account/ManageAccountView.h"
#include "quillory/club/screens/letters/EmailConsentPopup.h"
#include "quillory/club/screens/letters/FeedbackEmailPopup.h"
#include "quillory/club/screens/ParentStage.h"
#include "quillory/club/screens/signing_in/CreateVezaRureAccountView.h"
#include "quillory/club/screens/signing_in/ForgottenPassword.h"
#include "quillory/club/screens/signing_in/RegistrationPopups.h"
#include "quillory/club/screens/signing_in/SignInVezarureView.h"
#include "quillory/club/screens/survey/ChildAgeFeedbackPopup.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription {

namespace {

/// A twelfth of an inch, on a phone of 1080 pixels.
constexpr float SMALLEST_LETTER = 32;
constexpr const char* LONG_ADDRESS = "maximiliane.schwarzenberger-hohenlohe@kindergarten.example.com";

class LettersOnPhones : public ParentStage {
protected:
    static void ExpectLegible(const std::function<void()>& open) {
        open();
        RunFor(0.6);
        ExpectLegible();
        for (ClubScreen* screen : engine::Scenes::FindAll<ClubScreen>()) screen->Object().DestroyNow();
    }
    /// The navigation bar has words of its own below its pictures.
    static void ExpectLegible() {
        for (engine::Label* label : engine::Scenes::FindAll<engine::Label>()) {
            const engine::SceneObject& object = label->Object();
            if (object.FindInAncestors<BaseNavigationBar>()) continue;
            const float scale = object.ToWorld(engine::vec3(0, 1, 0)).y - object.ToWorld(engine::vec3(0)).y;
            for (const engine::TextCharacter& letter : label->Characters()) {
                if (!letter.isVisible || letter.size * scale >= SMALLEST_LETTER - 0.01f) continue;
                ADD_FAILURE() << object.name << ": " << letter.size * scale << " in \"" << label->GetText()
                              << '"';
                break;
            }
        }
    }
};

}

TEST_F(LettersOnPhones, CanBeReadOnEveryPageAndCard) {
    AuthenticationData::signed_in = true;
    AuthenticationData::signed_in_using_email = true;
    AuthenticationData::pseudo_id = "qc-0123456789abcdef0123456789abcdef";
    const std::function<void()> screens[] = {
        [] { Views::SignInVezarureView::Open(); },
        [] { Views::CreateVezaRureAccountView::Open(); },
        [] { Views::ManageAccountView::Open(); },
        [] { Views::ChangePasswordView::Open(); },
        [] { Popups::ChangesSavedPopup::Open(); },
        [] { Popups::ProfileUserIdPopup::Open(); },
        [] { Popups::DeleteAccountPopup::Open(); },
        [] { Popups::DeleteAccountPasswordPopup::Open({}); },
        [] { Popups::EmailConsentPopup::Open(); },
        [] { Popups::FeedbackEmailPopup::Open(); },
        [] { Popups::FeedbackEmailConfirmedPopup::Open(); },
        [] { Popups::ForgotPasswordPopup::Open(); },
        [] { Popups::ResetPasswordPopup::Open(LONG_ADDRESS); },
        [] { Popups::SuccessfulRegistrationPopup::Open(ADA, PASSWORD); },
        [] { Popups::FailedRegistrationPopup::Open(ADA, PASSWORD); },
        [] { Popups::ChildAgeFeedbackPopup::Open(); },
        [] { Popups::SubscriptionParentalGatePopup::Open({}); },
        [] { Popups::LoadingPopup::Open(); },
        [] {
            Popups::WarningHeaderPopup::Open(
                SubscriptionLocalizationManager::GetUIValue("delete_account_failed"));
        },
    };
    for (const auto& open : screens) ExpectLegible(open);
}

TEST_F(LettersOnPhones, CanBeReadOnTheParentsPageWithTheLongestAddress) {
    AuthenticationData::signed_in = true;
    AuthenticationData::signed_in_using_email = true;
    AuthenticationData::display_email = LONG_ADDRESS;
    OpenParentsPage();
    ExpectLegible();
    EXPECT_THAT(TextOf("Account/Name"), testing::MatchesRegex("maximiliane.schwarz.*…"));
}

}
