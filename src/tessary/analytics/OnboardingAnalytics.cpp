#include "tessary/analytics/OnboardingAnalytics.h"

#include <stdexcept>

#include "tessary/analytics/AnalyticsWrapper.h"

namespace Tessary::Analytics {

namespace {
constexpr int LastLevelToTrack = 1;
}

void OnboardingAnalytics::Track(const std::string& step, std::string_view action) {
    AnalyticsWrapper::TrackGameplayTimeGroupEventOnce(EVENT_NAME_ONBOARDING, step, action);
}

void OnboardingAnalytics::TrackHatchedEgg(int count) {
    if (count <= EGG_HATCHES_TO_TRACK) Track("Hatched " + std::to_string(count) + " egg");
}

void OnboardingAnalytics::TrackClickedButton(std::string_view button, std::optional<int> level,
                                             std::optional<bool> autoClick) {
    std::string step = "Clicked '" + std::string(button) + "' button";
    if (level) step += " (Level " + std::to_string(*level) + ")";
    Track(step, !autoClick ? "" : *autoClick ? "Auto click" : "Manual click");
}

void OnboardingAnalytics::TrackClickedCollectButton(int level, bool autoClick) {
    if (level <= LastLevelToTrack) TrackClickedButton("Collect", level, autoClick);
}

void OnboardingAnalytics::TrackClickedToCollectPrize(int level, bool autoClick) {
    if (level <= LastLevelToTrack) TrackClickedButton("Prize", level, autoClick);
}

void OnboardingAnalytics::TrackClickedNextButton(int level, bool autoClick) {
    if (level <= LastLevelToTrack) TrackClickedButton("Next", level, autoClick);
}

void OnboardingAnalytics::TrackClickedHomeButton(int level, bool autoClick) {
    if (level <= LastLevelToTrack) TrackClickedButton("Home", {}, autoClick);
}

void OnboardingAnalytics::TrackClickedPlayButton() {
    TrackClickedButton("Play");
}

void OnboardingAnalytics::TrackDraggedFlip(int flip, int level) {
    Track("Dragged " + GetNumber(flip) + " flip (Level " + std::to_string(level) + ")");
}

void OnboardingAnalytics::TrackClickedButtonXTime(std::string_view button, int time) {
    Track("Clicked '" + std::string(button) + "' button " + GetNumber(time) + " time");
}

void OnboardingAnalytics::TrackClickedCollectionButton(int time) {
    TrackClickedButtonXTime("Collection", time);
}

void OnboardingAnalytics::TrackClickedSummonButton(int time) {
    TrackClickedButtonXTime("Summon", time);
}

void OnboardingAnalytics::TrackClickedCharacter(int time) {
    Track("Clicked " + GetNumber(time) + " character");
}

void OnboardingAnalytics::TrackAvatarSelection() {
    Track("Chose avatar");
}

std::string OnboardingAnalytics::GetNumber(int number) {
    if (number < 1) throw std::out_of_range("There is no " + std::to_string(number) + ". time");
    constexpr std::string_view Endings[] = {"st", "nd", "rd"};
    return std::to_string(number).append(number <= 3 ? Endings[number - 1] : "th");
}

}
