#include "tessary/hexgame/board/special/HeartsController.h"

#include <algorithm>
#include <ranges>

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/shared/animation/AnimationsHelper.h"

namespace Tessary::HexGame::Tiles {

using Shared::AnimationsHelper::Scale;

namespace {
const engine::Registered<Heart> registeredHeart{"Heart"};
const engine::Registered<HeartsController> registered{"HeartsController"};
}

void Heart::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("heart", heart);
    field("heartOverlay", heartOverlay);
}

void Heart::SetUpHeart() {
    isRemoved = false;
    heart->Object().SetActive(true);
    heartOverlay->Object().SetActive(false);
}

bool Heart::TryRemoveHeart() {
    if (isRemoved) return false;
    isRemoved = true;
    heart->Object().SetActive(false);
    heartOverlay->Object().SetActive(true);
    return true;
}

void Heart::SetAlpha(float alpha) {
    if (!isRemoved) heart->SetColor(engine::Color().WithAlpha(alpha));
}

void HeartsController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("hearts", hearts);
    field("heartsBar", heartsBar);
    field("spacingBetweenHearts", spacingBetweenHearts);
    field("extraSpace", extraSpace);
}

void HeartsController::InitHearts() {
    for (const auto& heart : hearts) heart->SetUpHeart();
    UpdateHeartsPositions();
}

void HeartsController::UpdateHeartsPositions() {
    const auto left = std::ranges::count_if(hearts, [](const auto& heart) { return !heart->IsRemoved(); });
    const float width = spacingBetweenHearts * static_cast<float>(std::max<std::ptrdiff_t>(left - 1, 0));
    float x = -width / 2;
    for (const auto& heart : hearts) {
        if (heart->IsRemoved()) continue;
        heart->Object().SetLocalPosition({x, 0, 0});
        x += spacingBetweenHearts;
    }
    heartsBar->size = {extraSpace + spacingBetweenHearts * static_cast<float>(left),
                       heartsBar->DrawnSize().y};
}

bool HeartsController::TryRemoveHeart() {
    return std::ranges::any_of(hearts | std::views::reverse,
                               [](const auto& heart) { return heart->TryRemoveHeart(); });
}

void HeartsController::Show(float time) {
    Scale(Object(), scaleTweenId, vec3(1), time);
}

void HeartsController::Hide(float time) {
    Scale(Object(), scaleTweenId, vec3(0), time);
}

void HeartsController::Beckon(bool isUrgent) {
    constexpr vec3 SIZE{1.35f, 1.35f, 1};
    constexpr float TIME = 0.2f;
    constexpr int TIMES = 3;
    if (scaleTweenId.IsRunning() && !isUrgent) return;
    Object().SetLocalScale(vec3(1));  // they may be throbbing already
    Scale(Object(), scaleTweenId, SIZE, TIME,
          {.easing = engine::Ease::OutSine,
           .repeat = isUrgent ? engine::Endless : TIMES,
           .backAndForth = true});
}

void HeartsController::SetSpritesAlpha(float alpha) {
    for (const auto& heart : hearts) heart->SetAlpha(alpha);
}

}
