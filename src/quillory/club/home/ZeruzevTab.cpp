#include "quillory/club/home/ZeruzevTab.h"

#include "engine/settings/Platform.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/layout/SimpleLayout.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ZeruzevTab> registered{"ZeruzevTab"};

/// Seconds between two questions for the site.
constexpr float RETRY_INTERVAL = 5;
}

void ZeruzevTab::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
    field("topGroupRoot", topGroupRoot);
    field("infoGroupRoot", infoGroupRoot);
    field("rootVerticalLayout", rootVerticalLayout);
    field("bottomComingSoonImage", bottomComingSoonImage);
    field("infoGroupMinHeight", infoGroupMinHeight);
    field("bottomImageAppearAspectFloor", bottomImageAppearAspectFloor);
    field("uiWebView", uiWebView);
    field("comingSoonView", comingSoonView);
}

void ZeruzevTab::OnEnable() {
    Listen(SubscriptionDataConfig::onLoad, &ZeruzevTab::ShowWhatThereIs);
    ShowWhatThereIs();
    Run(AskForSite());
}

/// The net may come back while somebody looks.
Routine ZeruzevTab::AskForSite() {
    while (true) {
        if (engine::Platform::IsOnline()) SubscriptionDataConfig::TryLoadingConfig();
        co_await Seconds(RETRY_INTERVAL);
    }
}

void ZeruzevTab::ShowWhatThereIs() {
    const auto& settings = SubscriptionDataConfig::settings;
    const bool hasSite = settings && settings->zeruzev_enabled;
    uiWebView->SetActive(hasSite);
    comingSoonView->SetActive(!hasSite);
}

void ZeruzevTab::OnUpdate() {
    const auto gaps = static_cast<float>(rootVerticalLayout->Object().Children().size()) - 1;
    const float left = HeightOf(*holder) - HeightOf(*topGroupRoot) - rootVerticalLayout->Spacing() * gaps;
    ResizeTo(*infoGroupRoot, {WidthOf(*infoGroupRoot), std::max(infoGroupMinHeight, left)});
    bottomComingSoonImage->SetActive(ScreenShape::ScreenAspectRatio() <= bottomImageAppearAspectFloor);
}

}
