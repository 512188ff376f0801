#include "tessary/hexgame/popups/CollectPopupBoosters.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/Layout.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<CollectPopupBoosterButton> registered{"CollectPopupBoosterButton"};
const engine::Registered<CollectPopupBoosterPanel> registeredPanel{"CollectPopupBoosterPanel"};
}

// --- CollectPopupBoosterButton -----------------------------------------------------------------------------

void CollectPopupBoosterButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("button", button);
    field("icon", icon);
    field("plus", plus);
    field("count", count);
    field("countText", countText);
}

void CollectPopupBoosterButton::OnEnable() {
    Listen(button->OnClick, &CollectPopupBoosterButton::OnClicked);
}

void CollectPopupBoosterButton::Init(Asset<Tessary::BoosterData> newBoosterData,
                                     engine::Callback<CollectPopupBoosterButton*> newOnClick) {
    boosterData = std::move(newBoosterData);
    onClick = std::move(newOnClick);
    icon->SetSprite(boosterData->Icon());
    UpdateCount();
}

void CollectPopupBoosterButton::UpdateCount() {
    const int owned = boosterData->GetCount();
    countText->SetText(std::to_string(owned));
    plus->SetActive(owned <= 0);
    count->SetActive(owned > 0);
}

void CollectPopupBoosterButton::OnClicked() {
    Shared::AudioController::PlayButtonClick();
    onClick(this);
}

// --- CollectPopupBoosterPanel ------------------------------------------------------------------------------

void CollectPopupBoosterPanel::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("allBoostersData", allBoostersData);
    field("boosterButtonPrefab", boosterButtonPrefab);
    field("boosterButtonParent", boosterButtonParent);
}

void CollectPopupBoosterPanel::Show(float time, float delay) {
    Shared::AnimationsHelper::Scale(Object(), scaleTweenId, vec3(1), time,
                                    {.delay = delay, .easing = engine::Ease::OutBack});
}

void CollectPopupBoosterPanel::Hide(float time) {
    Shared::AnimationsHelper::Scale(Object(), scaleTweenId, vec3(0), time);
}

bool CollectPopupBoosterPanel::TryInitBoosters() {
    std::vector<Asset<BoosterData>> missing = GetAvailableBoosters();
    std::erase_if(missing, [](const Asset<BoosterData>& booster) { return booster->GetCount() > 0; });
    Init(missing);
    return !missing.empty();
}

std::vector<Asset<BoosterData>> CollectPopupBoosterPanel::GetAvailableBoosters() const {
    return allBoostersData->GetUnlockedBoostersData();
}

void CollectPopupBoosterPanel::Init(const std::vector<Asset<BoosterData>>& boosters) {
    const auto onClick = [this](CollectPopupBoosterButton* clicked) { OnBoosterClicked(clicked); };
    while (boosterButtons.size() < boosters.size())
        boosterButtons.push_back(engine::Instantiate(*boosterButtonPrefab, boosterButtonParent.Get()));
    for (std::size_t i = 0; i < boosterButtons.size(); ++i) {
        boosterButtons[i]->Object().SetActive(i < boosters.size());
        if (i < boosters.size()) boosterButtons[i]->Init(boosters[i], {this, onClick});
    }
    engine::Layout::Rebuild(*boosterButtonParent);
}

}
