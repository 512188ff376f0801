#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace Quillory {

/// How many ads a player has watched in all runs, and up to which minute of play that was reported.
struct AdsPerMinuteTrackerData {
    bool enabled = false;
    int lastMinuteTracked = 0;
    int totalInterstitials = 0;
    int totalRewarded = 0;
    int totalPlayable = 0;

    /// Nothing for a text that `ToSavedDataString` did not write.
    static std::optional<AdsPerMinuteTrackerData> FromSavedDataString(std::string_view text);
    std::string ToSavedDataString() const;

    // With those of this run.
    int CurrentIntersitials() const;
    int CurrentRewarded() const;
    int CurrentPlayables() const;
};

/// Reports once how many ads a new player has watched by certain minutes of play.
class AdsPerMinuteTracker {
public:
    static constexpr std::string_view ADS_OVER_TIME_SAVEDATA_KEY = "AdsPerMinute";
    static constexpr std::array minutesToTrack{30, 60, 120, 300};

    /// Has to wait for the saved data, and works once. Players who began before there was this tracker stay
    /// without it.
    static void Init();
    /// Once a frame.
    static void Update();
    /// Also when the app pauses.
    static void OnApplicationQuit() { SaveData(); }
    static void SaveData();
    static bool IsEnabled() { return data && data->enabled; }

private:
    static void TrySendAdsWatchedEventUnique(int minutes);

    static inline bool initialized = false;
    static inline std::optional<AdsPerMinuteTrackerData> data;
};

}
