// The server does what it is asked to, or not, and nobody hears of it.
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/config/AuthenticationConfig.h"
#include "quillory/club/screens/account/ChangePasswordView.h"
#include "quillory/club/screens/account/DeleteAccountPopup.h"
#include "quillory/club/screens/letters/FeedbackEmailPopup.h"
#include "quillory/club/screens/ParentStage.h"
#include "quillory/club/screens/signing_in/CreateVezaRureAccountView.h"
#include "quillory/club/screens/signing_in/ForgottenPassword.h"

namespace Quillory::Subscription {

namespace {

constexpr const char* NEW_PASSWORD = "Secret-2";

enum class Loss { Nothing, Answer, Request };

/// Lies between the game and its server. What gets lost here breaks off at once, so nobody has to wait for it
/// in vain, and a busy server can take its time over a password.
class LossyWay {
public:
    explicit LossyWay(const std::string& server) : server(server) {
        way.Post(".*", [this](const httplib::Request& request, httplib::Response& response) {
            Pass(request, response);
        });
        way.set_keep_alive_max_count(1);
        address = "http://127.0.0.1:" + std::to_string(way.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { way.listen_after_bind(); });
        while (!way.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ~LossyWay() {
        way.stop();
        thread.join();
    }
    LossyWay(const LossyWay&) = delete;

    void LeadTo(std::string& url) const { url.replace(0, server.size(), address); }
    /// Of the next requests that hold this text in their path or body.
    void Lose(Loss loss, std::string text = {}, int times = 9) {
        const std::lock_guard lock(mutex);
        coming = {loss, std::move(text), times};
    }

private:
    void Pass(const httplib::Request& request, httplib::Response& response) {
        const Loss lost = Take(request.path + "?" + request.body);
        if (lost != Loss::Request) {
            httplib::Client client(server);
            client.set_read_timeout(60);
            const auto answer =
                client.Post(request.path, request.body, request.get_header_value("Content-Type"));
            response.status = answer->status;
            if (lost == Loss::Nothing) response.body = answer->body;
        }
        if (lost != Loss::Nothing)
            response.set_content_provider(1, "text/plain", [](auto&&...) { return false; });
    }
    Loss Take(const std::string& request) {
        const std::lock_guard lock(mutex);
        const bool isMeant = request.find(coming.text) != request.npos && coming.times > 0;
        if (isMeant) --coming.times;
        return isMeant ? coming.loss : Loss::Nothing;
    }

    const std::string server;
    std::string address;
    httplib::Server way;
    std::thread thread;
    std::mutex mutex;
    struct {
        Loss loss = Loss::Nothing;
        std::string text;
        int times = 0;
    } coming;
};

class LostAnswers : public ParentStage {
protected:
    LostAnswers() {
        AuthenticationConfig& functions = AuthenticationConfig::Present();
        way.LeadTo(functions.db_connector_aws_authentication);
        way.LeadTo(functions.email_pass_delete_account_url);
        way.LeadTo(functions.db_connector_add_feedback_email);
    }

    LossyWay way{publisher.Address()};
};

struct Change {
    const char* name;
    Loss loss;
    const char *text, *error;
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
    const char* name;
    Loss loss;
    int times;
    const char *silentSignIn, *said;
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
    const auto& [name, loss, text, error] = GetParam();
    Register(ADA, PASSWORD);
    AuthenticationData::display_email = ADA;
    way.Lose(loss, text);
    ChangePassword();
    way.Lose(Loss::Nothing);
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
    testing::Values(Change{"Done", Loss::Answer, "service=ChangePassword", ""},
                    Change{"NeverDone", Loss::Request, "service=ChangePassword", "password_change_failed"},
                    // Nor does anybody tell whether the new one counts.
                    Change{"DoneAndNobodyTells", Loss::Answer, NEW_PASSWORD, "no_answer"},
                    Change{"NeverDoneAndNobodyTells", Loss::Request, NEW_PASSWORD, "no_answer"}),
    &NameOfCase<Change>);

TEST_P(LostDeletion, EndsWithWhatIsTrueAndCanBeTriedAgain) {
    const auto& [name, loss, times, silentSignIn, said] = GetParam();
    const auto text = &SubscriptionLocalizationManager::GetUIValue;
    Register(ADA, PASSWORD);
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, PASSWORD)));
    way.Lose(loss, "deleteEmailPassUser", times);
    if (*silentSignIn)
        publisher.Plan("/club/silentSignIn", "wrong", {{"status", "200"}, {"body", silentSignIn}});
    EXPECT_EQ(Delete(), text(said));
    way.Lose(Loss::Nothing);
    publisher.Plan("/club/silentSignIn", "well");
    if (AuthenticationData::signed_in) EXPECT_EQ(Delete(), text("delete_account_success"));
    EXPECT_FALSE(AuthenticationData::signed_in);
    EXPECT_EQ(Await(AWSCognitoWrapper::RequestToken(ADA, PASSWORD)).error,
              AmazonAWS::Cognito::ErrorCodes::UserNotFoundException);
}
INSTANTIATE_TEST_SUITE_P(
    , LostDeletion,
    testing::Values(Deletion{"Done", Loss::Answer, 9, "", "delete_account_success"},
                    Deletion{"DoneAtTheSecondTry", Loss::Request, 1, "", "delete_account_success"},
                    Deletion{"NeverDone", Loss::Request, 9, "", "delete_account_failed"},
                    Deletion{"DoneAndNobodyTells", Loss::Answer, 9, "<html>", "no_answer"},
                    Deletion{"NeverDoneAndNobodyTells", Loss::Request, 9, R"({"status":"failed"})",
                             "no_answer"}),
    &NameOfCase<Deletion>);

TEST_F(LostAnswers, HideNeitherANewAccountNorItsNewPassword) {
    for (const Loss loss : {Loss::Request, Loss::Answer}) {
        way.Lose(loss, "service=SignUp");
        Views::CreateVezaRureAccountView::Open();
        RunFor(0.5);
        Fill("emailInput", ADA);
        Fill("passwordInputField", PASSWORD);
        Fill("confirmPasswordInputField", PASSWORD);
        TapOn("termsAndConditionsToggle");
        TapOn("CreateAccountButton");
        WaitForServer();
        const bool isMade = loss == Loss::Answer;
        EXPECT_EQ(Error(), isMade ? "" : Lines({"no_answer"}));
        EXPECT_EQ(IsThere("SuccessfulRegistrationPopup"), isMade);
        CloseAll();
    }
    Confirm();
    Await(AmazonAWS::Cognito::CognitoManager::ForgotPassword(ADA));
    way.Lose(Loss::Answer, "service=ConfirmForgotPassword");
    Popups::ResetPasswordPopup::Open(ADA);
    RunFor(0.5);
    Fill("codeInput", CodeFor(ADA, "reset"));
    Fill("newPasswordInput", NEW_PASSWORD);
    Fill("newPasswordConfirmInput", NEW_PASSWORD);
    TapOn("ResetPasswordButton");
    WaitForServer();
    EXPECT_FALSE(IsThere("ResetPasswordPopup"));
}

TEST_F(LostAnswers, AreToldToWhoeverWaitsForALetter) {
    SignUp();
    way.Lose(Loss::Answer, "service=ForgotPassword");
    Popups::ForgotPasswordPopup::Open();
    RunFor(0.5);
    Fill("emailAdress", ADA);
    TapOn("SendCodeButton");
    WaitForServer();
    EXPECT_EQ(Error(), Lines({"no_answer"}));
    EXPECT_NE(CodeFor(ADA, "reset"), "");
    CloseAll();

    way.Lose(Loss::Answer, "addFeedbackEmail");
    Popups::FeedbackEmailPopup::Open();
    RunFor(0.5);
    Fill("inputField", ADA);
    TapOn("checkbox");
    TapOn("FeedbackEmailButton");
    WaitForServer();
    EXPECT_EQ(Error(), Lines({"no_answer"}));
    EXPECT_NE(CodeFor(ADA, "panel"), "");

    way.Lose(Loss::Nothing);
    publisher.Plan("/club/addFeedbackEmail", "wrong", {{"status", "429"}});
    TapOn("FeedbackEmailButton");
    WaitForServer();
    EXPECT_EQ(Error(), "") << "this answer has come";
}

}
