#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Toggle.h"
#include "quillory/base/saved_data/SavedDataFile.h"
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/google/GoogleSignInWrapper.h"
#include "quillory/club/screens/account/ChangePasswordView.h"
#include "quillory/club/screens/account/DeleteAccountPopup.h"
#include "quillory/club/screens/letters/EmailConsentPopup.h"
#include "quillory/club/screens/letters/FeedbackEmailPopup.h"
#include "quillory/club/screens/ParentStage.h"
#include "quillory/club/screens/signing_in/CreateVezaRureAccountView.h"
#include "quillory/club/screens/signing_in/ForgottenPassword.h"
#include "quillory/club/screens/signing_in/RegistrationPopups.h"
#include "quillory/club/screens/signing_in/SignInVezarureView.h"
#include "quillory/club/screens/survey/ChildAgeFeedbackPopup.h"

namespace Quillory::Subscription {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using AccountScreens = ParentStage;

}

TEST_F(AccountScreens, SayWhatIsWrongBeforeTheyAskTheServer) {
    Views::CreateVezaRureAccountView::Open();
    RunFor(0.5);
    const struct {
        const char *email, *password, *again;
        std::string error;
    } cases[] = {
        {"ada", "Secret-1", "Secret-2", Lines({"email_is_not_valid", "passwords_do_not_match"})},
        {ADA, "Secret1", "Secret1", Lines({"password_is_not_valid"})},
        {ADA, "Secret-1", "Secret-1", ""},
    };
    for (const bool areTermsAccepted : {false, true}) {
        if (areTermsAccepted) TapOn("termsAndConditionsToggle");
        for (const auto& [email, password, again, error] : cases) {
            if (areTermsAccepted && error.empty()) continue;
            Fill("emailInput", email);
            Fill("passwordInputField", password);
            Fill("confirmPasswordInputField", again);
            TapOn("CreateAccountButton");
            EXPECT_EQ(Error(), error.empty() ? Lines({"terms_and_conditions_not_accepted"}) : error);
        }
    }
    EXPECT_THAT(Posted("awsAuthentication"), IsEmpty());
}

TEST_F(AccountScreens, AnUnconfirmedAccountIsAskedForOnceHoweverOftenItFails) {
    SignUp();
    Views::SignInVezarureView::Open();
    RunFor(0.5);
    Fill("emailInput", ADA);
    Fill("passwordInputField", PASSWORD);
    TapOn("SignInViewButton");
    WaitForServer();
    for (int i = 0; i < 2; ++i) {
        TapOn("ConfirmedButton");
        WaitForServer();
        EXPECT_EQ(engine::Scenes::FindAll<Popups::FailedRegistrationPopup>().size(), 1u);
    }
    Confirm();
    TapOn("ConfirmedButton");
    WaitForServer();
    EXPECT_TRUE(AuthenticationData::signed_in);
    EXPECT_FALSE(IsThere("FailedRegistrationPopup") || IsThere("SignInVezarureView"));
}

TEST_F(AccountScreens, AForgottenPasswordIsReplacedAndThenChanged) {
    Register(ADA, PASSWORD);
    Popups::ForgotPasswordPopup::Open();
    RunFor(0.5);
    Fill("emailAdress", "nobody@example.com");
    TapOn("SendCodeButton");
    WaitForServer();
    EXPECT_THAT(Error(), HasSubstr("Something went wrong, please try again"));
    Fill("emailAdress", ADA);
    TapOn("SendCodeButton");
    WaitForServer();
    ASSERT_TRUE(IsThere("ResetPasswordPopup"));
    Fill("codeInput", CodeFor(ADA, "reset"));
    Fill("newPasswordInput", "Secret-2");
    Fill("newPasswordConfirmInput", "Secret-2");
    TapOn("ResetPasswordButton");
    WaitForServer();
    EXPECT_FALSE(IsThere("ResetPasswordPopup"));
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-2")));

    Views::ChangePasswordView::Open();
    RunFor(0.5);
    Fill("newPasswordInput", "abc");
    Fill("confirmNewPasswordInput", "abc");
    TapOn("ChangePasswordButton");
    EXPECT_EQ(Error(), Lines({"password_should_include_digit", "password_should_include_upper",
                              "password_length_error"}));
    Fill("newPasswordInput", "Secret-3");
    Fill("confirmNewPasswordInput", "Secret-3");
    Fill("currentPasswordInput", "wrong");
    TapOn("ChangePasswordButton");
    WaitForServer();
    EXPECT_EQ(Error(), Lines({"password_change_failed"}));
    EXPECT_FALSE(IsThere("ChangesSavedPopup"));
    Fill("currentPasswordInput", "Secret-2");
    TapOn("ChangePasswordButton");
    WaitForServer();
    EXPECT_TRUE(IsThere("ChangesSavedPopup"));
    EXPECT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-3")));
}

