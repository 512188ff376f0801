#pragma once
#include "quillory/base/club/SubscriptionFacade.h"

namespace Tessary::Shared {

/// The members' club as the game sees it.
class SubscriptionWrapper {
public:
    /// On this platform.
    static bool IsSubscriptionEnabled() { return Quillory::SubscriptionFacade::IsSubscriptionEnabled(); }
};

}
