#pragma once
#include <string_view>

namespace Tessary::Shared {

/// How many refreshes the player owns. One fills the tray of a level again.
class RefreshCount {
public:
    static constexpr std::string_view SavedDataKey = "RefreshCount";

    /// The default is for players who never had one.
    static int Get(int defaultCount = 0);
    static void Set(int count);
    static void Add(int count) { Set(Get() + count); }
};

}
