#pragma once
#include <string_view>

namespace Tessary::Shared {

/// How many refreshes the player owns. One fills the tray of a level again.
class RefreshCount {
public:
    static constexpr std::string_view SavedDataKey = "RefreshCount";

    static int Get();
    static void Add(int count);
};

}
