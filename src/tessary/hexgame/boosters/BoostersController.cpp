#include "tessary/hexgame/boosters/BoostersController.h"

#include <algorithm>

#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "tessary/hexgame/boosters/BoosterVfxPool.h"
#include "tessary/hexgame/boosters/BoosterVfxSet.h"

namespace Tessary::HexGame {

using Shared::UI::UIPanelAnimationType;

namespace {

const engine::Registered<BoostersController> registered{"BoostersController"};

/// Seconds between one button and the next as they appear.
constexpr float SHOW_INTERVAL = 0.1f;
/// Seconds at rest before the buttons wiggle, and between them.
constexpr float ANIMATION_DELAY = 3;
constexpr float ANIMATION_INTERVAL = 0.5f;

}

void BoostersController::Fields(engine::FieldVisitor& field) {
    UIPanel::Fields(field);
    field("slotsLayoutGroup", slotsLayoutGroup);
    field("slots", slots);
    field("boosters", boosters);
    field("boosterVfxPool", boosterVfxPool);
}

// --- once --------------------------------------------------------------------------------------------------

void BoostersController::SetReferences(engine::Camera& uiCamera, Tiles::TilesController& tilesController) {
    for (const auto& booster : boosters) booster->SetReferences(uiCamera, tilesController);
}

void BoostersController::SetEventCallbacks(Action newOnBeginDrag, Action newOnEndDrag,
                                           engine::Callback<BoosterButton*> onBuyBoosterButtonClicked) {
    onBeginDrag = std::move(newOnBeginDrag);
    onEndDrag = std::move(newOnEndDrag);
    for (const auto& booster : boosters) {
        booster->SetEventCallbacks({this, &BoostersController::OnBeginBoosterDrag},
                                   {this, &BoostersController::OnEndBoosterDrag},
                                   {this, &BoostersController::OnBoosterUsed},
                                   {this, &BoostersController::OnSpawn}, onBuyBoosterButtonClicked);
    }
}

void BoostersController::SetFunctions(std::function<bool()> newIsUIInteractionEnabled,
                                      std::function<bool()> canSaveData) {
    isUIInteractionEnabled = std::move(newIsUIInteractionEnabled);
    for (const auto& booster : boosters) booster->SetFunctions(isUIInteractionEnabled, canSaveData);
}

// --- a level -----------------------------------------------------------------------------------------------

void BoostersController::Init(std::optional<int> levelNumber) {
    usedBoosters.clear();
    // Buttons that move must not push the others away.
    slotsLayoutGroup->SetEnabled(true);
    engine::Layout::Rebuild(slotsLayoutGroup->Object());
    slotsLayoutGroup->SetEnabled(false);
    for (std::size_t i = 0; i < std::min(slots.size(), boosters.size()); ++i)
        boosters[i]->Init(levelNumber.value_or(0), !levelNumber, *slots[i]);
    EnableInteraction(true);
}

void BoostersController::Show(float time, float delay) {
    if (animationType != UIPanelAnimationType::Scale) return UIPanel::Show(time, delay);
    for (const auto& booster : boosters) {
        booster->ScaleAfter(delay, 1, time, engine::Ease::OutBack);
        delay += SHOW_INTERVAL;
    }
}

void BoostersController::Hide(float time, float delay) {
    if (animationType != UIPanelAnimationType::Scale) return UIPanel::Hide(time, delay);
    for (const auto& booster : boosters) {
        booster->ScaleAfter(delay, 0, time, engine::Ease::Linear);
        delay += SHOW_INTERVAL;
    }
}

void BoostersController::EnableInteraction(bool isEnabled) {
    isInteractable = isEnabled;
    for (const auto& booster : boosters) booster->EnableDrag(isEnabled);
    if (isEnabled) {
        TryPlayBoostersAnimation();
    } else {
        StopBoostersAnimation();
    }
}

void BoostersController::SetTutorialMode(bool isTutorialMode) {
    for (const auto& booster : boosters) booster->Interactable = !isTutorialMode;
}

bool BoostersController::IsDragging() const {
    return std::ranges::any_of(boosters, [](const auto& booster) { return booster->IsDragging(); });
}

BoosterButton* BoostersController::GetBooster(BoosterType boosterType) const {
    const auto found = std::ranges::find_if(
        boosters, [&](const auto& booster) { return booster->BoosterType() == boosterType; });
    return found == boosters.end() ? nullptr : found->Get();
}

bool BoostersController::IsPlayingVfx(BoosterType boosterType) const {
    return boosterVfxPool->IsPlayingVfx(boosterType);
}

// --- a drag ------------------------------------------------------------------------------------------------

void BoostersController::OnBeginBoosterDrag(BoosterButton* selected) {
    onBeginDrag();
    StopBoostersAnimation();
    for (const auto& booster : boosters)
        if (booster != selected) booster->EnableDrag(false);
}

void BoostersController::OnEndBoosterDrag(BoosterButton* selected) {
    onEndDrag();
    TryPlayBoostersAnimation();
    for (const auto& booster : boosters)
        if (booster != selected) booster->EnableDrag(isInteractable && isUIInteractionEnabled());
}

void BoostersController::OnBoosterUsed(BoosterType boosterType) {
    const auto found =
        std::ranges::find(usedBoosters, boosterType, [](const auto& used) { return used.first; });
    if (found == usedBoosters.end()) {
        usedBoosters.emplace_back(boosterType, 1);
    } else {
        ++found->second;
    }
}

void BoostersController::OnSpawn(BoosterType boosterType, BoosterBase* booster, Tiles::TileBase* selectedTile,
                                 Tiles::TileList<Tiles::TileBase> targetTiles) {
    OnSpawnBooster(booster, boosterVfxPool->TryGetVfx(boosterType, &boosterVfxPool->Object()), selectedTile,
                   std::move(targetTiles));
}

// --- at rest -----------------------------------------------------------------------------------------------

void BoostersController::EnableBoostersAnimation(bool isEnabled) {
    isBoostersAnimationEnabled = isEnabled;
    if (isEnabled) {
        TryPlayBoostersAnimation();
    } else {
        StopBoostersAnimation();
    }
}

void BoostersController::TryPlayBoostersAnimation() {
    if (isInteractable && isBoostersAnimationEnabled) PlayBoostersAnimation();
}

void BoostersController::PlayBoostersAnimation() {
    StopBoostersAnimation();
    boostersAnimation = Run(BoostersAnimationSequence());
}

void BoostersController::StopBoostersAnimation() {
    if (!boostersAnimation) return;
    Stop(std::exchange(boostersAnimation, {}));
    for (const auto& booster : boosters) booster->StopIdleAnimation();
}

Routine BoostersController::BoostersAnimationSequence() {
    while (true) {
        co_await Seconds(ANIMATION_DELAY);
        for (const auto& booster : boosters) {
            if (booster->CanPlayIdleAnimation()) {
                booster->PlayIdleAnimation();
                co_await engine::Until([booster] { return !booster->IsPlayingIdleAnimation(); });
            }
            co_await Seconds(ANIMATION_INTERVAL);
        }
    }
}

// --- tutorials ---------------------------------------------------------------------------------------------

void BoostersController::SetAsTutorialObject(LessonLight& light) {
    for (const auto& booster : boosters) booster->SetAsTutorialObject(light);
}

void BoostersController::SetCustomTutorialOverlayAlpha(float alpha) {
    tutorialOverlayAlpha = alpha;
    for (const auto& booster : boosters) booster->SetCustomTutorialOverlayAlpha(alpha);
}

void BoostersController::RemoveAsTutorialObject() {
    tutorialOverlayAlpha = 1;
    for (const auto& booster : boosters) booster->RemoveAsTutorialObject();
}

}
