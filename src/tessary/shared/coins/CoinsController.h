#pragma once
#include "tessary/shared/objects/Singleton.h"

namespace Tessary::Shared {

class CoinsBar;

/// The player's coins, the game's one currency. Every change is saved at once.
class CoinsController : public Singleton<CoinsController> {
public:
    static constexpr std::string_view COINS_SAVE_DATA_KEY = "Coins";
    /// The new balance, and whether counters should count up to it.
    static Event<int, bool> OnCoinsCountUpdated;

    /// From now on counters show the balance: animals, rewards and rooms are there.
    void Initialize();
    int CurrentCount() const;

    /// Each scene brings its counter, which shows the balance as soon as that is known.
    void SetReferences(Ref<CoinsBar> coinsPanel);
    void TryUpdateCoinsPanel(bool animate);

    void AddCoins(int count, bool updatePanel);
    bool CanBuy(int price) const { return CurrentCount() >= price; }
    /// Pays the price, or changes nothing.
    bool TryBuy(int price);
    bool TryBuy(int price, int& neededCoinsCount);

private:
    void SetCount(int count, bool updatePanel);

    Ref<CoinsBar> coinsPanel;
    bool isInitialized = false;
};

}
