#include "tessary/shared/coins/CoinsController.h"

#include "engine/text/Numbers.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/objects/Yielder.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<CoinsController> registered{"CoinsController"};

Quillory::Saved<int> coins{std::string(CoinsController::COINS_SAVE_DATA_KEY)};
}

Event<int, bool> CoinsController::OnCoinsCountUpdated;

void CoinsController::Initialize() {
    if (isInitialized) return;
    TryUpdateCoinsPanel(false);
    isInitialized = true;
}

int CoinsController::CurrentCount() const {
    return coins;
}

void CoinsController::SetReferences(Ref<CoinsBar> newPanel) {
    coinsPanel = newPanel;
    if (isInitialized) return TryUpdateCoinsPanel(false);
    Run(Yielder::WaitUntil([this] { return isInitialized; },
                           {this, &CoinsController::TryUpdateCoinsPanel, false}));
}

void CoinsController::TryUpdateCoinsPanel(bool animate) {
    if (coinsPanel) coinsPanel->SetCount(coins, animate);
    OnCoinsCountUpdated(coins, animate);
}

void CoinsController::AddCoins(int count, bool updatePanel) {
    SetCount(engine::WholeNumber(static_cast<double>(coins) + count), updatePanel);
}

bool CoinsController::TryBuy(int price) {
    if (!CanBuy(price)) return false;
    SetCount(coins - price, true);
    return true;
}

bool CoinsController::TryBuy(int price, int& neededCoinsCount) {
    neededCoinsCount = std::max(price - coins, 0);
    return TryBuy(price);
}

void CoinsController::SetCount(int count, bool updatePanel) {
    coins = count;
    if (updatePanel) TryUpdateCoinsPanel(true);
}

}
