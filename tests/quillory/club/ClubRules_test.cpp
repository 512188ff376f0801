#include "engine/drawing/DrawList.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Label.h"
#include "quillory/base/browser/QuilInAppBrowser.h"
#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/club/accounts/Credentials.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/controls/waiting/ProgressBarView.h"
#include "quillory/club/links/LinkOpener.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription {

class ClubRules : public ClubStage {};

TEST_F(ClubRules, AddressesAreJudgedByTheirForm) {
    const std::pair<std::string, bool> cases[] = {
        {"a@b.cd", true},
        {"anna.maria+club@mail.example-site.org", true},
        {"\"a b\"@c.de", true},
        {"a@[192.168.0.1]", true},
        {"", false},
        {"a", false},
        {"@b.cd", false},
        {"a@b.c", false},
        {"a@b", false},
        {"a b@c.de", false},
        {"a..b@c.de", false},
        {".a@c.de", false},
        {"a@b@c.de", false},
        {"a@.de", false},
        {"a@b.c1", false},
        {"a@[192.168.0]", false},
        {"a@[1920.168.0.1]", false},
        {"\"\"@c.de", false},
        {"a@c.de ", false},
        {std::string(1'000'000, 'a') + "@" + std::string(1'000'000, 'b') + ".cd", true},
        {std::string(1'000'000, '.') + "@b.cd", false},
    };
    for (const auto& [address, isValid] : cases)
        EXPECT_EQ(Credentials::IsEmailValid(address), isValid) << address.substr(0, 60);
}

TEST_F(ClubRules, PasswordsNameEveryRuleTheyBreak) {
    const auto text = [](const char* key) { return SubscriptionLocalizationManager::GetUIValue(key) + "\n"; };
    const std::string digit = text("password_should_include_digit"),
                      upper = text("password_should_include_upper"), length = text("password_length_error"),
                      lower = text("password_should_include_lower");
    const std::pair<const char*, std::string> cases[] = {
        {"abcdefgh", digit + upper},
        {"", digit + upper + length + lower},
        {"Abcdefg1", ""},
        {"Abcdef1", length},
        {"Abcd\nefg1", length},
        {"ABCDEFG1", lower},
    };
    for (const auto& [password, expected] : cases) {
        std::string message = "old";
        EXPECT_EQ(Credentials::IsPasswordValid(password, message), expected.empty()) << password;
        EXPECT_EQ(message, expected) << password;
    }
}

TEST_F(ClubRules, LabelsTakeTextsAndColoursOfTheClub) {
    SubscriptionLocalizationManager::SetUIBindings(engine::Json::Members{
        {"btn_play", R"(Los\nspielen \u00fcben)"}, {"btn_games", "red"}, {"btn_profile", "#00ff0080"}});
    const auto make = [this](const char* colour) -> const engine::Label& {
        return Make(R"({ "name": "Text", "Label": {}, "SubscriptionUIBinding": { "bindings": [
                         { "binding": "btn_play" }, { "object_type": "TextColor", "binding": ")" +
                    std::string(colour) + R"(" }] } })")
            .Get<engine::Label>();
    };
    EXPECT_EQ(make("btn_games").GetText(), "Los\nspielen üben");
    EXPECT_EQ(engine::Packed(make("btn_games").GetColor()), 0xff0000ff) << "red in the lowest byte";
    EXPECT_EQ(engine::Packed(make("btn_profile").GetColor()), 0x8000ff00);
    EXPECT_EQ(engine::Packed(make("btn_play").GetColor()), 0xffffffff) << "no colour changes none";
    SubscriptionLocalizationManager::SetUIBindings(engine::Json::Members());
}

TEST_F(ClubRules, NoServerBlowsUpATextOfTheClub) {
    SubscriptionLocalizationManager::SetUIBindings(
        engine::Json::Members{{"btn_play", std::string(100'000, 'a')}});
    EXPECT_EQ(SubscriptionLocalizationManager::GetUIValue("btn_play"), std::string(10'000, 'a'));
    SubscriptionLocalizationManager::SetUIBindings(engine::Json::Members());
}

TEST_F(ClubRules, ASettingTellsOnlyOfOtherValues) {
    int told = 0;
    SubscriptionDisplaySettings::NavigationBarVisualChanged.Add(engine::Forever, [&](bool) { ++told; });
    SubscriptionDisplaySettings::PrivoCustomPositionChanged.Add(engine::Forever, [&] { ++told; });
    SubscriptionDisplaySettings::ShowNavigationBarVisual = false;
    SubscriptionDisplaySettings::ShowNavigationBarVisual = false;
    EXPECT_EQ(told, 1);
    SubscriptionDisplaySettings::PrivoCustomPositionWide = engine::vec2(0.000001f, 0);
    EXPECT_EQ(told, 1);
    SubscriptionDisplaySettings::PrivoCustomPositionWide = engine::vec2(0.01f, 0);
    EXPECT_EQ(told, 2);

    EXPECT_FALSE(SubscriptionDisplaySettings::DisplayGamePrivoAssets());
    SubscriptionDataConfig::settings = SubscriptionSettings{.show_privo_visuals = true};
    EXPECT_TRUE(SubscriptionDisplaySettings::DisplayGamePrivoAssets());
}

TEST_F(ClubRules, SoundsPlayOnlyWhileThePlayerWantsThem) {
    const auto playing = [] { return engine::Scenes::FindAll<engine::AudioSource>().size(); };
    IndicatorManager::GetController(IndicatorType::Sounds).SetValue(false);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::Cheer);
    EXPECT_EQ(playing(), 0u);
    IndicatorManager::GetController(IndicatorType::Sounds).SetValue(true);
    engine::AudioListener::SetPaused(true);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::Cheer);
    EXPECT_EQ(playing(), 0u);
    engine::AudioListener::SetPaused(false);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::Cheer);
    EXPECT_EQ(playing(), 1u);
}

TEST_F(ClubRules, TimesAreWrittenAnewWhenMinutesOrSecondsDiffer) {
    EXPECT_FALSE(UI::TimeFormatter::ShouldUpdateTimeString(65, 65.9));
    EXPECT_FALSE(UI::TimeFormatter::ShouldUpdateTimeString(3600, 7200));
    EXPECT_TRUE(UI::TimeFormatter::ShouldUpdateTimeString(65, 66));
}

TEST_F(ClubRules, OnlyWebAddressesLeadOutOfTheClub) {
    const std::pair<const char*, bool> cases[] = {{"https://quillory.invalid/games", true},
                                                  {"http://a.b", true},
                                                  {"ftp://a.b/c", false},
                                                  {"", false},
                                                  {"a.b/c", false}};
    for (const auto& [url, isValid] : cases)
        EXPECT_EQ(VezaRureTabButtonAsset{.subscribed_url = url}.SubscribedURLValid(), isValid) << url;

    auto& browser = IABrowser::QuilInAppBrowser::instance();
    for (const bool isOutside : {false, true}) LinkOpener::TryOpen("file:///etc/hostname", isOutside);
    EXPECT_FALSE(browser.IsInAppBrowserOpened());
}

}