TEST_F(AccountScreens, TellWhatToDoWhenTheServerFailsAndCanBeTriedAgain) {
    Register(ADA, PASSWORD);
    AuthenticationData::display_email = ADA;
    const struct {
        std::function<void()> open;
        std::vector<std::string_view> passwords;
        const char *button, *error;
    } cases[] = {
        {[] { Views::SignInVezarureView::Open(); },
         {"passwordInputField"},
         "SignInViewButton",
         "incorrect_email_or_password"},
        {[] { Views::CreateVezaRureAccountView::Open(); },
         {"passwordInputField", "confirmPasswordInputField"},
         "CreateAccountButton",
         "no_answer"},
        {[] { Views::ChangePasswordView::Open(); },
         {"currentPasswordInput", "newPasswordInput", "confirmNewPasswordInput"},
         "ChangePasswordButton",
         "no_answer"},
        {[] { Popups::DeleteAccountPasswordPopup::Open({}); },
         {"passwordInput"},
         "DeleteForeverButton",
         "could_not_authenticate"},
    };
    for (const auto& [open, passwords, button, error] : cases) {
        SCOPED_TRACE(button);
        open();
        RunFor(0.5);
        if (IsThere("emailInput")) Fill("emailInput", ADA);
        if (IsThere("termsAndConditionsToggle")) TapOn("termsAndConditionsToggle");
        for (const std::string_view field : passwords) Fill(field, PASSWORD);
        for (const char* kind : {"half", "wrong"}) {
            publisher.Plan("/club/awsAuthentication", kind);
            TapOn(button);
            EXPECT_TRUE(Popups::LoadingPopup::IsOpened());
            EXPECT_EQ(Error(), "") << "the old error has gone";
            WaitForServer();
            EXPECT_EQ(Error(), Lines({error}));
        }
        CloseAll();
    }
}

TEST_F(AccountScreens, MayGoWhileTheServerThinksAndTheWaitingEndsAllTheSame) {
    publisher.Plan("/club/", "late", {{"seconds", "0.3"}});
    const std::function<void()> waits[] = {
        [] {
            Views::SignInVezarureView::Open();
            Fill("emailInput", ADA);
            Fill("passwordInputField", PASSWORD);
            Find("SignInVezarureView")->Call("OnClickSignIn");
        },
        [] {
            Views::SignInVezarureView::Open();
            Find("SignInVezarureView")->Call("OnClickSignInWithThirdParty");
        },
        [] {
            Popups::ForgotPasswordPopup::Open();
            Find("ForgotPasswordPopup")->Call("OnClickSubmit");
        },
        [] {
            Popups::FailedRegistrationPopup::Open(ADA, PASSWORD);
            Find("FailedRegistrationPopup")->Call("OnClickContinue");
        },
    };
    for (const auto& wait : waits) {
        wait();
        EXPECT_TRUE(Popups::LoadingPopup::IsOpened());
        for (const char* name : {"SignInVezarureView", "ForgotPasswordPopup", "FailedRegistrationPopup"})
            if (engine::SceneObject* screen = Find(name)) screen->DestroyNow();
        Turn({2340, 1080});
        EXPECT_TRUE(RunUntil([] { return !Popups::LoadingPopup::IsOpened(); }));
    }
}

TEST_F(AccountScreens, DeletingAGoogleAccountShowsThatItWaitsUntilItHasGone) {
    GoogleSignInWrapper::Init();
    Authentication::SignIn();
    ASSERT_TRUE(RunUntil([] { return AuthenticationData::signed_in.Value(); }));
    publisher.Plan("/club/", "late", {{"seconds", "0.2"}});
    Popups::DeleteAccountPopup::Open();
    RunFor(0.5);
    TapOn("DeleteButton");
    PassGate();
    while (AuthenticationData::signed_in) {
        ASSERT_TRUE(Popups::LoadingPopup::IsOpened());
        RunFrames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(8));
    }
    WaitForServer();
}

