#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>

#include "engine/files/Files.h"
#include "publisher/LocalPublisher.h"
#include "Quoted.h"

using engine::Json;
using testing::MatchesRegex;

namespace {

/// Plays a script in the real game against these servers. False when the game was not content.
bool Play(const LocalPublisher& publisher, const std::string& script) {
    const std::filesystem::path folder = engine::DataFolder::Get() / "played";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "settings.json") << publisher.Settings().Write();
    const std::string command =
        "ASAN_OPTIONS=detect_leaks=0 " + Quoted(GAME) + " --headless --seed 1 --data " +
        Quoted(folder / "data") + " --settings " + Quoted(folder / "settings.json") + " --script " +
        Quoted(SOURCES "/../tests/scripts/" + script) + " 2>" + Quoted(folder / "log");
    return std::system(command.c_str()) == 0;
}

/// Every event that arrived, whichever request it came in.
std::vector<Json> Events(const LocalPublisher& publisher) {
    std::vector<Json> events;
    for (const Json& request : publisher.Received("/analytics/events")) {
        const Json body = Json::Parse(request.Find("body")->AsText());
        for (const Json& record : body.Find("records")->AsList()) events.push_back(*record.Find("value"));
    }
    return events;
}

/// "Gameplay c=Level started a=1".
std::string Summary(const Json& event) {
    std::string text = event.Find("ev")->AsText();
    if (const Json* parameters = event.Find("ep"))
        for (const auto& [key, value] : parameters->AsObject()) text += " " + key + "=" + value.AsText();
    return text;
}

/// What every event says of its install, and nothing more.
const std::vector<std::pair<std::string, std::string>> CommonFields{
    {"t", "[0-9]{13}"},  {"it", "[0-9]{10}000"},   {"uid", "-?[0-9]+"},   {"sn", "1"},
    {"aid", "4711"},     {"av", "1000000"},        {"ev", ".+"},          {"c", "LT"},
    {"p", "1"},          {"did", "[0-9a-f-]{36}"}, {"qpmaj", "2"},        {"qpmin", "1"},
    {"istm", "organic"}, {"ists", "desktop"},      {"dt", "phone|tablet"}};

/// Times are groups and seconds of play, which vary with the machine.
const std::string Time = " l=00:0[01]:[03]0 v=[0-9]+";
const std::string Url = " u=http://127.0.0.1:[0-9]+/";

