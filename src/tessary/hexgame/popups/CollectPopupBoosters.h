#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/shared/world/BoosterData.h"

namespace engine {
class Image;
class Label;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
}

namespace Tessary::HexGame {

/// A booster that the child can buy before a level, and how many there are of it.
class CollectPopupBoosterButton : public Component {
public:
    void Init(Asset<Tessary::BoosterData> newBoosterData,
              engine::Callback<CollectPopupBoosterButton*> newOnClick);
    const Tessary::BoosterData& BoosterData() const { return *boosterData; }
    /// After one was bought.
    void UpdateCount();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnClicked();

    Ref<Shared::UI::AnimatableButton> button;
    Ref<engine::Image> icon;
    /// Shown when there is none.
    Ref<SceneObject> plus;
    /// Shown when there are some.
    Ref<SceneObject> count;
    Ref<engine::Label> countText;

    Asset<Tessary::BoosterData> boosterData;
    engine::Callback<CollectPopupBoosterButton*> onClick;
};

/// The boosters that are offered before a level.
class CollectPopupBoosterPanel : public Component {
public:
    Event<CollectPopupBoosterButton*> OnBoosterClicked;

    void Show(float time, float delay);
    void Hide(float time);

    /// Offers those that the player has none of. False when there is nothing to offer.
    bool TryInitBoosters();
    /// All unlocked ones, perhaps none.
    std::vector<Asset<Tessary::BoosterData>> GetAvailableBoosters() const;
    void Init(const std::vector<Asset<Tessary::BoosterData>>& boosters);

    void Fields(engine::FieldVisitor& field) override;

private:
    Asset<AllBoostersData> allBoostersData;
    Ref<CollectPopupBoosterButton> boosterButtonPrefab;
    Ref<SceneObject> boosterButtonParent;

    /// Some may be switched off.
    std::vector<Ref<CollectPopupBoosterButton>> boosterButtons;
    engine::TweenSlot scaleTweenId;
};

}
