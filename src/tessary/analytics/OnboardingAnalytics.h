#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tessary::Analytics {

/// A new player's first steps. Each is reported once on a device.
class OnboardingAnalytics {
public:
    static constexpr std::string_view EVENT_NAME_ONBOARDING = "Onboarding flow";
    static constexpr int EGG_HATCHES_TO_TRACK = 3;

    /// How many have hatched so far.
    static void TrackHatchedEgg(int count);

    // Only the first level counts. `autoClick` when the button clicked itself.
    static void TrackClickedCollectButton(int level, bool autoClick);
    static void TrackClickedToCollectPrize(int level, bool autoClick);
    static void TrackClickedNextButton(int level, bool autoClick);
    static void TrackClickedHomeButton(int level, bool autoClick);

    static void TrackClickedPlayButton();
    static void TrackDraggedFlip(int flip, int level);
    static void TrackClickedCollectionButton(int time);
    static void TrackClickedSummonButton(int time);
    static void TrackClickedCharacter(int time);
    static void TrackAvatarSelection();

    /// "1st", "2nd", "3rd", "4th" and so on. There is none below 1.
    static std::string GetNumber(int number);

private:
    static void Track(const std::string& step, std::string_view action = {});
    static void TrackClickedButton(std::string_view button, std::optional<int> level = {},
                                   std::optional<bool> autoClick = {});
    static void TrackClickedButtonXTime(std::string_view button, int time);
};

}
