#include "tessary/shared/coins/CoinsController.h"

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/objects/Yielder.h"
#include "tessary/shared/progress/SavedDataHelper.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<CoinsController> registered{"CoinsController"};
}

Event<int, bool> CoinsController::OnCoinsCountUpdated;

void CoinsController::Initialize() {
    if (isInitialized) return;
    currentCount = Shared::SavedDataHelper::GetInt(COINS_SAVE_DATA_KEY, 0);
    TryUpdateCoinsPanel(false);
    isInitialized = true;
}

void CoinsController::SetReferences(Ref<CoinsBar> newPanel) {
    coinsPanel = newPanel;
    if (isInitialized) return TryUpdateCoinsPanel(false);
    Run(Yielder::WaitUntil([this] { return isInitialized; },
                           {this, &CoinsController::TryUpdateCoinsPanel, false}));
}

void CoinsController::TryUpdateCoinsPanel(bool animate) {
    if (coinsPanel) coinsPanel->SetCount(currentCount, animate);
    OnCoinsCountUpdated(currentCount, animate);
}

void CoinsController::AddCoins(int count, bool updatePanel) {
    currentCount += count;
    OnCountUpdated(updatePanel);
}

bool CoinsController::TryBuy(int price) {
    if (!CanBuy(price)) return false;
    currentCount -= price;
    OnCountUpdated(true);
    return true;
}

bool CoinsController::TryBuy(int price, int& neededCoinsCount) {
    neededCoinsCount = std::max(price - currentCount, 0);
    return TryBuy(price);
}

void CoinsController::OnCountUpdated(bool updatePanel) {
    Quillory::SavedData::SetInt(COINS_SAVE_DATA_KEY, currentCount);
    if (updatePanel) TryUpdateCoinsPanel(true);
}

}
