#include "engine/native/Native.h"
#include "quillory/club/accounts/amazon/LoginWithAmazonWrapper.h"
#include "quillory/club/accounts/apple/SignInWithAppleWrapper.h"
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/accounts/google/GoogleSignInWrapper.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/AccountStage.h"
#include "quillory/club/config/AuthenticationConfig.h"

namespace Quillory::Subscription {
namespace {

using AmazonAWS::Cognito::CognitoManager;
using AmazonAWS::Cognito::ErrorCodes;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr const char* ADA = "ada@example.com";
constexpr const char* FAILED = "Error: AWSCognitoWrapper - failed to sign in.";

class ClubSignIn : public AccountStage {
protected:
    ClubSignIn() { Start(); }
};

}

TEST_F(ClubSignIn, EveryOddAnswerIsAFailureThatCanBeTriedAgain) {
    Register(ADA, "Secret-1");
    struct Case {
        const char* path;
        const char* kind;
        httplib::Params others;
        std::string told;
    };
    const Case cases[] = {
        {"/club/aws", "half", {}, "JsonError"},
        {"/club/aws", "wrong", {}, "JsonError"},
        {"/club/aws", "wrong", {{"status", "200"}, {"body", R"({"status":200,"payload":"{}"})"}}, ""},
        {"/club/aws", "wrong", {{"status", "200"}, {"body", R"({"status":200,"payload":"?"})"}}, ""},
        {"/club/aws",
         "wrong",
         {{"status", "503"}, {"body", R"({"status":429,"error":"TooManyRequestsException"})"}},
         ErrorCodes::TooManyRequestsException},
        {"/club/signIn", "half", {}, FAILED},
        {"/club/signIn", "wrong", {}, FAILED},
        {"/club/signIn", "wrong", {{"status", "200"}, {"body", ""}}, FAILED},
        {"/club/signIn", "wrong", {{"status", "200"}, {"body", R"({"status":"REFUSED"})"}}, FAILED},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::Message() << one.path << " " << one.kind << " " << one.told);
        publisher.Plan(one.path, one.kind, one.others);
        told.clear();
        EXPECT_FALSE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
        EXPECT_THAT(told, ElementsAre(one.told));
        EXPECT_FALSE(AuthenticationData::signed_in);
        publisher.Plan(one.path, "well");
    }
    publisher.Plan("/club/signIn", "late", {{"seconds", "0.5"}});
    EXPECT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    publisher.PullThePlug();
    EXPECT_FALSE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    EXPECT_TRUE(AuthenticationData::signed_in);
}

TEST_F(ClubSignIn, EndsAlsoWhenNobodyAnswersAndTheSceneHasGone) {
    for (const char* path : {"/club/aws", "/club/silent", "/club/identity", "/club/add"})
        publisher.Plan(path, "never");
    GoogleSignInWrapper::Init();
    AuthenticationData::signed_in = true;
    AuthenticationData::pseudo_id = "qc-1";
    const auto login = AWSCognitoWrapper::Login(ADA, "Secret-1");
    const auto silent = Authentication::SignInSilently();
    const auto google = GoogleSignInWrapper::SignIn();
    const auto feedback = DatabaseConnector::AddFeedbackEmail(ADA);
    const auto next = DatabaseConnector::AddFeedbackEmail(ADA);
    ASSERT_TRUE(RunUntil([&] { return !Posted("addFeedbackEmail").empty(); }));
    Authentication::instance->Object().DestroyNow();
    QuilTools::instance->Object().DestroyNow();
    RunFor(0.5);
    publisher.PullThePlug();
    EXPECT_FALSE(Await(login) || Await(feedback) || Await(next));
    Await(silent);
    Await(google);
    EXPECT_TRUE(AuthenticationData::signed_in) << "the server has not refused";
}

