// What a real server of the club has to promise, shown by the one on this machine.
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/AccountStage.h"

namespace Quillory::Subscription {
namespace {

using AmazonAWS::Cognito::CognitoManager;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

constexpr const char* ADA = "ada@example.com";
constexpr int HOUR = 3600;

class ClubServer : public AccountStage {
protected:
    ClubServer() { Start(); }

    std::string Token(const std::string& password) {
        return Await(AWSCognitoWrapper::RequestToken(ADA, password)).token;
    }
    std::string Page(const std::string& path) const {
        return httplib::Client(publisher.Address()).Get(path)->body;
    }
};

}

TEST_F(ClubServer, LetsNobodyInBeforeTheAddressIsConfirmedAndWelcomesWhoConfirmsTwice) {
    const auto signUp = Await(CognitoManager::SignUp("Ada@Example.com", "Secret-1", false, false));
    AuthenticationData::pseudo_id = signUp.Data().UserSub;
    EXPECT_EQ(Await(DatabaseConnector::SignInSilently())->canLogin, false);
    EXPECT_EQ(Token("Secret-1"), "");

    const std::string link = "/club/confirm/" + CodeFor(ADA, "confirm") + "?email=Ada%40Example.com";
    EXPECT_THAT(Page("/club/confirm/1?email=" + std::string(ADA)), HasSubstr("no longer works"));
    for (int i = 0; i < 2; ++i) EXPECT_THAT(Page(link), HasSubstr("Your address is confirmed"));
    EXPECT_TRUE(Await(AWSCognitoWrapper::Login("ADA@example.com", "Secret-1")));
}

TEST_F(ClubServer, TakesCodesForADayAndForTenTries) {
    Register(ADA, "Secret-1");
    const struct {
        int tries, hours;
        bool counts;
    } cases[] = {{9, 0, true}, {10, 0, false}, {0, 23, true}, {0, 25, false}};
    for (const auto& [tries, hours, counts] : cases) {
        SCOPED_TRACE(testing::Message() << tries << " wrong tries, " << hours << " hours");
        Await(CognitoManager::ForgotPassword(ADA));
        for (int i = 0; i < tries; ++i) Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-2", "1"));
        publisher.LetTimePass(hours * HOUR);
        const std::string code = CodeFor(ADA, "reset");
        EXPECT_EQ(Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-2", code)).Successfull(), counts);
    }
}

TEST_F(ClubServer, HearsNobodyWhoGuessesTheCodesOfManyLetters) {
    Register(ADA, "Secret-1");
    const auto reset = [&] {
        const std::string code = CodeFor(ADA, "reset");
        return Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-2", code)).Successfull();
    };
    for (int letter = 0; letter <= 10; ++letter) {
        Await(CognitoManager::ForgotPassword(ADA));
        for (int i = 0; i < 10; ++i) Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-2", "1"));
    }
    Await(CognitoManager::ForgotPassword(ADA));
    EXPECT_FALSE(reset());
    publisher.LetTimePass(25 * HOUR);
    Await(CognitoManager::ForgotPassword(ADA));
    EXPECT_TRUE(reset());
}

TEST_F(ClubServer, EndsTokensWithTheirHourAndWithTheirPassword) {
    Register(ADA, "Secret-1");
    const std::string old = Token("Secret-1");
    publisher.LetTimePass(HOUR + 1);
    EXPECT_FALSE(Await(CognitoManager::GetUser(old)).Successfull());
    const std::string stolen = Token("Secret-1");
    const std::string own = Token("Secret-1");
    EXPECT_TRUE(Await(CognitoManager::GetUser(stolen)).Successfull());
    EXPECT_TRUE(Await(CognitoManager::ChangePassword(own, "Secret-1", "Secret-2")).Successfull());
    EXPECT_FALSE(Await(CognitoManager::GetUser(stolen)).Successfull());
}

TEST_F(ClubServer, ForgetsAnAddressWithItsAccount) {
    Register(ADA, "Secret-1");
    ASSERT_THAT(Page("/club/letters"), HasSubstr(ADA));
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login(ADA, "Secret-1")));
    EXPECT_TRUE(Await(DatabaseConnector::DeleteEmailPassAccount(Token("Secret-1"))));
    EXPECT_THAT(Page("/club/letters"), Not(HasSubstr(ADA)));
}

