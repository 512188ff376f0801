/*
 * Builds the lists of running services, ads and locations from `AppConfig`. `Register` only queues
 * a service; `ReadAppConfig` starts the queued ones that the configuration enables, makes a
 * location for each enabled entry of a place, ties the ads to their services and drops those
 * without one. Places for films and interstitials then get a fallback that reports no fill.
 * `SetupTestAds` sets the real ads aside in `replaced_ads` and builds test ads in their stead;
 * `EndTestAds`, which `ReadAppConfig` calls first, brings them back.
 */
#include <algorithm>
#include <limits>

#include "engine/text/Letters.h"
#include "engine/text/Split.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/ads/NoFillWrapper.h"
#include "quillory/base/ads/TestAdsWrapper.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/logging/QuilLogger.h"

// How `AdServices` turns the configuration into running networks, their ads, and the places where those may
// show.

namespace Quillory {

namespace {

using Services = std::vector<std::shared_ptr<AdService>>;

std::shared_ptr<AdService> FindService(const Services& services, int service_id) {
    const auto found = std::ranges::find(services, service_id, &AdService::service_id);
    return found == services.end() ? nullptr : *found;
}

// Leaves `ad` empty, so the caller has to set it. Entries of one place give locations with the
// same keyword and `location_id`.
std::shared_ptr<AdLocation> LocationOf(const AppConfigLocation& place, const AppConfigAd& entry,
                                       int priority) {
    const auto location = std::make_shared<AdLocation>();
    location->keyword.keyword = place.keyword;
    location->location_id = place.location_id;
    location->campaign_id = entry.campaign_id;
    location->ad_id = entry.ad_id;
    location->fill_rate = entry.fill_rate;
    location->priority = priority;
    return location;
}

// Logs only the causes inside `outer`, which the caller has logged itself: for A around B around C
// it logs B, then C. Without a nested cause nothing is thrown and the recursion ends.
void LogInnerExceptions(const std::exception& outer) {
    try {
        std::rethrow_if_nested(outer);
    } catch (const std::exception& inner) {
        QuilLogger::LogError(std::string("Inner Exception: ") + inner.what());
        LogInnerExceptions(inner);
    }
}

/// In any letter case.
bool IsSame(std::string_view one, std::string_view other) {
    return engine::InSmallLetters(one) == engine::InSmallLetters(other);
}

/// As in "DE;at".
bool HasCountry(std::string_view countries, std::string_view country) {
    return std::ranges::any_of(engine::Split(countries, ';'),
                               [&](std::string_view listed) { return IsSame(listed, country); });
}

}

void AdServices::Register(std::shared_ptr<AdService> service) {
    service->LogSDKVersions();
    unintialized_ad_services.push_back(std::move(service));
}

void AdServices::ReadAppConfig() {
    // Has to come first: `AddConfiguredLocations` compares with `unique_ads`, which holds the test
    // ads until the real ones are put back.
    EndTestAds();
    // Only the first read copies the priorities; a later one leaves the list as it stands.
    if (!std::exchange(own.ad_services_initialized, true)) ad_priorities = AppConfig::settings->ad_priorities;
    QuilLogger::LogFormat(engine::LogLevel::Info,
                          "Initializing AdServices with age over {0}, age {1}, data {2}",
                          {PrivacySettings::age_over_kids_protection_limit ? "true" : "false",
                           std::to_string(PrivacySettings::user_age),
                           PrivacySettings::consent_to_collect_data ? "true" : "false"});
    const AppConfigSettings& settings = *AppConfig::settings;
    if (!settings.ads_enabled) {
        state = STATE_DISABLED;
        return;
    }
    for (const AppConfigAdNetwork& network : AppConfig::ad_networks) StartService(network);
    AddConfiguredLocations();
    AttachServices();

    own.forced_ads_timeout = settings.first_ad_delay;
    own.next_ad_delay = settings.next_ad_delay;
    own.forced_location_delay = settings.forced_video_ad_interval;
    own.forced_location_branch_end_timeout = settings.forced_video_ad_interval;

    // Checked before `AddNoFillAds`, which adds a service and ads of its own and would hide that
    // no real network is left.
    if (ad_services.empty() || unique_ads.empty()) {
        state = STATE_DISABLED;
    } else if (state != STATE_DISABLED) {  // a network may have had the ads switched off
        AddNoFillAds();
        QuilLogger::Log("AdServices.ReadAppConfig 3");
        state = STATE_ENABLED;
    }
}

/// One that runs already takes its new settings and goes on.
void AdServices::StartService(const AppConfigAdNetwork& network) {
    if (!network.settings.enabled) return;
    if (PrivacySettings::age_over_kids_protection_limit && !network.settings.allow_no_comp) return;
    const auto running = FindService(ad_services, network.ad_network_id);
    const auto registered = FindService(unintialized_ad_services, network.ad_network_id);
    const auto service = registered ? registered : running;
    if (!service) return;

    service->SetData(network);
    service->SetAdImpressionRate(GetAdImpressionRate(AppConfig::info->country, network.ad_network_id));
    if (running) return;
    // A service joins `ad_services` only after `Init` returns. One that throws stays in the queue,
    // so a later `ReadAppConfig` can try it again; until then `AttachServices` finds no service
    // for its ads.
    try {
        service->Init();
        own.ad_services.push_back(service);
    } catch (const std::exception& error) {
        QuilLogger::LogError("Failed to add ad service ID: " + service->title +
                             " with error: " + error.what());
        LogInnerExceptions(error);
    }
}

void AdServices::AddConfiguredLocations() {
    for (const AppConfigLocation& place : AppConfig::ads) {
        for (const AppConfigAd& entry : place.ad) {
            if (!entry.enabled) continue;
            const auto location = LocationOf(place, entry, entry.priority);
            own.ad_locations.push_back(location);

            // The same network, key and type mean one ad, however many places name it. If "start"
            // and "end" both name key "k" of network 4 as a video, there are two locations and one
            // `AdData`.
            const auto shared = std::ranges::find_if(unique_ads, [&](const auto& ad) {
                return ad->ad_network_id == entry.ad_network_id && ad->key == entry.key &&
                       ad->type == entry.type;
            });
            if (shared == unique_ads.end()) {
                location->ad = std::make_shared<AdData>(entry.ad_network_id, entry.key, entry.key_no_comp,
                                                        entry.type, location.get());
                own.unique_ads.push_back(location->ad);
            } else {
                location->ad = *shared;
                location->ad->UpdateAdLocation(location.get());
            }
        }
    }
}

/// Ads whose network does not run go, and with them their places.
void AdServices::AttachServices() {
    for (const auto& ad : unique_ads) {
        const auto service = FindService(ad_services, ad->ad_network_id);
        if (!service) continue;
        ad->SetAdService(*service);
        if (std::ranges::find(service->ads, ad) == service->ads.end()) service->ads.push_back(ad);
    }
    std::erase_if(own.unique_ads, [](const auto& ad) { return !ad->ad_service; });
    std::erase_if(own.ad_locations, [](const auto& location) { return !location->ad->ad_service; });
}

/// Places of films and interstitials end in a service that only reports that there was no ad.
void AdServices::AddNoFillAds() {
    const auto service = std::make_shared<NoFillWrapper>();
    service->title = "NoFill";
    service->Init();
    for (const AppConfigLocation& place : AppConfig::ads) {
        if (place.ad.empty()) continue;
        const AppConfigAd& first = place.ad.front();
        if (first.type != AdData::TYPE_VIDEO && first.type != AdData::TYPE_INTERSTITIAL &&
            first.type != AdData::TYPE_INTERSTITIAL_VIDEO)
            continue;
        // `OrderWaterfall` sorts small priority numbers first, so the largest one puts this
        // location at the end.
        const auto location = LocationOf(place, first, std::numeric_limits<int>::max());
        location->ad =
            std::make_shared<AdData>(AdService::SERVICE_NO_FILL, "", "", first.type, location.get());
        location->ad->SetLoaded();
        location->ad->SetAdService(*service);
        service->ads.push_back(location->ad);
        own.ad_locations.push_back(location);
        own.unique_ads.push_back(location->ad);
    }
    own.ad_services.push_back(service);
}

// A rate that names the country wins over "all" wherever it stands: with "all" listed before
// "DE;at", country "AT" still gets the second. `elsewhere` keeps the first "all" and is used only
// after the whole list has been searched; without either the result is empty.
std::optional<AppConfigAdImpressionRate> AdServices::GetAdImpressionRate(std::string_view country,
                                                                         int ad_service_id) {
    const AppConfigAdImpressionRate* elsewhere = nullptr;
    for (const auto& network : AppConfig::settings->ad_rates_by_ad_network) {
        if (network.ad_service_id != ad_service_id) continue;
        for (const AppConfigAdImpressionRate& rate : network.rates_by_country) {
            if (rate.country.empty()) continue;
            if (HasCountry(rate.country, country)) return rate;
            if (!elsewhere && IsSame(rate.country, "all")) elsewhere = &rate;
        }
    }
    return elsewhere ? std::optional(*elsewhere) : std::nullopt;
}

void AdServices::ShortenTimers() {
    own.next_ad_delay = own.forced_location_delay = 1;
    own.forced_ads_timeout = own.forced_location_branch_end_timeout = 5;
    SetupTestAds();
}

void AdServices::SetupTestAds() {
    // A second call would put the test ads themselves into `replaced_ads` and lose the real ones.
    if (test_ads) return;
    test_ads = FindService(ad_services, AdService::SERVICE_TEST_ADS);
    if (!test_ads) {
        test_ads = std::make_shared<TestAdsWrapper>();
        test_ads->title = "Test ads";
        test_ads->Init();
        own.ad_services.push_back(test_ads);
    }

    // With the list emptied, `AddConfiguredLocations` finds no real ad to share and makes fresh
    // ones. `AttachServices` is not called, so places of networks that do not run get test ads
    // too.
    replaced_ads = std::exchange(own.unique_ads, {});
    AddConfiguredLocations();
    KeepOneAdPerType();
    for (const auto& ad : unique_ads) ad->SetAdService(*test_ads);
    test_ads->ads = unique_ads;
}

void AdServices::EndTestAds() {
    if (!test_ads) return;
    // One that is still on the screen has to tell its end.
    static std::shared_ptr<AdService> last;
    // The close callback set in `TestAdsWrapper::Init` points to the wrapper without owning it.
    // This reference keeps the wrapper alive after it has left `ad_services`, until the next test
    // ads end.
    last = test_ads;
    std::erase_if(own.ad_locations,
                  [](const auto& place) { return place->ad->ad_service == test_ads.get(); });
    std::erase(own.ad_services, test_ads);
    own.unique_ads = std::exchange(replaced_ads, {});
    test_ads = nullptr;
}

/// The places of the others show the one that stays.
void AdServices::KeepOneAdPerType() {
    std::vector<std::shared_ptr<AdData>> kept;
    for (const auto& ad : unique_ads) {
        const auto same = std::ranges::find(kept, ad->type, &AdData::type);
        if (same == kept.end()) {
            kept.push_back(ad);
            continue;
        }
        // Of videos A and B and panel C, A and C are kept and the places of B move to A. Without
        // that move they would hold an ad that never gets the test service, and `EndTestAds` would
        // not find them to remove.
        for (const auto& location : ad_locations)
            if (location->ad == ad) location->ad = *same;
    }
    own.unique_ads = std::move(kept);
}

}
