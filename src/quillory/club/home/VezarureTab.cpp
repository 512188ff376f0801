#include "quillory/club/home/VezarureTab.h"

#include "engine/text/Placeholders.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/catalogue/Banners.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/content/ImageContent.h"
#include "quillory/club/content/ImageOrVideoContent.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<VezarureTab> registeredTab{"VezarureTab"};
const engine::Registered<VezarureTabBenefit> registeredBenefit{"VezarureTabBenefit"};
const engine::Registered<VezarureTabBenefits> registeredBenefits{"VezarureTabBenefits"};

/// Whoever opens this page is treated as a member.
constexpr bool IS_SUBSCRIBED = true;

void Show(ImageOrVideoContent& content, const VezaRureTabVisualAsset& banner) {
    content.Setup(banner.IsImage(IS_SUBSCRIBED), Banners::Path(banner, IS_SUBSCRIBED),
                  banner.GetClickURL(IS_SUBSCRIBED));
}

/// The club's texts write line breaks as "\n", with two characters.
std::string WithLineBreaks(std::string text) {
    return engine::ReplaceAll(std::move(text), "\\n", "\n");
}

}

void VezarureTab::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rootScrollRect", rootScrollRect);
    field("subscribeGroup", subscribeGroup);
    field("topContent", topContent);
    field("middleContent", middleContent);
    field("benefitsImage", benefitsImage);
    field("benefitsImageAppearAspectFloor", benefitsImageAppearAspectFloor);
}

void VezarureTab::OnEnable() {
    if (subscribeGroup) subscribeGroup->SetActive(false);
    const auto assets = SubscriptionAssets::VezaRureTab ? SubscriptionAssets::VezaRureTab
                                                        : std::make_shared<const VezaRureTabAssets>();
    Show(*topContent, assets->TopBanner());
    Show(*middleContent, assets->MidBanner());
    const VezaRureTabVisualAsset& benefits = assets->BenefitsBanner();
    benefitsImage->Setup(Banners::Path(benefits, IS_SUBSCRIBED), benefits.GetClickURL(IS_SUBSCRIBED), false);
}

void VezarureTab::OnUpdate() {
    if (ScreenShape::PortraitMode())
        benefitsImage->Object().SetActive(ScreenShape::ScreenAspectRatio() <= benefitsImageAppearAspectFloor);
}

void VezarureTab::OnDisable() {
    topContent->Dispose();
    middleContent->Dispose();
    benefitsImage->Dispose();
    rootScrollRect->Halt();
    rootScrollRect->content->SetAnchoredPosition({0, 0});
}

void VezarureTabBenefit::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("text", text);
}

void VezarureTabBenefit::SetText(const std::string& benefit) {
    text->SetText(benefit);
}

void VezarureTabBenefits::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("points", points);
}

void VezarureTabBenefits::OnStart() {
    constexpr std::size_t TEXT_COUNT = 6;
    const std::string key =
        ScreenShape::PortraitMode() ? "vezarure_tab_benefit_portrait" : "vezarure_tab_benefit";
    for (std::size_t i = 0; i < points.size(); ++i) {
        const std::size_t number = i < TEXT_COUNT ? i + 1 : 1;
        points[i]->SetText(
            WithLineBreaks(SubscriptionLocalizationManager::GetUIValue(key + std::to_string(number))));
    }
}

}
