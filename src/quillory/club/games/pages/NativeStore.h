#pragma once

namespace Quillory::Subscription {

/// Stores that some platforms can show inside a game. This one can't.
class iOSNativeStoreController {
public:
    static bool TryOpenStoreBanner(int appId) { return false; }
    static bool TryHideBanner() { return false; }
};

}
