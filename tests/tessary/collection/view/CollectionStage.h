#pragma once
#include "engine/log/Log.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/collection/view/chest/CollectionViewRewardChest.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/collection/view/grid/CollectionScrollView.h"
#include "tessary/collection/view/kaps/PreviewKap.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Collection {

/// The real view on a canvas, as its callers find it.
class CollectionStage : public Shared::UI::UiKit {
protected:
    CollectionStage() {
        view.Initialize();
        view.Hide(0);
    }

    /// Another plan of the chests than the one that was drawn. It holds as long as the test.
    static void SavePlan(const std::vector<std::string>& chests) {
        using Quillory::SavedData;
        SavedData::SetString("ChestRewardsSet", "1");
        SavedData::SetString("RewardColors", "1;2;5;3;7;4;6");
        SavedData::SetString("RewardAnimals", "Tinklets/Lumi;Pompkins/Kuno;Pompkins/Olli");
        for (int i = 1; SavedData::HasKey("ChestReward_" + std::to_string(i)); ++i)
            SavedData::DeleteKey("ChestReward_" + std::to_string(i));
        for (std::size_t i = 0; i < chests.size(); ++i)
            SavedData::SetString("ChestReward_" + std::to_string(i + 1), chests[i]);
        RewardManager::Instance->Initialize();
    }
    static AnimalData& Animal(std::string_view key) { return *AnimalManager::Instance->GetAnimal(key); }

    SceneObject& Below(const char* path) { return *view.Object().Child(path); }
    CollectionScrollView& Grid() { return Below("SafeArea/Grid").Get<CollectionScrollView>(); }
    /// From the upper left.
    std::vector<std::string> Kaps() {
        std::vector<std::string> animals;
        for (const SceneObject* kap : Grid().ItemParent().Children())
            animals.push_back(kap->Get<CollectionKap>().Animal()->FullKey());
        return animals;
    }
    void Click(const char* path) { Below(path).Get<Shared::UI::ButtonBase>().Click(); }

    CollectionViewController& view =
        Make(R"({ "template": "collection/view" })").Get<CollectionViewController>();
};

}
