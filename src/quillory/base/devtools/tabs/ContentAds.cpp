#include "quillory/base/devtools/tabs/ContentAds.h"

#include "engine/text/Numbers.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"

using engine::Color;

namespace Quillory {

namespace {

const engine::Registered<AdServiceData> registeredRow{"AdServiceData"};
const engine::Registered<ContentAds> registered{
    engine::Registered<ContentAds>("ContentAds").Calls("EnableAds", &ContentAds::EnableAds)};

struct Look {
    const char* text;
    Color color;
};
constexpr Look LooksOfStates[] = {
    {"Empty", {1, 1, 1, 1}},
    {"Loading", {1, 235 / 255.0f, 4 / 255.0f, 1}},
    {"Loaded", {0, 1, 0, 1}},
};
constexpr Look Running{"Disable", {1, 1, 1, 1}};
constexpr Look Stopped{"Enable", {1, 0, 0, 1}};

void Show(const Look& look, engine::Label& label, engine::Graphic& image) {
    label.SetText(look.text);
    image.SetColor(look.color);
}

std::string FromBool(bool value) {
    return value ? "True" : "False";
}

}

// --- one ad

void AdServiceData::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("title_text", title_text);
    field("ad_state_button", ad_state_button);
    field("ad_state_button_text", ad_state_button_text);
    field("ad_state_button_image", ad_state_button_image);
    field("disable_button", disable_button);
    field("disable_button_text", disable_button_text);
    field("disable_button_image", disable_button_image);
}

void AdServiceData::OnWake() {
    Listen(ad_state_button->OnClick, &AdServiceData::ShowAd);
    Listen(disable_button->OnClick, &AdServiceData::TogleAdService);
}

void AdServiceData::Init(Ref<AdData> ad) {
    ad_data = ad;
}

void AdServiceData::OnUpdate() {
    if (!ad_data || !ad_data->ad_service) return;
    title_text->SetText(Describe(*ad_data));
    Show(LooksOfStates[ad_data->state], *ad_state_button_text, *ad_state_button_image);
    Show(ad_data->ad_service->state == AdService::STATE_DISABLED ? Stopped : Running, *disable_button_text,
         *disable_button_image);
}

std::string AdServiceData::Describe(const AdData& ad) {
    const bool isUnlimited = ad.max_attempts < 0;
    const int left = ad.max_attempts - std::max(ad.attempt, 0);
    std::string next = "0.00s";
    if (ad.state == AdData::STATE_EMPTY)
        next = isUnlimited || left > 0
                   ? engine::NumberText(ad.preload_timeout, engine::Decimals::UpTo(2)) + "s"
                   : "next session";
    return ad.ad_service->title + ", type: " + ad.type +
           ", max load attempts: " + (isUnlimited ? "unlimited" : std::to_string(ad.max_attempts)) +
           ", loads left: " + (isUnlimited ? "unlimited" : std::to_string(left)) + ", next load: " + next +
           ".";
}

void AdServiceData::ShowAd() {
    if (ad_data && ad_data->state == AdData::STATE_LOADED) AdServices::ShowAd(*ad_data);
}

void AdServiceData::TogleAdService() {
    if (!ad_data || !ad_data->ad_service) return;
    AdService::State& state = ad_data->ad_service->state;
    state = state == AdService::STATE_DISABLED ? AdService::STATE_ENABLED : AdService::STATE_DISABLED;
}

// --- the tab

void ContentAds::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("row_template", row_template);
    field("scroll_panel", scroll_panel);
    field("lastAdInfoText", lastAdInfoText);
    field("consentAgeInfo", consentAgeInfo);
    field("loadingAppConfigText", loadingAppConfigText);
}

void ContentAds::UpdateLastAdInfo(const std::string& text) {
    lastAdInfoText->SetText(text);
}

void ContentAds::EnableAds() {
    AdServices::state = AdServices::STATE_LOADING_CONFIG;
}

/// Nothing once there are ads to show.
std::string ContentAds::StateText() {
    switch (AppConfig::state) {
        case AppConfig::STATE_LOADING:
            return "Loading AppConfig...";
        case AppConfig::STATE_FAILED:
            return "Failed to load AppConfig.";
        case AppConfig::STATE_DISABLED:
            return "AppConfig is disabled.";
        case AppConfig::STATE_LOADED:
            break;
    }
    switch (AdServices::state) {
        case AdServices::STATE_ENABLED:
            return "";
        case AdServices::STATE_DISABLED:
            return "Ad services are disabled.";
        default:
            return "Loading ad services";
    }
}

void ContentAds::OnUpdate() {
    consentAgeInfo->SetText(
        "Age over kids protection limit: " + FromBool(PrivacySettings::age_over_kids_protection_limit) +
        "\nConsent to collect data: " + FromBool(PrivacySettings::consent_to_collect_data));
    const std::string state = shown.empty() ? StateText() : "";
    loadingAppConfigText->Object().SetActive(!state.empty());
    loadingAppConfigText->SetText(state);
    if (state.empty()) GenerateAdServicesData();
}

/// The ad services may replace all their ads.
void ContentAds::GenerateAdServicesData() {
    std::vector<Ref<AdData>> ads;
    for (const auto& ad : AdServices::unique_ads)
        if (ad->ad_network_id != AdNetworkIds::SERVICE_NO_FILL) ads.emplace_back(ad.get());
    if (ads == shown) return;
    shown = ads;
    const std::vector<engine::SceneObject*> rows(scroll_panel->Children().begin(),
                                                 scroll_panel->Children().end());
    for (engine::SceneObject* row : rows)
        if (row->Find<AdServiceData>()) row->Destroy();
    for (const auto& ad : ads) engine::Instantiate(*row_template, scroll_panel.Get()).Init(ad);
}

}
