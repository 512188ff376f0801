// The server does what it is asked to, or not, and nobody hears of it.
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/screens/account/ChangePasswordView.h"
#include "quillory/club/screens/account/DeleteAccountPopup.h"
#include "quillory/club/screens/ParentStage.h"
#include "quillory/club/screens/signing_in/CreateVezaRureAccountView.h"
#include "quillory/club/screens/signing_in/ForgottenPassword.h"

namespace Quillory::Subscription {

namespace {

constexpr const char* NEW_PASSWORD = "Secret-2";

class LostAnswers : public ParentStage {
protected:
    /// The server takes its time over a password.
    LostAnswers() { Request::longestWait = 1.5; }

    /// To requests that hold this text.
    void Plan(const char* kind, const char* about) const {
        publisher.Plan("/club/awsAuthentication", kind, {{"about", about}});
    }
};

struct Change {
    const char *name, *kind, *about, *error;
};
class LostPasswordChange : public LostAnswers, public testing::WithParamInterface<Change> {
protected:
    static void ChangePassword() {
        Views::ChangePasswordView::Open();
        RunFor(0.5);
        Fill("currentPasswordInput", PASSWORD);
        Fill("newPasswordInput", NEW_PASSWORD);
        Fill("confirmNewPasswordInput", NEW_PASSWORD);
        TapOn("ChangePasswordButton");
        WaitForServer();
    }
};

struct Deletion {
    const char *name, *kind, *times, *silentSignIn, *said;
};
class LostDeletion : public LostAnswers, public testing::WithParamInterface<Deletion> {
protected:
    /// Gives what the parent is told.
    static std::string Delete() {
        Popups::DeleteAccountPopup::Open();
        RunFor(0.5);
        TapOn("DeleteButton");
        PassGate();
        Fill("passwordInput", PASSWORD);
        TapOn("DeleteForeverButton");
        WaitForServer();
        const std::string said = TextOf("WarningHeaderPopup/Holder/Text");
        CloseAll();
        return said;
    }
};

template <class Case>
std::string NameOfCase(const testing::TestParamInfo<Case>& info) {
    return info.param.name;
}

}

TEST_P(LostPasswordChange, EndsWithWhatIsTrueAndCanBeTriedAgain) {
    const auto& [name, kind, about, error] = GetParam();
    Register(ADA, PASSWORD);
    AuthenticationData::display_email = ADA;
    Plan(kind, about);
    ChangePassword();
    Plan("well", about);
    if (*error) {
        EXPECT_EQ(Error(), Lines({error}));
        EXPECT_FALSE(IsThere("ChangesSavedPopup"));
        CloseAll();
        ChangePassword();
    }
    EXPECT_TRUE(IsThere("ChangesSavedPopup"));
    EXPECT_EQ(Await(AWSCognitoWrapper::Opens(ADA, NEW_PASSWORD)), Ending::Done);
}
INSTANTIATE_TEST_SUITE_P(
    , LostPasswordChange,
    testing::Values(Change{"DoneAndBrokenOff", "half", "service=ChangePassword", ""},
                    Change{"DoneInSilence", "lost", "service=ChangePassword", ""},
                    Change{"NeverDone", "never", "service=ChangePassword", "password_change_failed"},
                    // Nor does anybody tell whether the new one counts.
                    Change{"DoneAndNobodyTells", "lost", NEW_PASSWORD, "no_answer"},
                    Change{"NeverDoneAndNobodyTells", "never", NEW_PASSWORD, "no_answer"}),
    &NameOfCase<Change>);

TEST_P(LostDeletion, EndsWithWhatIsTrueAndCanBeTriedAgain) {
    const auto& [name, kind, times, silentSignIn, said] = GetParam();
    const auto text = &SubscriptionLocalizationManager::GetUIValue;
    Register(ADA, PASSWORD);
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, PASSWORD)));
    publisher.Plan("/club/deleteEmailPassUser", kind, {{"times", times}});
    if (*silentSignIn)
        publisher.Plan("/club/silentSignIn", "wrong", {{"status", "200"}, {"body", silentSignIn}});
    EXPECT_EQ(Delete(), text(said));
    for (const char* path : {"/club/deleteEmailPassUser", "/club/silentSignIn"}) publisher.Plan(path, "well");
    if (AuthenticationData::signed_in) EXPECT_EQ(Delete(), text("delete_account_success"));
    EXPECT_FALSE(AuthenticationData::signed_in);
    EXPECT_EQ(Await(AWSCognitoWrapper::RequestToken(ADA, PASSWORD)).error,
              AmazonAWS::Cognito::ErrorCodes::UserNotFoundException);
}
INSTANTIATE_TEST_SUITE_P(
    , LostDeletion,
    testing::Values(Deletion{"DoneAndBrokenOff", "half", "9", "", "delete_account_success"},
                    Deletion{"DoneInSilence", "lost", "9", "", "delete_account_success"},
                    Deletion{"DoneAtTheSecondTry", "never", "1", "", "delete_account_success"},
                    Deletion{"NeverDone", "never", "9", "", "delete_account_failed"},
                    Deletion{"DoneAndNobodyTells", "lost", "9", "<html>", "no_answer"},
                    Deletion{"NeverDoneAndNobodyTells", "never", "9", R"({"status":"failed"})", "no_answer"}),
    &NameOfCase<Deletion>);

TEST_F(LostAnswers, HideNeitherANewAccountNorItsNewPassword) {
    for (const char* kind : {"never", "lost"}) {
        Plan(kind, "service=SignUp");
        Views::CreateVezaRureAccountView::Open();
        RunFor(0.5);
        Fill("emailInput", ADA);
        Fill("passwordInputField", PASSWORD);
        Fill("confirmPasswordInputField", PASSWORD);
        TapOn("termsAndConditionsToggle");
        TapOn("CreateAccountButton");
        WaitForServer();
        const bool isMade = kind == std::string("lost");
        EXPECT_EQ(Error(), isMade ? "" : Lines({"no_answer"}));
        EXPECT_EQ(IsThere("SuccessfulRegistrationPopup"), isMade);
        CloseAll();
    }
    Confirm();
    Await(AmazonAWS::Cognito::CognitoManager::ForgotPassword(ADA));
    Plan("lost", "service=ConfirmForgotPassword");
    Popups::ResetPasswordPopup::Open(ADA);
    RunFor(0.5);
    Fill("codeInput", CodeFor(ADA, "reset"));
    Fill("newPasswordInput", NEW_PASSWORD);
    Fill("newPasswordConfirmInput", NEW_PASSWORD);
    TapOn("ResetPasswordButton");
    WaitForServer();
    EXPECT_FALSE(IsThere("ResetPasswordPopup"));
}

}
