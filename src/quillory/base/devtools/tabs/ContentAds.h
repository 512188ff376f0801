#pragma once
#include <vector>

#include "quillory/Quillory.h"

namespace engine {
class Button;
class Graphic;
class Label;
}

namespace Quillory {

struct AdData;

/// One ad that a network can load, live: what became of it, a button that shows it, and one that switches its
/// network off and on.
class AdServiceData : public engine::Component {
public:
    void Init(Ref<AdData> ad);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    void ShowAd();
    void TogleAdService();
    static std::string Describe(const AdData& ad);

    Ref<engine::Label> title_text;
    Ref<engine::Button> ad_state_button;
    Ref<engine::Label> ad_state_button_text;
    Ref<engine::Graphic> ad_state_button_image;
    Ref<engine::Button> disable_button;
    Ref<engine::Label> disable_button_text;
    Ref<engine::Graphic> disable_button_image;
    Ref<AdData> ad_data;
};

/// The tab "Ads".
class ContentAds : public engine::Component {
public:
    void UpdateLastAdInfo(const std::string& text);
    /// The ad services read their configuration again.
    void EnableAds();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    static std::string StateText();
    void GenerateAdServicesData();

    Ref<AdServiceData> row_template;
    Ref<engine::SceneObject> scroll_panel;
    Ref<engine::Label> lastAdInfoText;
    Ref<engine::Label> consentAgeInfo;
    /// Why there is no ad yet.
    Ref<engine::Label> loadingAppConfigText;
    std::vector<Ref<AdData>> shown;
};

}
