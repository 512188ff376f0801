#pragma once
#include <string_view>

namespace Quillory {

/// Decides for the phone's own analytics where the player lives.
class GoogleAnalytics {
public:
    /// False until a configuration says where events are allowed.
    static bool CanSendEvent();
};

}
