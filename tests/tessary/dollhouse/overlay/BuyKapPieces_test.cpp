#include "engine/ui/Label.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardDistrubutionGenerator.h"
#include "tessary/dollhouse/overlay/popups/BuyKapPiecesPopup.h"
#include "tessary/dollhouse/overlay/popups/KapPiecesPriceData.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/UiKit.h"

using Tessary::Collection::AnimalData;
using Tessary::Collection::AnimalManager;

namespace Tessary::Dollhouse {

class BuyKapPieces : public Shared::UI::UiKit {
protected:
    /// Of which so many pieces are missing.
    AnimalData& Animal(int missing) {
        AnimalData& animal = *AnimalManager::Instance->GetAnimal("Pompkins/Olli");
        animal.PiecesCollected = animal.RequiredPieces - missing;
        return animal;
    }
    void Offer(const AnimalData& animal) {
        popup.Show(0);
        popup.Init(animal, {engine::Forever, [this] { ++bought; }},
                   {engine::Forever, [this](int count) { neededCoins = count; }});
    }
    std::string Text(const char* path) { return popup.Object().Child(path)->Get<engine::Label>().GetText(); }
    void Click(const char* path) { popup.Object().Child(path)->Get<Shared::UI::ButtonBase>().Click(); }
    /// Of that animal, in the chests that are still to come.
    static std::ptrdiff_t PlannedPieces() {
        const auto& plan = AnimalManager::Instance->Object().Get<Collection::RewardDistrubutionGenerator>();
        std::ptrdiff_t pieces = 0;
        for (int chest = 1; plan.IsRewardAvailable(chest); ++chest)
            pieces += std::ranges::count(plan.GetRewardsAtIndex(chest), "Pompkins/Olli");
        return pieces;
    }
    static Shared::CoinsController& Coins() { return *Shared::CoinsController::Instance; }

    BuyKapPiecesPopup& popup =
        Make(R"({ "template": "dollhouse/overlay/kap-pieces" })").Get<BuyKapPiecesPopup>();
    int bought = 0;
    int neededCoins = 0;
};

TEST_F(BuyKapPieces, CostLessTogether) {
    const auto prices = Asset<KapPiecesPriceData>::Load("dollhouse/kap-pieces-prices");
    EXPECT_EQ(prices->GetPrice(false, 3), 50);
    EXPECT_EQ(prices->GetPrice(false, 12), 100) << "the last row holds for all others";
    EXPECT_EQ(prices->GetPrice(true, 3), 3 * 26);
    EXPECT_EQ(prices->GetPrice(true, 30), 30 * 22);

    Offer(Animal(3));
    EXPECT_EQ(Text("Buttons/Left/Text"), "20");
    EXPECT_EQ(Text("Buttons/Right/Text"), "50");
    EXPECT_EQ(Text("Divided/Discount/Text"), "-17%");
    Offer(Animal(1));
    EXPECT_TRUE(popup.Object().Child("Full")->IsActive());
    EXPECT_FALSE(popup.Object().Child("Buttons/Right")->IsActive());
}

TEST_F(BuyKapPieces, CompleteTheAnimalOnceTheyArePaid) {
    Coins().AddCoins(45 - Coins().CurrentCount(), false);
    const auto planned = PlannedPieces();
    Offer(Animal(3));
    Click("Buttons/Right");
    EXPECT_EQ(neededCoins, 5);
    EXPECT_EQ(bought, 0);

    Coins().AddCoins(5, false);
    Click("Buttons/Right");
    EXPECT_EQ(bought, 1);
    EXPECT_EQ(Coins().CurrentCount(), 0);
    EXPECT_TRUE(AnimalManager::Instance->IsAnimalUnlocked("Pompkins/Olli"));
    EXPECT_EQ(PlannedPieces(), planned - 3) << "no chest brings them once more";
}

}
