#include "tessary/hexgame/goals/RequirementItem.h"

#include <algorithm>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/text/Placeholders.h"
#include "engine/ui/WorldLabel.h"

namespace Tessary::HexGame {

using engine::Ease;
using engine::Tween;

namespace {

const engine::Registered<RequirementItem> registered{"RequirementItem"};

constexpr float COUNT_TIME = 0.1f;
constexpr float CHECKMARK_TIME = 0.25f;

}

void RequirementItem::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("checkmark", checkmark);
    field("spriteRenderer", spriteRenderer);
    field("tileRenderer", tileRenderer);
    field("countText", countText);
}

void RequirementItem::OnWake() {
    initCheckmarkScale = checkmark->LocalScale();
}

void RequirementItem::Init(int newTargetCount, Action newOnCollected, const Icon& icon) {
    spriteRenderer->sprite = icon.sprite;
    SceneObject& picture = spriteRenderer->Object();
    picture.SetLocalScale(picture.LocalScale() * icon.scaleMultiplier);
    tileRenderer->SetEnabled(icon.tileColor.has_value());
    if (icon.tileColor) tileRenderer->SetColor(*icon.tileColor);

    wasCollected = false;
    visibleCount = currentCount = 0;
    targetCount = newTargetCount;
    EnableCheckmark(false, false);
    UpdateCountText(0, false);
    onCollected = std::move(newOnCollected);
}

bool RequirementItem::TryIncrementCount(int count, bool updateText) {
    if (IsCollected()) return false;
    currentCount = std::clamp(currentCount + count, 0, targetCount);
    if (updateText) UpdateText();
    return true;
}

void RequirementItem::UpdateText() {
    const bool completes = !wasCollected && IsCollected();
    UpdateCountText(currentCount, true, completes ? Action(this, &RequirementItem::Complete) : Action());
}

void RequirementItem::Complete() {
    wasCollected = true;
    EnableCheckmark(true, true);
    onCollected();
}

void RequirementItem::IncreaseTargetCount(int countToAdd) {
    targetCount += countToAdd;
    if (wasCollected) {
        wasCollected = false;
        EnableCheckmark(false, true);
    }
    UpdateCountText(currentCount, true);
}

void RequirementItem::UpdateCountText(int value, bool animate, Action callback) {
    countTweenId.Cancel();
    if (!animate) return ShowCount(value);
    countTweenId =
        Tween::Value<float>(this, static_cast<float>(visibleCount), static_cast<float>(value), COUNT_TIME,
                            {this, [this](float count) { ShowCount(static_cast<int>(count)); }},
                            {.easing = Ease::InSine, .onEnd = std::move(callback)});
}

void RequirementItem::ShowCount(int value) {
    visibleCount = value;
    countText->SetText(engine::FillIn("{0}/{1}", {std::to_string(value), std::to_string(targetCount)}));
}

void RequirementItem::EnableCheckmark(bool enable, bool animate) {
    checkmarkTweenId.Cancel();
    checkmark->SetActive(enable);
    const auto showOrHideLabel = [this, enable] { countText->Object().SetActive(!enable); };
    if (!animate) return showOrHideLabel();

    checkmark->SetLocalScale(0);
    checkmarkTweenId = Tween::Scale(*checkmark, initCheckmarkScale, CHECKMARK_TIME,
                                    {.easing = Ease::OutBack, .onEnd = {this, showOrHideLabel}});
}

}
