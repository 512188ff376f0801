#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/maths/Curve.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/collection/view/chest/KapShelf.h"
#include "tessary/collection/view/chest/RewardMode.h"
#include "tessary/shared/ui/texts/ColorTextEffect.h"

namespace Tessary::Shared {
class CoinsBar;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
class UIAnimatedText;
}

namespace Tessary::Collection {

class CollectionSetDataList;
class CollectionViewRewardChest;
class PreviewKap;
struct CollectionSetData;

/// The Collection tab: a kap for every animal, and the chosen one large beside them. After a won level it
/// shows the reward chest instead of that, and its animals first.
class CollectionScrollView : public KapShelf {
public:
    static constexpr float PREVIEW_KAP_APPEAR_TIME = 0.4f;

    /// The child wants this animal in the house.
    Event<const std::string&> OnSummonAnimal;
    /// The prize of a set that is not complete, or whose prize still waits, was tapped.
    Event<const CollectionSetData&> OnShowSet;

    void SetReferences(Asset<CollectionSetDataList> sets, Ref<Shared::CoinsBar> newCoinsBar);

    bool IsInitialized() const override { return isInitialized; }
    void InitScrollView() override;
    void Show(bool resetScroll) override;
    void Hide() override;

    // --- rewards --------------------------------------------------------------------------------------
    /// From the next time on that it is shown.
    void EnableRewardMode(RewardMode mode);
    void DisableRewardMode();
    CollectionViewRewardChest& RewardChest() const { return *rewardChest; }
    /// Pieces were claimed: the kaps are brought in line when they are next shown.
    void ReinitKaps() { mustReinitKaps = true; }

    Ref<CollectionKap> GetKap(std::string_view fullKey) const override;
    void ScrollToRewards(const std::vector<std::string>& fullKeys, float scrollTime,
                         Action callback) override;
    void OnAddKapPiece(const std::string& fullKey) override;

    // --- the kaps -------------------------------------------------------------------------------------
    /// Shows what has changed, also on the large kap.
    void UpdateAnimal(const AnimalData& animal);
    void EnableAnimalPreviewOnShow(bool enable) { enableAnimalPreviewOnShow = enable; }
    void EnableInteractionOnKaps(bool enable);
    Shared::UI::AnimatableButton& SummonButton() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    void AddKap(std::size_t place, const Asset<AnimalData>& animal, bool isInPlan,
                engine::Callback<CollectionKap&> onSelected);
    void AddPrizes();
    void AddIAPAnimals();
    std::size_t PlaceAfterUnlocked(std::size_t count) const;

    void SetKapsOrderByRewards(const std::vector<std::string>& fullKeys);
    void SetDefaultKapsOrder();
    void ArrangeKaps();

    void LetKapsAppear();
    Ref<CollectionKap> LastUnlockedKap() const;
    void Deselect();
    void ShowPreview(float appearTime);
    void UpdateCollectedText();
    void UpdateKapsVisibility();

    void OnKapSelected(CollectionKap& kap);
    void OnSetKapSelected(const CollectionSetData& set, CollectionKap& kap);
    void OnPreviewKapSelected(CollectionKap& kap);

    /// How many animals there are and how many are complete.
    Ref<Shared::UI::UIAnimatedText> collectedText;
    Ref<Shared::UI::ColorTextEffect> collectedTextEffect;
    engine::Gradient collectedTextGradient;
    Shared::UI::TextEffectGradientType collectedTextEffectGradientType =
        Shared::UI::TextEffectGradientType::Vertical;
    Ref<CollectionKap> collectionKapPrefab;
    /// Kaps in a row.
    int columnCount = 5;
    Ref<PreviewKap> previewKap;
    Ref<CollectionViewRewardChest> rewardChest;
    // Seconds: for a collection that has just begun, and for a complete one.
    vec2 scrollTimeMinMax{0.5f, 1.5f};
    vec2 itemAppearTimeMinMax{0.2f, 0.3f};

    Asset<CollectionSetDataList> collectionSetDataList;
    Ref<Shared::CoinsBar> coinsBar;
    bool isInitialized = false;
    bool mustReinitKaps = false;
    /// As they are shown.
    std::vector<Ref<CollectionKap>> collectionKaps;
    std::vector<Ref<CollectionKap>> defaultKapsOrder;
    Ref<CollectionKap> selectedKap;
    bool enableAnimalPreviewOnShow = true;
    std::optional<RewardMode> rewardMode;
};

}
