// The ad networks' own tests for the developers' console.
#include <algorithm>

#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/devtools/integration_tests/IntegrationTest.h"

namespace Quillory {

namespace {

using Key = std::string AppConfigAdNetworkSettings::*;
using Keys = std::vector<Key>;

/// A network has to be configured with one of its keys and, once ads run, to have an ad.
class AdNetworkTest : public IntegrationTest {
protected:
    AdNetworkTest(int service_id, std::string test_name, Keys needed, Keys shown)
        : service_id(service_id), needed(std::move(needed)), shown(std::move(shown)) {
        name = std::move(test_name);
    }

    Result CheckIfConfigsWereLoaded() override {
        if (needed.empty()) return Result::Succeeded;
        for (const AppConfigAdNetwork& network : AppConfig::ad_networks) {
            const auto isSet = [&](Key key) { return !(network.settings.*key).empty(); };
            if (network.ad_network_id != service_id || std::ranges::none_of(needed, isSet)) continue;
            for (const Key key : shown)
                if (isSet(key)) network_ids.push_back(network.settings.*key);
            return Result::Succeeded;
        }
        return Result::Failed;
    }

    Result CheckIfPackagesInitialised() override {
        if (AdServices::state == AdServices::STATE_DISABLED) return Result::Warning;
        const bool hasAd = std::ranges::any_of(AdServices::unique_ads, [&](const auto& ad) {
            return ad->ad_service->service_id == service_id &&
                   ad->ad_service->state == AdService::STATE_ENABLED;
        });
        return hasAd ? Result::Succeeded : Result::Failed;
    }

private:
    int service_id;
    Keys needed;
    Keys shown;
};

using Settings = AppConfigAdNetworkSettings;
const Keys oneKey{&Settings::key1, &Settings::key1_no_comp};

struct QuilAdsTest : AdNetworkTest {
    QuilAdsTest() : AdNetworkTest(AdService::SERVICE_QUILADS, "Quil Ads", {}, {}) {}
};
struct KidozTest : AdNetworkTest {
    KidozTest() : AdNetworkTest(AdService::SERVICE_KIDOZ, "Kidoz", oneKey, oneKey) {}
};
struct SuperAwesomeTest : AdNetworkTest {
    SuperAwesomeTest() : AdNetworkTest(AdService::SERVICE_SUPER_AWESOME, "Super Awesome", oneKey, oneKey) {}
};

/// Also tells which of the networks behind it were built in.
class IronSourceTest : public AdNetworkTest {
public:
    IronSourceTest()
        : AdNetworkTest(AdService::SERVICE_IRONSOURCE, "Iron Source", {&Settings::key1},
                        {&Settings::key1, &Settings::key2, &Settings::key3, &Settings::key1_no_comp,
                         &Settings::key2_no_comp, &Settings::key3_no_comp}) {
        scripting_define_symbols = {"GEN_IRONSOURCE_MEDIATION_ADMOB", "GEN_IRONSOURCE_MEDIATION_STAGIO_ADS",
                                    "GEN_IRONSOURCE_MEDIATION_VUNGLE"};
    }

protected:
    Result CheckIfScriptingSymbolsWereAdded() override {
        if (needed_scripting_symbols.empty() && integration_data) CollectNeededSymbols();
        return std::ranges::all_of(needed_scripting_symbols,
                                   [&](const std::string& symbol) {
                                       return std::ranges::find(scripting_define_symbols, symbol) !=
                                              scripting_define_symbols.end();
                                   })
                   ? Result::Succeeded
                   : Result::Failed;
    }

private:
    /// "ironsource_mediation_admob" needs GEN_IRONSOURCE_MEDIATION_ADMOB.
    void CollectNeededSymbols() {
        constexpr const char* networks[] = {"admob",        "stagio_ads", "vungle", "inmobi",    "facebook",
                                            "superawesome", "applovin",   "loopme", "chartboost"};
        for (const std::string network : networks) {
            const std::string argument = "ironsource_mediation_" + network;
            if (!integration_data->IsAnyEnabled(argument)) continue;
            std::string symbol = "GEN_" + argument;
            std::ranges::transform(symbol, symbol.begin(),
                                   [](unsigned char letter) { return std::toupper(letter); });
            needed_scripting_symbols.push_back(symbol);
        }
    }
};

const RegisteredClass<IntegrationTest, QuilAdsTest> quilAds{"Quillory.QuilAdsTest"};
const RegisteredClass<IntegrationTest, KidozTest> kidoz{"Quillory.KidozTest"};
const RegisteredClass<IntegrationTest, SuperAwesomeTest> superAwesome{"Quillory.SuperAwesomeTest"};
const RegisteredClass<IntegrationTest, IronSourceTest> ironSource{"Quillory.IronSourceTest"};

}

}
