#pragma once
#include "quillory/club/popups/SubscriptionPopup.h"

namespace Quillory::Subscription::Popups {

/// Keeps all fingers off while something is being prepared. Nobody sees it.
class BlockerPopup : public SubscriptionPopup {
public:
    static void Open();
    static void Disable();
    static bool IsOpened();

    void Show() override {}
    void Close() override { Disable(); }

private:
    static Ref<BlockerPopup> Current;
};

}