TEST_F(AccountScreens, ConsentsAndTheFeedbackAddressReachTheServer) {
    Popups::EmailConsentPopup::Open();
    RunFor(0.5);
    TapOn("SaveConsentsButton");
    RunFor(0.5);
    Popups::EmailConsentPopup::Open();
    RunFor(0.5);
    TapOn("newsletterToggle");
    TapOn("SaveConsentsButton");
    const auto& card = Find("EmailConsentPopup")->Get<Popups::EmailConsentPopup>();
    TapOn("promotionsToggle");
    EXPECT_FALSE(Find("promotionsToggle")->Get<engine::Toggle>().IsOn()) << "the choice was made";
    EXPECT_TRUE(RunUntil([&] { return card.IsClosing(); }));
    const auto saved = SavedDataFile::GetSavedData(engine::DataFolder::Persistent()).ToDictionary();
    EXPECT_TRUE(saved.Find("subscription_unsent_consents")) << "the game may be killed now";
    EXPECT_TRUE(AuthenticationData::newsletter_consent && !AuthenticationData::promotions_consent);
    RunFor(0.5);
    EXPECT_TRUE(RunUntil([&] { return Posted("updateOmnisendContact").size() == 1; }));

    Popups::FeedbackEmailPopup::Open();
    RunFor(0.5);
    Fill("inputField", ADA);
    TapOn("FeedbackEmailButton");
    EXPECT_FALSE(Popups::LoadingPopup::IsOpened()) << "nobody has agreed";
    TapOn("checkbox");
    TapOn("FeedbackEmailButton");
    WaitForServer();
    EXPECT_TRUE(IsThere("FeedbackEmailConfirmedPopup") && AuthenticationData::email_added);
}

TEST_F(AccountScreens, TheSurveyRestsWhenItIsClosedAndEndsWithAnAnswer) {
    using Popups::ChildAgeFeedbackPopup;
    std::vector<std::pair<std::string, int>> answers;
    UI::AgeSelectionButton::AgeAnswered.Add(
        engine::Forever, [&](const std::string& age, int count) { answers.emplace_back(age, count); });
    const int session = SavedData::session_num;
    ChildAgeFeedbackPopup::Open();
    Find("ChildAgeFeedbackPopup")->Call("XButtonClose");
    RunFor(0.5);
    ASSERT_TRUE(IsThere("ChildAgeFeedbackPopup")) << "it was still on its way";
    Find("ChildAgeFeedbackPopup")->Call("XButtonClose");
    RunFor(0.5);
    for (const auto& [ago, isDue] : {std::pair(0, false), {2, false}, {3, true}}) {
        SavedData::SetInt("subscription_age_feedBack_popup_session", session - ago);
        EXPECT_EQ(ChildAgeFeedbackPopup::IsDue(), isDue) << ago;
    }
    ChildAgeFeedbackPopup::Open();
    RunFor(0.5);
    TapOn("SendAgeButton");
    EXPECT_TRUE(IsThere("ErrorToast"));
    TapOn("Age3");
    TapOn("Age4");
    TapOn("SendAgeButton");
    EXPECT_THAT(answers, ElementsAre(std::pair<std::string, int>("age_4", 2)));
    EXPECT_FALSE(ChildAgeFeedbackPopup::IsDue());
}

TEST_F(AccountScreens, TheSurveyLeavesThoseAloneWhoAreBusy) {
    for (const char* busyWith : {"Question", "SoundsRow", "nothing"}) {
        engine::SceneObject& canvas = engine::SceneObject::Create("Canvas");
        canvas.Add<engine::Canvas>();
        engine::Instantiate(engine::Templates::Load("club/Prefabs/Portrait/ProfileTab"), &canvas);
        RunFor(3);
        const bool isBusy = IsThere(busyWith);
        if (isBusy) TapOn(busyWith);
        RunFor(3);
        EXPECT_EQ(IsThere("ChildAgeFeedbackPopup"), !isBusy) << busyWith;
        canvas.DestroyNow();
    }
}

}
