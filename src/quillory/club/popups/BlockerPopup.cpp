#include "quillory/club/popups/BlockerPopup.h"

namespace Quillory::Subscription::Popups {

namespace {
const engine::Registered<BlockerPopup> registered{"BlockerPopup"};
}

Ref<BlockerPopup> BlockerPopup::Current;

void BlockerPopup::Open() {
    if (Current) return Current->Object().SetActive(true);
    Current = BringPopup<BlockerPopup>("BlockerPopup");
}

void BlockerPopup::Disable() {
    if (Current) Current->Object().SetActive(false);
}

bool BlockerPopup::IsOpened() {
    return Current && Current->Object().IsActive();
}

}
