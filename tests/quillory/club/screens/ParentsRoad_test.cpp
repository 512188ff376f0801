#include "engine/ui/widgets/InputField.h"
#include "quillory/club/accounts/EmailConsents.h"
#include "quillory/club/screens/ParentStage.h"

namespace Quillory::Subscription {
namespace {

class ParentsRoad : public ParentStage, public testing::WithParamInterface<engine::ivec2> {
protected:
    static std::string Unsent() { return SavedData::GetJSON("subscription_unsent_consents", ""); }
};

}

TEST_P(ParentsRoad, LeadsThroughTheGateToAnAccountAndOutAgain) {
    Turn(GetParam());
    OpenParentsPage();
    EXPECT_EQ(Find("Account")->Child("Name")->Get<engine::Label>().GetText(), "Guest Account");

    TapOn("ProfileSignInButton");
    PassGate();
    ASSERT_TRUE(IsThere("SignInVezarureView"));
    TapOn("CreateAccountLink");
    RunFor(0.6);
    ASSERT_FALSE(IsThere("SignInVezarureView"));
    TypeInto("emailInput", ADA);
    TypeInto("passwordInputField", PASSWORD);
    TypeInto("confirmPasswordInputField", PASSWORD);
    TapOn("newsletterConsentToggle");
    TapOn("termsAndConditionsToggle");
    TapOn("CreateAccountButton");
    WaitForServer();
    ASSERT_TRUE(IsThere("SuccessfulRegistrationPopup"));
    Confirm();
    TapOn("ContinueButton");
    WaitForServer();
    EXPECT_TRUE(AuthenticationData::signed_in && AuthenticationData::newsletter_consent);
    EXPECT_FALSE(IsThere("SuccessfulRegistrationPopup") || IsThere("CreateVezaRureAccountView"));
    EXPECT_EQ(Find("Account")->Child("Name")->Get<engine::Label>().GetText(), ADA);
    EXPECT_FALSE(IsThere("SignInGroup"));

    TapOn("ManageAccountButton");
    RunFor(0.6);
    TapOn("SignOutButton");
    EXPECT_FALSE(IsThere("ManageAccountView") || AuthenticationData::signed_in);
    EXPECT_TRUE(IsThere("SignInGroup"));
    TapOn("ManageAccountButton");
    RunFor(0.6);
    TypeInto("emailInput", ADA);
    TypeInto("passwordInputField", PASSWORD);
    TapOn("SignInViewButton");
    WaitForServer();
    EXPECT_TRUE(AuthenticationData::signed_in);
    EXPECT_FALSE(IsThere("SignInVezarureView"));
    publisher.Plan("/club/updateOmnisendContact", "wrong");
    EmailConsents::Decide(false, false);
    EXPECT_THAT(Unsent(), testing::HasSubstr(ADA));

    TapOn("ManageAccountButton");
    RunFor(0.6);
    TapOn("DeleteAccountButton");
    RunFor(0.6);
    TapOn("DeleteButton");
    PassGate();
    TypeInto("passwordInput", PASSWORD);
    publisher.Plan("/club/delete", "late", {{"seconds", "1"}});
    TapOn("DeleteForeverButton");
    ASSERT_TRUE(RunUntil([] { return !IsThere("DeleteAccountPasswordPopup"); }));
    EXPECT_TRUE(Popups::LoadingPopup::IsOpened()) << "the account is still there";
    WaitForServer();
    EXPECT_FALSE(AuthenticationData::signed_in || IsThere("ManageAccountView"));
    EXPECT_EQ(Posted("deleteEmailPassUser").size(), 1u);
    EXPECT_THAT(Unsent(), testing::Not(testing::HasSubstr(ADA))) << "nobody has to hear of a deleted account";

    EXPECT_TRUE(engine::Scenes::FindAll<engine::InputField>().empty()) << "passwords go with their screens";
    EXPECT_THAT(WhatIsWrittenDown(), testing::Not(testing::HasSubstr(PASSWORD)));
}
INSTANTIATE_TEST_SUITE_P(, ParentsRoad, testing::Values(engine::ivec2(1080, 2340), engine::ivec2(2340, 1080)),
                         [](const auto& info) { return info.param.x < info.param.y ? "Upright" : "Lying"; });

}
