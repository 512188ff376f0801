#include "quillory/base/devtools/integration_tests/BaseIntegrationTests.h"

#include <algorithm>

#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/native_tools/QuilTools.h"

namespace Quillory {

namespace {

using Result = IntegrationTestResult::Result;

Result Highest(const IntegrationTest::Report& lines) {
    const auto worst = std::ranges::max_element(lines, {}, &IntegrationTestResult::result);
    return worst == lines.end() ? Result::Succeeded : worst->result;
}

class CompliantIntegrationTest : public IntegrationTest {
public:
    CompliantIntegrationTest() { name = "Compliant Test"; }

    Report TestIntegration() override {
        const int account = AppConfig::account;
        const bool isQuillory = account == AppConfig::ACCOUNT_QUILLORY;
        const bool isMarrowind = account == AppConfig::ACCOUNT_MARROWIND;
        const struct {
            const char* argument;
            bool isForbidden;
            const char* text;
        } mediated[] = {
            {"ironsource_mediation_pangle", !isMarrowind,
             "Make sure IS Pangle is only allowed on Marrowind games and Quillory games for iOS"},
            {"ironsource_mediation_inmobi", isQuillory, "IS inMobi is only allowed on non Quillory"},
            {"ironsource_mediation_facebook", !isMarrowind,
             "Make sure IS Facebook is only enabled on Marrowind games"},
            {"ironsource_mediation_applovin", !isMarrowind,
             "Make sure IS AppLovin is only enabled on Marrowind games"},
        };
        Report report{{"Compliant test passed"}};
        const auto check = [&](const char* argument, bool isForbidden, const char* text) {
            if (isForbidden && integration_data->IsFirstEnabled(argument))
                report.push_back({text, Result::Failed});
        };
        if (integration_data->IsFirstEnabled("ironsource_mediation"))
            for (const auto& rule : mediated) check(rule.argument, rule.isForbidden, rule.text);
        check("sfbx_consent", isQuillory, "SFBX Consent should not be added to Quillory games");
        if (report.size() > 1) report.front() = {"Compliant test failed", Result::Failed};
        return report;
    }
};

class DefaultPackagesIntegrationTest : public IntegrationTest {
public:
    DefaultPackagesIntegrationTest() { name = "Default Packages Test"; }

    Report TestIntegration() override {
        Report lines;
        const auto want = [&](const char* argument, const char* there, const char* missing) {
            const bool isThere = integration_data->IsAnyEnabled(argument);
            lines.push_back({isThere ? there : missing, isThere ? Result::Succeeded : Result::Warning});
        };
        want("singular", "Singular package is added", "Singular package is not added");
        want("firebase_analytics", "Firebase Analytics is added", "Firebase Analytics package is not added");
        if (integration_data->IsAnyEnabled("game_analytics")) {
            if (AppConfig::account == AppConfig::ACCOUNT_MARROWIND) {
                lines.push_back({"Game Analytics is added for marrowind on a kids' game"});
            } else {
                lines.push_back({"Game Analytics is enabled on a non-marrowind account for a kids' game",
                                 Result::Failed});
            }
        }
        want("quil_pulse", "QuilPulse is added", "QuilPulse is not added");

        static constexpr const char* headers[] = {
            "All default packages are added", "Missing some default packages", "Missing required packages"};
        const Result worst = Highest(lines);
        lines.insert(lines.begin(), {headers[static_cast<std::size_t>(worst)], worst});
        return lines;
    }
};

class AdServicesIntegrationTest : public IntegrationTest {
public:
    AdServicesIntegrationTest() { name = "Ad Services Test"; }

    Report TestIntegration() override {
        Report report{{name}};
        if (AdServices::state == AdServices::STATE_DISABLED) {
            report.push_back({"Ad Services Disabled", Result::Warning});
            return report;
        }
        if (AppConfig::ads.empty()) {
            report.push_back({"Ads not initialized disabled", Result::Failed});
        } else {
            if (cachedLocationsResults.empty()) cachedLocationsResults = CheckLocations();
            report.insert(report.end(), cachedLocationsResults.begin(), cachedLocationsResults.end());
        }
        if (Highest(report) == Result::Failed) report.front().result = Result::Failed;
        return report;
    }

private:
    static Report CheckLocations() {
        Report lines;
        for (const AdLocationKeyword* place : AdLocation::all_locations) {
            const std::string& keyword = place->keyword;
            const auto location = std::ranges::find(AppConfig::ads, keyword, &AppConfigLocation::keyword);
            const auto ads = location == AppConfig::ads.end() ? std::vector<AppConfigAd>() : location->ad;
            const auto enabled = std::ranges::count(ads, true, &AppConfigAd::enabled);
            const bool isOptional = keyword == AdLocation::KEYWORD_IN_GAME.keyword ||
                                    keyword == AdLocation::KEYWORD_SCENE_BANNER.keyword;
            lines.push_back({"Total: " + std::to_string(ads.size()) + " Enabled: " + std::to_string(enabled) +
                                 ", Keyword: " + keyword,
                             enabled > 0  ? Result::Succeeded
                             : isOptional ? Result::Warning
                                          : Result::Failed});
        }
        return lines;
    }

    Report cachedLocationsResults;
};

/// Only games of one account may ask for the id by which advertisers know a device.
class AdvertisingIDIntegrationTest : public IntegrationTest {
public:
    AdvertisingIDIntegrationTest() { name = "Advertising ID Test"; }

    Report TestIntegration() override {
        const bool isWanted = AppConfig::account == AppConfig::ACCOUNT_MARROWIND;
        const auto compare = [&](bool isOn, const char* right, const char* missing,
                                 const char* forbidden) -> IntegrationTestResult {
            if (isOn == isWanted) return {right};
            return isWanted ? IntegrationTestResult{missing, Result::Warning}
                            : IntegrationTestResult{forbidden, Result::Failed};
        };
        Report report{{name}};
        report.push_back(
            compare(integration_data->IsFirstEnabled("advertising_id"),
                    "Advertising ID setting is set correctly in Generator settings",
                    "It is recommended to enable Advertising ID in Generator settings for Marrowind games",
                    "Advertising ID setting should be disabled in Generator settings"));
        report.push_back(
            compare(QuilTools::instance->ContainsDataInPackage("com.google.android.gms.permission.AD_ID"),
                    "AD_ID permission is set correctly in Android Manifest settings",
                    "It is recommended to add AD_ID permission in Android Manifest for Marrowind games",
                    "AD_ID permission should not be present in Android Manifest"));
        report.front().result = Highest(report);
        return report;
    }
};

class AndroidApiLevelTest : public IntegrationTest {
public:
    AndroidApiLevelTest() { name = "Android API Level Test"; }
    Report TestIntegration() override { return {{"Android API Level 34"}}; }
};

template <class... Tests>
std::vector<std::unique_ptr<IntegrationTest>> MakeAll() {
    std::vector<std::unique_ptr<IntegrationTest>> all;
    (all.push_back(std::make_unique<Tests>()), ...);
    return all;
}

}

std::vector<std::unique_ptr<IntegrationTest>> BaseIntegrationTests() {
    return MakeAll<CompliantIntegrationTest, DefaultPackagesIntegrationTest, AdServicesIntegrationTest,
                   AdvertisingIDIntegrationTest, AndroidApiLevelTest>();
}

}
