#pragma once
#include <string>
#include <vector>

#include "quillory/Quillory.h"

namespace engine {
class Image;
class InputField;
class Label;
class Toggle;
}

namespace Quillory {
struct AdData;
}

namespace Quillory::Ads {

/// The console's tab "QuilAds": what the ad library filters, caps and keeps in store, and ways to change it.
/// What is shown from here goes past the mediation.
class ContentQuilAds : public engine::Component {
public:
    static constexpr std::string_view TITLE = "QuilAds";
    /// Once the console is there. It is looked for a few times, a second apart.
    static Task<> AddDebugConsoleTab(int attempts = 5);

    // --- buttons
    void OnClickCachedInterstitialButton();
    void OnClickCachedInterstitialVideoButton();
    void OnClickCachedRewardedVideoButton();
    void OnClickCachedPlayableButton();
    void OnAddFilter();
    void OnRemoveFilter();
    void OnSetTargetCampaign();
    void OnClearTargetCampaign();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    // These wait for the library's start, also while another tab is shown.
    Task<> ShowFilters();
    Task<> ShowTargetCampaign();

    void InitCappingToggleState();
    void OnAdServicesInitializedStateChanged(bool initialized);
    void UpdateCachedButtonsState();
    /// False, and told, for an empty or blank one.
    bool ValidateInput(const std::string& input, const std::string& success, const std::string& failure);
    void Tell(const engine::Color& color, const std::string& message);

    Ref<engine::Toggle> campaign_capping_toggle;
    Ref<engine::Toggle> creative_capping_toggle;
    Ref<engine::Toggle> game_capping_toggle;
    Ref<engine::InputField> input_ad_filter;
    Ref<engine::InputField> input_target_campaign;
    Ref<engine::Label> ad_filters_list_text;
    Ref<engine::Label> target_campaign_text;
    Ref<engine::Label> action_message;
    Ref<engine::Image> cached_interstitial_button_image;
    Ref<engine::Image> cached_interstitial_video_button_image;
    Ref<engine::Image> cached_rewarded_video_button_image;
    Ref<engine::Image> cached_playable_button_image;

    bool ad_services_initialized = false;
    std::vector<Ref<AdData>> ads;
};

}
