#pragma once
#include <string>
#include <string_view>

namespace Quillory::Subscription {

/// The rules that all screens of the club share.
class SubscriptionUtils {
public:
    /// The next popup's place among the canvases. It only grows, so the last one opened lies on top.
    static inline int CanvasSortOrder = 200;
    /// Views lie below every popup.
    static constexpr int CANVAS_VIEWS_ORDER = 195;

    // Saved by the child-age survey.
    static constexpr const char* CHILD_AGE_FEEDBACK_SESSION = "subscription_age_feedBack_popup_session";
    static constexpr const char* CHILD_AGE_FEEDBACK_POPUP_SHOWED_COUNT =
        "subscription_age_feedBack_popup_showed_count";

    /// As far as its form tells.
    static bool IsEmailValid(std::string_view email);
    /// `message` gets a line of the club's texts for each rule that is broken.
    static bool IsPasswordValid(std::string_view input, std::string& message);
};

/// Stores that some platforms can show inside a game. This one can't.
class iOSNativeStoreController {
public:
    static bool TryOpenStoreBanner(int appId) { return false; }
    static bool TryHideBanner() { return false; }
};

}