/// Words of the privacy policy, and what they tell parents of.
const std::pair<const char*, std::vector<std::string>> Told[] = {
    {"how often and how long it plays",
     {"first_open", "app_open", "session_start", "ping t=6[0-9] c=[56][0-9]",
      "Gameplay c=Total playtime l=00:00:30 v=30", "Gameplay c=Total playtime l=00:01:00 v=60"}},
    {"how smoothly the game runs",
     {"quilpulse_config" + Url + "analytics/api/v1/config\\?app_id=4711&platform=android t=[0-9]+",
      "app_config" + Url + "config/com.quillory.app.quilspark.android.json\\?lang=.. t=[0-9]+",
      "vezarure_config" + Url + "club/api/v2/get_data\\?bundle_id=com.quillory.app.quilspark&.* t=[0-9]+",
      "fps_location n=Dollhouse f=[0-9]+", "fps_location n=HexGame f=[0-9]+",
      "fps t=60 sf=[0-9]+ mf=[0-9]+"}},
    {"which are shown",
     {"ad_load t=[0-9]+ s=1 a=-1 n=QuilAds f=interstitial",
      "ad_load t=[0-9]+ s=1 a=-1 n=QuilAds f=interstitial_video",
      "ad_load t=[0-9]+ s=1 a=-1 n=QuilAds f=video", "ad_load t=[0-9]+ s=1 a=-1 n=QuilAds f=playable",
      "ad_load t=[0-9]+ s=1 a=-1 n=QuilAds f=panel"}},
    {"which levels, pages and other games of ours are opened",
     {"qcb p=intro sp= pl= a=nav_bar_closed c=None l=", "qcb p=none sp= pl= a=nav_bar_closed c=None l=",
      "qcb p=none sp= pl= a=nav_bar_closed c=None l=", "page_view l=TitleScreen t=[0-9]+",
      "page_view l=AvatarSelection t=[0-9]+", "page_view l=HexGame t=[0-9]+",
      "Gameplay c=First time a=Title screen shown" + Time,
      "Gameplay c=First time a=Dollhouse screen shown" + Time,
      "Gameplay c=First time a=Core game loaded" + Time, "Gameplay c=Level started a=1" + Time,
      "Gameplay c=Level started .Refresh count. a=1 l=0 v=0"}},
    {"what is chosen there",
     {"Gameplay c=Play option a=Play button", "Onboarding flow c=Clicked 'Play' button" + Time,
      "Onboarding flow c=Chose avatar" + Time,
      "Onboarding flow c=Clicked 'Collect' button .Level 1. a=Manual click" + Time,
      "Onboarding flow c=Dragged 1st flip .Level 1." + Time,
      "Onboarding flow c=Dragged 2nd flip .Level 1." + Time,
      "Onboarding flow c=Clicked 'Prize' button .Level 1. a=Manual click" + Time,
      "Onboarding flow c=Clicked 'Home' button a=Manual click" + Time}},
    {"how far your child has come",
     {"Gameplay c=Characters unlocked a=1" + Time, "Gameplay c=Characters unlocked a=2" + Time,
      "Gameplay c=Characters unlocked a=3" + Time, "Gameplay c=Characters unlocked a=4" + Time,
      "Gameplay c=Characters unlocked a=5" + Time, "Gameplay c=Characters unlocked a=6" + Time,
      "Gameplay c=Characters unlocked a=7" + Time, "Gameplay c=Level completed a=1" + Time,
      "Gameplay c=Level completion time a=1" + Time, "Gameplay c=Attempts to complete a=1 l=1 v=1",
      "Gameplay c=Refresh count .level completed. a=1 l=0 v=0",
      "Gameplay c=Level ended .Refresh count. a=1 l=0 v=0", "Gameplay c=Session levels completed a=1 l=1 v=1",
      "Gameplay c=Combo coins .level. a=关卡 1 l=5 v=5", "Gameplay c=Combo coins .lifetime. a=关卡 1 l=5 v=5",
      "Onboarding flow c=Hatched 1 egg" + Time, "Onboarding flow c=Hatched 2 egg" + Time,
      "Onboarding flow c=Hatched 3 egg" + Time}},
    {"<b>Boy or girl:</b>", {"Gameplay c=Avatar selection a=Girl"}},
};

}

TEST(FirstPlay, IsReportedToTheLastFieldAndToldToParents) {
    const LocalPublisher publisher;
    ASSERT_TRUE(Play(publisher, "title-to-level.play"));
    const std::vector<Json> events = Events(publisher);

    std::vector<std::string> summaries;
    for (const Json& event : events) {
        summaries.push_back(Summary(event));
        auto expected = CommonFields.begin();
        for (const auto& [key, value] : event.AsObject()) {
            if (key == "ep") continue;
            ASSERT_NE(expected, CommonFields.end()) << key;
            EXPECT_EQ(key, expected->first);
            EXPECT_THAT(value.AsText(), MatchesRegex(expected->second)) << key;
            ++expected;
        }
        EXPECT_EQ(expected, CommonFields.end());
    }

    std::vector<testing::Matcher<std::string>> table;
    const std::string policy = publisher.Policy();
    for (const auto& [words, lines] : Told) {
        EXPECT_THAT(policy, testing::HasSubstr(words));
        for (const std::string& line : lines) table.emplace_back(MatchesRegex(line));
    }
    EXPECT_THAT(summaries, testing::UnorderedElementsAreArray(table));
}
