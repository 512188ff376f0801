#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/accounts/EmailConsents.h"
#include "quillory/club/accounts/google/GoogleSignInWrapper.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/AccountStage.h"
#include "quillory/club/config/AuthenticationConfig.h"

namespace Quillory::Subscription {
namespace {

using AmazonAWS::Cognito::CognitoManager;
using AmazonAWS::Cognito::ErrorCodes;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr const char* ADA = "ada@example.com";

class ClubAccounts : public AccountStage {
protected:
    ClubAccounts() { Start(); }
};

}

TEST_F(ClubAccounts, AParentGoesFromTheFirstSignUpToTheDeletion) {
    const auto signUp = Await(CognitoManager::SignUp(ADA, "Secret-1", true, false));
    EXPECT_TRUE(signUp.Successfull());
    EXPECT_EQ(signUp.Data().CodeDeliveryDetails->Destination, ADA);
    EXPECT_EQ(Await(CognitoManager::SignUp(ADA, "Other-22", true, false)).error,
              ErrorCodes::UsernameExistsException);

    EXPECT_FALSE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    const std::string first = CodeFor(ADA, "confirm");
    EXPECT_TRUE(Await(CognitoManager::ResendConfirmationCode(ADA)).Data());
    EXPECT_EQ(Await(CognitoManager::ConfirmSignUp(ADA, first)).error, ErrorCodes::CodeMismatchException);
    EXPECT_TRUE(Await(CognitoManager::ConfirmSignUp(ADA, CodeFor(ADA, "confirm"))).Data());

    EXPECT_FALSE(Await(AWSCognitoWrapper::Login(ADA, "secret-1")));
    EXPECT_FALSE(AuthenticationData::signed_in);
    EXPECT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    EXPECT_TRUE(AuthenticationData::signed_in && AuthenticationData::signed_in_using_email);
    EXPECT_TRUE(AuthenticationData::promotions_consent && !AuthenticationData::newsletter_consent);
    EXPECT_EQ(AuthenticationData::display_email.Value(), ADA);
    EXPECT_THAT(told, ElementsAre(ErrorCodes::UserNotConfirmedException, ErrorCodes::NotAuthorizedException,
                                  "AWSCognitoWrapper - signed in successfully."));

    std::string token = Await(AWSCognitoWrapper::RequestToken(ADA, "Secret-1")).token;
    EXPECT_EQ(Await(CognitoManager::ChangePassword(token, "wrong", "Secret-2")).error,
              ErrorCodes::NotAuthorizedException);
    EXPECT_TRUE(Await(CognitoManager::ChangePassword(token, "Secret-1", "Secret-2")).Data());
    EXPECT_EQ(Await(AWSCognitoWrapper::RequestToken(ADA, "Secret-1")).error,
              ErrorCodes::NotAuthorizedException);

    EXPECT_TRUE(Await(CognitoManager::ForgotPassword(ADA)).Data());
    EXPECT_FALSE(Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-3", "000000")).Data());
    EXPECT_TRUE(Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-3", CodeFor(ADA, "reset"))).Data());

    Authentication::SignOut(false);
    EXPECT_FALSE(AuthenticationData::signed_in);
    EXPECT_EQ(AuthenticationData::pseudo_id.Value(), "");
    EXPECT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-3")));

    EXPECT_FALSE(Await(DatabaseConnector::DeleteEmailPassAccount("a stranger's")));
    token = Await(AWSCognitoWrapper::RequestToken(ADA, "Secret-3")).token;
    EXPECT_TRUE(Await(DatabaseConnector::DeleteEmailPassAccount(token)));
    Authentication::SignOut(false);
    EXPECT_EQ(Await(AWSCognitoWrapper::RequestToken(ADA, "Secret-3")).error,
              ErrorCodes::UserNotFoundException);

    EXPECT_THAT(WhatIsWrittenDown(), AllOf(Not(HasSubstr("Secret-")), Not(HasSubstr(token))));
}

TEST_F(ClubAccounts, AnAddressIsFreeAgainAfterTheDeletionAndItsOldLettersAreWorthless) {
    Register(ADA, "Secret-1");
    Await(CognitoManager::ForgotPassword(ADA));
    const std::string old = CodeFor(ADA, "reset");
    EXPECT_TRUE(
        Await(CognitoManager::DeleteUser(Await(AWSCognitoWrapper::RequestToken(ADA, "Secret-1")).token))
            .Data());
    Register(ADA, "Secret-2");
    EXPECT_EQ(Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-3", old)).error,
              ErrorCodes::CodeMismatchException);
    EXPECT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-2")));
}

TEST_F(ClubAccounts, AParentWhoWantsNoMoreLettersIsObeyedWheneverTheServerCanHearIt) {
    constexpr bool WITH_OFFERS = true;
    Register(ADA, "Secret-1", WITH_OFFERS);
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    publisher.Plan("/club/updateOmnisendContact", "wrong");
    EmailConsents::Decide(false, false);
    ASSERT_TRUE(RunUntil([&] { return Posted("updateOmnisendContact").size() == 1; }));

    Await(Authentication::SignInSilently());
    EXPECT_FALSE(AuthenticationData::promotions_consent) << "the server still thinks otherwise";
    ASSERT_TRUE(RunUntil([&] { return Posted("updateOmnisendContact").size() == 2; }));
    Authentication::SignOut(false);
    RunFor(1);

    publisher.Plan("/club/updateOmnisendContact", "well");
    Await(Authentication::SignInSilently());
    ASSERT_TRUE(RunUntil([&] { return Posted("updateOmnisendContact").size() == 3; }));
    EXPECT_THAT(Posted("updateOmnisendContact").back(), HasSubstr("email=ada%40example.com&origin=app"));
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    EXPECT_FALSE(AuthenticationData::promotions_consent) << "now it has heard";
    RunFor(1);
    EXPECT_EQ(Posted("updateOmnisendContact").size(), 3u);
}

TEST_F(ClubAccounts, AnAddressThatWasDeletedOnAnotherDeviceIsNotSentForEver) {
    Register(ADA, "Secret-1");
    std::size_t posts = 0;
    std::size_t failures = 0;
    engine::Log::OnMessage.Add(engine::Forever, [&](const engine::LogMessage& message) {
        failures += message.text.find("updateOmnisendContact") == std::string::npos ? 0 : 1;
    });
    const auto startAgain = [&](bool isSent) {
        Await(Authentication::SignInSilently());
        posts += isSent ? 1 : 0;
        EXPECT_TRUE(RunUntil([&] { return failures >= posts; }));
        RunFor(1);
        EXPECT_EQ(Posted("updateOmnisendContact").size(), posts);
    };
    const struct {
        const char* status;
        bool isSignedOut;
    } cases[] = {{"403", true}, {"403", false}, {"500", false}};
    for (const auto& [status, isSignedOut] : cases) {
        SCOPED_TRACE(testing::Message() << status << (isSignedOut ? ", signed out" : ""));
        publisher.Plan("/club/silent", "well");
        publisher.Plan("/club/updateOmnisendContact", "wrong", {{"status", status}});
        ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
        EmailConsents::Decide(false, false);
        ++posts;
        startAgain(true);
        startAgain(true);
        if (isSignedOut) Authentication::SignOut(false);
        publisher.Plan("/club/silent", "wrong", {{"status", "200"}, {"body", R"({"canLogin":false})"}});
        startAgain(true);
        startAgain(false);
    }
}

TEST_F(ClubAccounts, ConsentsAndFeedbackReachTheServer) {
    Register(ADA, "Secret-1");
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    const std::string id = AuthenticationData::pseudo_id;
    EXPECT_TRUE(Await(DatabaseConnector::UpdateOmnisedContact({id, ADA, false, true})));
    EXPECT_TRUE(Await(DatabaseConnector::AddFeedbackEmail("ada+club@example.com")));
    Await(DatabaseConnector::UpdateOmnisedContact({id, ADA, true, true}));
    EXPECT_TRUE(Await(DatabaseConnector::SetEmailConsent(false, true)));
    EXPECT_FALSE(Await(DatabaseConnector::AddFeedbackEmail("nobody")));

    EXPECT_THAT(
        Posted("updateOmnisendContact"),
        ElementsAre(
            "pseudoId=" + id + "&email=ada%40example.com&origin=app&contentTypes%5B%5D=qcb_newsletter",
            HasSubstr("contentTypes%5B%5D=qcb_promotional&contentTypes%5B%5D=qcb_newsletter")));
    const std::string device = Authentication::DeviceID;
    EXPECT_EQ(Posted("setContactByEmailConsent").at(0),
              "promotions=0&newsletter=1&device_id_singular=" + device + "&deviceId=" + device +
                  "&auth_provider=3&country=LT&platform=android&publicKey=quilspark&pseudoId=" + id +
                  "&debug=True%3B" + id + "%3BLOCAL_GOOGLE_PLAY%3B3.1.39%3B1006%3B1.0.0");

    Authentication::SignInSilently();
    ASSERT_TRUE(RunUntil([] { return AuthenticationData::newsletter_consent.Value(); }));
    EXPECT_TRUE(AuthenticationData::email_added && !AuthenticationData::promotions_consent);
}

}