TEST_F(ClubServer, LetsWhoeverHasTheLetterLeaveTheParentsPanelAndNobodyElse) {
    const auto link = [&](const std::string& email) {
        return "/club/leavePanel?token=" + CodeFor(email, "panel");
    };
    const auto press = [&](const std::string& path) {
        return httplib::Client(publisher.Address()).Post(path, httplib::Params())->body;
    };
    for (const char* email : {"ada@example.com", "eve@example.com"})
        ASSERT_TRUE(Await(DatabaseConnector::AddFeedbackEmail(email)));
    const std::string own = link(ADA);
    EXPECT_THAT(Page("/club/letters"), HasSubstr(own));
    EXPECT_THAT(press("/club/leavePanel?token="), HasSubstr("no longer works"));
    EXPECT_THAT(press("/club/leavePanel?token=" + std::string(32, '0')), HasSubstr("no longer works"));
    for (int i = 0; i < 2; ++i) EXPECT_THAT(Page(own), HasSubstr("<button>")) << "a mail program looks first";
    EXPECT_THAT(press(own), HasSubstr("You have left"));
    for (const std::string& answer : {Page(own), press(own)})
        EXPECT_THAT(answer, HasSubstr("no longer works"));
    EXPECT_THAT(Page("/club/letters"), AllOf(Not(HasSubstr(ADA)), HasSubstr("eve@")));
    EXPECT_THAT(Page(link("eve@example.com")), HasSubstr("<button>"));
}

TEST_F(ClubServer, EndsNobodysMembershipWhenAnotherAccountNamesTheAddress) {
    ASSERT_TRUE(Await(DatabaseConnector::AddFeedbackEmail(ADA)));
    const std::string link = "/club/leavePanel?token=" + CodeFor(ADA, "panel");

    Register("eve@example.com", "Secret-1");
    ASSERT_TRUE(Await(AWSCognitoWrapper::Login("eve@example.com", "Secret-1")));
    for (const char* email : {ADA, "mistyped@example.com", ADA})
        ASSERT_TRUE(Await(DatabaseConnector::AddFeedbackEmail(email)));
    EXPECT_THAT(Page("/club/letters"), Not(HasSubstr("mistyped"))) << "that one was only hers";
    const auto token = Await(AWSCognitoWrapper::RequestToken("eve@example.com", "Secret-1")).token;
    ASSERT_TRUE(Await(DatabaseConnector::DeleteEmailPassAccount(token)));
    EXPECT_THAT(Page(link), HasSubstr("<button>"));
}

TEST_F(ClubServer, FillsNobodysLetterBox) {
    Register(ADA, "Secret-1");
    const auto letters = [&](const std::string& purpose) {
        int count = 0;
        for (const engine::Json& letter : engine::Json::Parse(Page("/club/letters")).AsList())
            count += letter.Find("purpose")->AsText() == purpose;
        return count;
    };
    for (int i = 0; i < 15; ++i) {
        EXPECT_TRUE(Await(CognitoManager::ForgotPassword(ADA)).Successfull());
        EXPECT_TRUE(Await(DatabaseConnector::AddFeedbackEmail(ADA)));
    }
    EXPECT_EQ(letters("reset"), 10);
    EXPECT_EQ(letters("panel"), 10);
    httplib::Client(publisher.Address())
        .Post("/club/leavePanel?token=" + CodeFor(ADA, "panel"), httplib::Params());
    EXPECT_TRUE(Await(DatabaseConnector::AddFeedbackEmail(ADA))) << "whoever has left is a stranger again";

    const std::string latest = CodeFor(ADA, "reset");
    EXPECT_TRUE(Await(CognitoManager::ConfirmForgotPassword(ADA, "Secret-2", latest)).Successfull());
    EXPECT_FALSE(Await(CognitoManager::ForgotPassword(ADA)).Successfull()) << "no letter is left that counts";
    publisher.LetTimePass(25 * HOUR);
    EXPECT_TRUE(Await(CognitoManager::ForgotPassword(ADA)).Successfull());
    EXPECT_EQ(letters("reset"), 11);
}

TEST_F(ClubServer, ShowsTheTermsThatAParentAccepts) {
    const std::string site = engine::Settings::Text("publisher_site");
    EXPECT_EQ(site, publisher.Address());
    for (const char* path : {"/terms", "/terms/embeded"}) EXPECT_THAT(Page(path), HasSubstr("Terms of use"));
    EXPECT_THAT(Page("/privacy_policy/embeded"), HasSubstr("Privacy policy"));
}

}
