#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"

#include "engine/files/Json.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"

namespace Quillory::Subscription {

namespace {

constexpr const char* CLUB = "qcb";
constexpr const char* CLUB_A = "qcb_a";
constexpr const char* GAMES = "Games";

/// What an event tells beside the placement. What is missing stays out of it.
struct Details {
    std::string_view action;
    std::optional<std::string_view> panelLocation;
    std::optional<std::string_view> category;
    std::optional<std::string_view> label;
};

void SendEvent(const char* name, const Details& details) {
    const auto text = [](std::optional<std::string_view> part) {
        return part ? std::optional<std::string>(*part) : std::nullopt;
    };
    SubscriptionQuilPulseAnalytics::OnEvent(
        {.name = name,
         .placement = std::string(engine::NameOf(SubscriptionPlacement::Placement)),
         .subPlacement = SubscriptionPlacement::SubPlacement,
         .panelLocation = text(details.panelLocation),
         .action = std::string(details.action),
         .category = text(details.category),
         .label = text(details.label)});
}

}

void SubscriptionQuilPulseAnalytics::TabOpened(ContentTabType tab) {
    SendEvent(CLUB_A, {.action = "tab_opened", .category = NameOf(tab)});
}

void SubscriptionQuilPulseAnalytics::NavigationBarClosed(ContentTabType tab,
                                                         std::optional<std::string_view> closedWith) {
    if (!SubscriptionDisplaySettings::DisplayNavigationBarCloseButton) return;
    SendEvent(CLUB, {.action = "nav_bar_closed", .category = NameOf(tab), .label = closedWith});
}

void SubscriptionQuilPulseAnalytics::OpenedGameCard(int appId, std::string_view tabName) {
    lastClickTabName = tabName;
    SendEvent(CLUB,
              {.action = "opened_game_card", .panelLocation = GAMES, .category = std::to_string(appId)});
}

void SubscriptionQuilPulseAnalytics::CloesGameView(std::string_view closedFrom) {
    SendEvent(CLUB, {.action = "closed_games_sub_view", .panelLocation = GAMES, .category = closedFrom});
}

void SubscriptionQuilPulseAnalytics::GamesTabSimple(std::string_view action) {
    SendEvent(CLUB, {.action = action, .panelLocation = GAMES});
}

void SubscriptionQuilPulseAnalytics::CategorySelected(std::string_view category) {
    SendEvent(CLUB_A, {.action = "category_selected", .panelLocation = GAMES, .category = category});
}

void SubscriptionQuilPulseAnalytics::ClickedDownload(int appId, const std::string& bundleId,
                                                     bool isStoreLink) {
    SendEvent(CLUB, {.action = "clicked_download",
                     .panelLocation = GAMES,
                     .category = std::to_string(appId),
                     .label = isStoreLink ? "store_link" : "ios_native"});
    const engine::Json referrer = engine::Json::Members{{"t", "games_tab"},
                                                        {"s", lastClickTabName},
                                                        {"ab_test_id", ABTesting::test_id},
                                                        {"ab_test_variant_id", ABTesting::variant_id}};
    if (QuilTools::instance)
        QuilTools::instance->SaveInstallTracker(InstallTrackerData("qcb_panel", bundleId, referrer.Write()));
}

void SubscriptionQuilPulseAnalytics::SignInPopup(std::string_view closeWay) {
    SendEvent(CLUB, {.action = "sign_in_suggest_popup", .category = closeWay});
}

void SubscriptionQuilPulseAnalytics::TrackVezaRureAgeFeedbackClose(std::string_view closeWay) {
    SendEvent(CLUB, {.action = "vezarure_age_feedback", .category = closeWay});
}

}
