#include <set>

#include "quillory/analytics/service/QuilPulseEvent.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/AccountStage.h"

namespace Quillory::Subscription {

namespace {

/// Words of the policy, and the names of what is sent that they tell parents of. What the game puts inside is
/// held against the policy where a first play is watched.
const std::pair<const char*, std::vector<std::string>> Told[] = {
    {"how often and how long it plays", {"t", "sn", "app_open", "session_start", "gameplay_time", "ping"}},
    {"which levels, pages and other games of ours are opened",
     {"ev", "ep", "aid", "publicKey", "page_view", "qcb", "qcb_a"}},
    {"what is chosen there, how far your child has come", {"Gameplay", "Onboarding flow"}},
    {"how smoothly the game runs and what breaks",
     {"fps", "fps_location", "app_config", "vezarure_config", "quilpulse_config", "debug"}},
    {"which are shown, watched and tapped, what they earn",
     {"ad_load", "ad_impression", "ad_finished", "ad_click", "ad_misconfiguration", "Monetization",
      "Ads evolution"}},
    {"which one led to one of our games", {"crosspromo_install"}},
    {"Your child's age", {"vezarure_age_feedback"}},
    {"your country", {"c", "country"}},
    {"the kind of device", {"p", "dt", "platform"}},
    {"when and from where you got the game", {"it", "istn", "istm", "ists", "first_open"}},
    {"its version", {"av", "qpmaj", "qpmin"}},
    {"trying something new in it", {"abid", "abv"}},
    {"one belongs to this game on this device", {"uid"}},
    {"The other belongs to the device, and all our games on it send the same",
     {"did", "deviceId", "device_id_singular"}},
    {"If you make an account", {"pseudoId", "anonymous_user_id", "auth_provider", "token", "project_id"}},
    {"We store your e-mail address", {"email", "emailToAdd"}},
    {"which e-mails you want", {"contentTypes%5B%5D", "origin"}},
};

class PrivacyPolicy : public AccountStage {
protected:
    PrivacyPolicy() { Start(); }

    static std::set<std::string> OfEveryEvent() {
        const QuilPulsePackage::QuilPulseEvent event{.installSourceName = "",
                                                     .installSourceMedium = "",
                                                     .installSourceSource = "",
                                                     .abTestId = 1,
                                                     .abTestVariantId = 1,
                                                     .eventParameters = {{}}};
        std::set<std::string> fields;
        for (const auto& [key, value] : engine::Json::Parse(event.ToJson()).AsObject()) fields.insert(key);
        return fields;
    }
    std::set<std::string> Events() const {
        std::set<std::string> names;
        const auto answer = httplib::Client(publisher.Address()).Get("/analytics/api/v1/config");
        const engine::Json configuration = engine::Json::Parse(answer->body);
        for (const char* list : {"defaultEvents", "customEvents"})
            for (const engine::Json& event : configuration.Find(list)->AsList())
                names.insert(event.Find("ev")->AsText());
        return names;
    }
    std::set<std::string> OfTheClub() const {
        AuthenticationData::pseudo_id = "qc-1";
        std::set<std::string> fields;
        for (const auto& [key, value] : Await(SignInForm("token", "project"))) fields.insert(key);
        Await(DatabaseConnector::AddFeedbackEmail("ada@example.com"));
        Await(DatabaseConnector::UpdateOmnisedContact({"qc-1", "ada@example.com", true, true}));
        for (const char* function : {"addFeedbackEmail", "updateOmnisendContact"}) {
            std::istringstream body(Posted(function).at(0));
            for (std::string field; std::getline(body, field, '&');)
                fields.insert(field.substr(0, field.find('=')));
        }
        return fields;
    }
};

}

TEST_F(PrivacyPolicy, TellsOfEveryEventAndEveryField) {
    const std::string policy = publisher.Policy();
    std::set<std::string> told;
    for (const auto& [words, fields] : Told) {
        EXPECT_THAT(policy, testing::HasSubstr(words));
        told.insert(fields.begin(), fields.end());
    }
    for (const auto& sent : {OfEveryEvent(), Events(), OfTheClub()})
        for (const std::string& name : sent)
            EXPECT_TRUE(told.contains(name)) << name << " is sent. Which words of the policy tell of it?";
}

}
