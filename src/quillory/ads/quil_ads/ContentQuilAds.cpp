#include "quillory/ads/quil_ads/ContentQuilAds.h"

#include "engine/objects/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Toggle.h"
#include "quillory/ads/quil_ads/QuilAds.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/devtools/DebugConsole.h"

namespace Quillory::Ads {

namespace {

using Self = ContentQuilAds;
const engine::Registered<Self> registered{
    engine::Registered<Self>("ContentQuilAds")
        .Calls("OnClickCachedInterstitialButton", &Self::OnClickCachedInterstitialButton)
        .Calls("OnClickCachedInterstitialVideoButton", &Self::OnClickCachedInterstitialVideoButton)
        .Calls("OnClickCachedRewardedVideoButton", &Self::OnClickCachedRewardedVideoButton)
        .Calls("OnClickCachedPlayableButton", &Self::OnClickCachedPlayableButton)
        .Calls("OnAddFilter", &Self::OnAddFilter)
        .Calls("OnRemoveFilter", &Self::OnRemoveFilter)
        .Calls("OnSetTargetCampaign", &Self::OnSetTargetCampaign)
        .Calls("OnClearTargetCampaign", &Self::OnClearTargetCampaign)};

const engine::Color successful_message_color(0, 1, 0, 1);
const engine::Color error_message_color(1, 0, 0, 1);
const engine::Color cached_color(0, 1, 0, 1);
const engine::Color not_cached_color(1, 1, 1, 1);

void UpdateText(engine::Label& label, const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    label.SetText(text);
}

}

Task<> ContentQuilAds::AddDebugConsoleTab(int attempts) {
    for (; !DebugConsole::instance; --attempts) {
        if (attempts <= 1) co_return;
        co_await Delay(1);
    }
    DebugConsole::RemoveTab(TITLE);
    DebugConsole::AddTab(TITLE, engine::Templates::Load("quillory/house-ads/console-tab"));
}

void ContentQuilAds::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("campaign_capping_toggle", campaign_capping_toggle);
    field("creative_capping_toggle", creative_capping_toggle);
    field("game_capping_toggle", game_capping_toggle);
    field("input_ad_filter", input_ad_filter);
    field("input_target_campaign", input_target_campaign);
    field("ad_filters_list_text", ad_filters_list_text);
    field("target_campaign_text", target_campaign_text);
    field("action_message", action_message);
    field("cached_interstitial_button_image", cached_interstitial_button_image);
    field("cached_interstitial_video_button_image", cached_interstitial_video_button_image);
    field("cached_rewarded_video_button_image", cached_rewarded_video_button_image);
    field("cached_playable_button_image", cached_playable_button_image);
}

void ContentQuilAds::OnWake() {
    Listen(campaign_capping_toggle->OnChanged,
           [](bool on) { QuilAds::Bridge().SetCampaignCappingState(on); });
    Listen(creative_capping_toggle->OnChanged,
           [](bool on) { QuilAds::Bridge().SetCreativeCappingState(on); });
    Listen(game_capping_toggle->OnChanged, [](bool on) { QuilAds::Bridge().SetGameCappingState(on); });
    ShowTargetCampaign();
    ShowFilters();
    InitCappingToggleState();
}

void ContentQuilAds::InitCappingToggleState() {
    if (!AppConfig::settings) return;
    campaign_capping_toggle->SetOn(AppConfig::settings->quil_ads_capping_campaign_capping_enabled);
    creative_capping_toggle->SetOn(AppConfig::settings->quil_ads_capping_creative_capping_enabled);
    game_capping_toggle->SetOn(AppConfig::settings->quil_ads_capping_game_capping_enabled);
}

// --- the store -----------------------------------------------------------------------------------

void ContentQuilAds::OnUpdate() {
    const bool initialized = AdServices::ad_services_initialized;
    if (std::exchange(ad_services_initialized, initialized) != initialized)
        OnAdServicesInitializedStateChanged(initialized);
    if (initialized) UpdateCachedButtonsState();
}

