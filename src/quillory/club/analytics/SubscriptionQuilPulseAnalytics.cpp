#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"

namespace Quillory::Subscription {

namespace {

SubscriptionQuilPulseAnalytics::PanelEvent Present(std::string name) {
    return {.name = std::move(name),
            .placement = std::string(engine::NameOf(SubscriptionPlacement::Placement)),
            .subPlacement = SubscriptionPlacement::SubPlacement};
}

}

void SubscriptionQuilPulseAnalytics::TabOpened(ContentTabType tab) {
    PanelEvent event = Present("qcb_a");
    event.action = "tab_opened";
    event.category = NameOf(tab);
    OnEvent(event);
}

void SubscriptionQuilPulseAnalytics::NavigationBarClosed(ContentTabType tab,
                                                         std::optional<std::string_view> closedWith) {
    if (!SubscriptionDisplaySettings::DisplayNavigationBarCloseButton) return;
    PanelEvent event = Present("qcb");
    event.action = "nav_bar_closed";
    event.category = NameOf(tab);
    if (closedWith) event.label = std::string(*closedWith);
    OnEvent(event);
}

}