TEST_F(ClubSignIn, WhateverComesBackNothingOfItIsLogged) {
    for (const char* status : {"200", "500"})
        for (const char* body :
             {R"({"payload":"{AccessToken: s3cr3t")", "<p>You sent s3cr3t</p>", R"({"s3cr3t":1,"s3cr3t":2})",
              R"({"status":200,"payload":"s3cr3t"})", R"({"status":"s3cr3t","pseudoId":"s3cr3t"})",
              R"({"pseudoId":["s3cr3t"]})", R"({"status":400,"error":"s3cr3t"})"}) {
            publisher.Plan("/club/", "wrong", {{"status", status}, {"body", body}});
            Await(CognitoManager::SignUp(ADA, "Secret-1", false, false)).Data();
            Await(AWSCognitoWrapper::RequestToken(ADA, "Secret-1"));
            Await(SignInWithAppleWrapper::SignIn());
        }
    EXPECT_THAT(log, Not(HasSubstr("s3cr3t")));
}

TEST_F(ClubSignIn, FailsWhenTheServerKeepsSilent) {
    Request::longestWait = 0.3;
    publisher.Plan("/club/", "never");
    EXPECT_FALSE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    EXPECT_FALSE(Await(DatabaseConnector::AddFeedbackEmail(ADA)));
}

TEST_F(ClubSignIn, AsksFromAnyCountryAndFailsWhenTheDeviceStaysUnknown) {
    ConfigHand::own.info->country = "";
    EXPECT_TRUE(Await(DatabaseConnector::AddFeedbackEmail(ADA)));
    EXPECT_THAT(Posted("addFeedbackEmail").at(0), HasSubstr("country=XX"));
    ConfigHand::own.info.reset();
    const auto feedback = DatabaseConnector::AddFeedbackEmail(ADA);
    const auto next = SignInForm("token", "");
    RunFor(15);
    EXPECT_FALSE(Await(feedback));
    EXPECT_TRUE(Await(next).empty());
}

TEST_F(ClubSignIn, WithGoogleItTakesTheAccountOfThePhone) {
    EXPECT_EQ(Await(GoogleSignInWrapper::RequestToken()), "") << "nobody has told it who the app is";
    GoogleSignInWrapper::Init();
    Authentication::SignIn();
    ASSERT_TRUE(RunUntil([] { return AuthenticationData::signed_in.Value(); }));
    EXPECT_EQ(AuthenticationData::display_email.Value(), "parent@example.com");
    EXPECT_FALSE(AuthenticationData::signed_in_using_email);

    const std::string id = AuthenticationData::pseudo_id;
    EXPECT_FALSE(
        Await(DatabaseConnector::DeleteEmailPassAccount(Await(GoogleSignInWrapper::RequestToken()))));
    EXPECT_TRUE(Await(DatabaseConnector::DeleteGoogleAccount(Await(GoogleSignInWrapper::RequestToken()))));
    Authentication::SignOut(false);

    publisher.Plan("/club/refresh", "wrong");
    Authentication::SignIn();
    ASSERT_TRUE(RunUntil([&] { return told.size() == 2; }));
    engine::Settings::Replace("phone_account", "");
    Authentication::SignIn();
    EXPECT_THAT(told, ElementsAre("GoogleSignInWrapper - signed in successfully.",
                                  "Error: GoogleSignInWrapper - failed to acquire access token.",
                                  "Error: GoogleSignInWrapper - failed to acquire access token."));
}

TEST_F(ClubSignIn, WithAppleAndAmazonItWorksOnTheirDevices) {
    const auto signIn = [this](void (*start)()) {
        const std::size_t before = told.size();
        start();
        return RunUntil([&] { return told.size() > before; });
    };
    const auto withApple = [] { SignInWithAppleWrapper::SignIn(); };
    ASSERT_TRUE(signIn(withApple) && signIn(&LoginWithAmazonWrapper::SignIn));
    EXPECT_NE(SavedData::GetString(SignInWithAppleWrapper::APPLE_UUID_KEY, ""), "");
    EXPECT_TRUE(Await(DatabaseConnector::DeleteAmazonAccount(Await(LoginWithAmazonWrapper::RequestToken()))));
    const auto token = SignInWithAppleWrapper::RequestToken();
    EXPECT_EQ(Await(SignInWithAppleWrapper::RequestToken()), "") << "one is under way";
    EXPECT_FALSE(Await(DatabaseConnector::DeleteAppleAccount(Await(token)))) << "somebody else is signed in";
    SignInWithAppleWrapper::SignOut();
    LoginWithAmazonWrapper::SignOut();

    engine::Settings::Replace("phone_account", "");
    ASSERT_TRUE(signIn(withApple) && signIn(&LoginWithAmazonWrapper::SignIn));
    EXPECT_EQ(SavedData::GetString(SignInWithAppleWrapper::APPLE_UUID_KEY, "?"), "");
    engine::Native::Send("AmazonLoginBridge", "OnAmazonLoginCancel", "");
    RunFrames(2);
    EXPECT_THAT(told,
                ElementsAre("SignInWithAppleWrapper - signed in successfully.",
                            "LoginWithAmazonWrapper - signed in successfully.",
                            "Error: SignInWithAppleWrapper - failed to sign in.",
                            "Error: LoginWithAmazonWrapper - Type: ERROR_NO_ACCOUNT, Category: There is no "
                            "account on this device"));
}

TEST_F(ClubSignIn, TellsTheServerWhoPlayedHereBefore) {
    const auto names = [](const Request::Form& form) {
        std::string all;
        for (const auto& [name, value] : form) all += name + " ";
        return all;
    };
    EXPECT_EQ(names(Await(SignInForm("token", "project"))),
              "device_id_singular token project_id deviceId country ");
    AuthenticationData::pseudo_id = "qc-1";
    EXPECT_EQ(names(Await(SignInForm("token", ""))),
              "device_id_singular token deviceId country anonymous_user_id ");
}

TEST_F(ClubSignIn, AtALaterStartTheServerDecidesWhoStays) {
    Register(ADA, "Secret-1");
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    const std::string id = AuthenticationData::pseudo_id;

    const httplib::Params failed{{"status", "200"}, {"body", R"({"status":"failed"})"}};
    for (const auto& [kind, answer] :
         {std::pair("half", httplib::Params()), {"wrong", {}}, {"wrong", failed}}) {
        publisher.Plan("/club/silent", kind, answer);
        Await(Authentication::SignInSilently());
        EXPECT_TRUE(AuthenticationData::signed_in) << kind;
    }
    publisher.Plan("/club/silent", "wrong",
                   {{"status", "200"}, {"body", R"({"canLogin":true,"emailAdded":true})"}});
    Await(Authentication::SignInSilently());
    EXPECT_TRUE(AuthenticationData::email_added);
    EXPECT_EQ(AuthenticationData::pseudo_id.Value(), id);

    publisher.Plan("/club/silent", "wrong", {{"status", "200"}, {"body", R"({"canLogin":false})"}});
    Await(Authentication::SignInSilently());
    EXPECT_FALSE(AuthenticationData::signed_in || AuthenticationData::email_added);

    AuthenticationData::signed_in = true;
    Await(Authentication::SignInSilently());
    EXPECT_FALSE(AuthenticationData::signed_in) << "without a name it was no sign-in";

    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    const auto refusal = Authentication::SignInSilently();
    AuthenticationData::pseudo_id = "qc-another";
    Await(refusal);
    EXPECT_TRUE(AuthenticationData::signed_in) << "another parent was faster than the answer";
}

TEST_F(ClubSignIn, PostsToOneAddressGoOneAfterTheOther) {
    publisher.Plan("/club/addFeedbackEmail", "late", {{"seconds", "0.3"}});
    const auto first = DatabaseConnector::AddFeedbackEmail("a@example.com");
    const auto second = DatabaseConnector::AddFeedbackEmail("b@example.com");
    const auto other = DatabaseConnector::SetEmailConsent(true, true);
    EXPECT_FALSE(Await(other)) << "nobody is signed in";
    EXPECT_FALSE(first.IsDone());
    EXPECT_TRUE(Await(first));
    EXPECT_FALSE(second.IsDone());
    EXPECT_TRUE(Await(second));
    AuthenticationConfig::Present().db_connector_add_feedback_email = "";
    EXPECT_FALSE(Await(DatabaseConnector::AddFeedbackEmail("c@example.com")));
}

}