void ContentQuilAds::OnAdServicesInitializedStateChanged(bool initialized) {
    if (!initialized) return;
    ads.clear();
    for (const auto& ad : AdServices::unique_ads)
        if (ad->ad_service->service_id == AdService::SERVICE_QUILADS) ads.emplace_back(*ad);
}

void ContentQuilAds::UpdateCachedButtonsState() {
    for (const Ref<AdData>& ad : ads) {
        if (!ad) continue;
        const engine::Color& color = ad->is_ad_cached ? cached_color : not_cached_color;
        if (ad->type == AdData::TYPE_INTERSTITIAL) {
            cached_interstitial_button_image->SetColor(color);
        } else if (ad->type == AdData::TYPE_PLAYABLE) {
            cached_playable_button_image->SetColor(color);
        } else if (ad->type == AdData::TYPE_VIDEO || ad->type == AdData::TYPE_INTERSTITIAL_VIDEO) {
            cached_interstitial_video_button_image->SetColor(color);
            cached_rewarded_video_button_image->SetColor(color);
        }
    }
}

void ContentQuilAds::OnClickCachedInterstitialButton() {
    QuilAds::instance->ShowCachedInterstitial();
}
void ContentQuilAds::OnClickCachedInterstitialVideoButton() {
    QuilAds::instance->ShowCachedInterstitialVideo();
}
void ContentQuilAds::OnClickCachedRewardedVideoButton() {
    QuilAds::instance->ShowCachedRewardedVideo();
}
void ContentQuilAds::OnClickCachedPlayableButton() {
    QuilAds::instance->ShowCachedPlayable();
}

// --- filters and the target campaign -------------------------------------------------------------

Task<> ContentQuilAds::ShowFilters() {
    const Ref<engine::Label> label = ad_filters_list_text;
    const std::vector<std::string> filters = co_await QuilAds::GetFilters();
    if (label) UpdateText(*label, filters);
}

Task<> ContentQuilAds::ShowTargetCampaign() {
    const Ref<engine::Label> label = target_campaign_text;
    const std::string campaign = co_await QuilAds::GetTargetAdCampaign();
    if (label) UpdateText(*label, {campaign});
}

void ContentQuilAds::OnAddFilter() {
    const std::string filter = input_ad_filter->GetText();
    if (ValidateInput(filter, "Successfully added filter.", "Ad Filter cannot be empty."))
        QuilAds::AddFilter(filter);
    ShowFilters();
}

void ContentQuilAds::OnRemoveFilter() {
    const std::string filter = input_ad_filter->GetText();
    if (ValidateInput(filter, "Successfully removed filter.", "Ad Filter cannot be empty."))
        QuilAds::RemoveFilter(filter);
    ShowFilters();
}

void ContentQuilAds::OnSetTargetCampaign() {
    const std::string campaign = input_target_campaign->GetText();
    if (ValidateInput(campaign, "Successfully set the target campaign.", "Ad Campaign cannot be empty."))
        QuilAds::SetTargetAdCampaign(campaign);
    ShowTargetCampaign();
}

void ContentQuilAds::OnClearTargetCampaign() {
    QuilAds::SetTargetAdCampaign("");
    Tell(successful_message_color, "Cleared target ad campaign.");
    ShowTargetCampaign();
}

bool ContentQuilAds::ValidateInput(const std::string& input, const std::string& success,
                                   const std::string& failure) {
    const bool isUsable = input.find_first_not_of(" \t\r\n\v\f") != input.npos;
    Tell(isUsable ? successful_message_color : error_message_color, isUsable ? success : failure);
    return isUsable;
}

void ContentQuilAds::Tell(const engine::Color& color, const std::string& message) {
    action_message->SetColor(color);
    action_message->SetText(message);
}

}
