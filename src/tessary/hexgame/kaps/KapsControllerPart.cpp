#include "tessary/hexgame/kaps/KapsControllerPart.h"

#include <algorithm>

using engine::Mix;

namespace Tessary::HexGame {

namespace {
const engine::Registered<KapsControllerPart> registered{"KapsControllerPart"};
const engine::Registered<KapsControllerMoveablePart> registeredMoveable{"KapsControllerMoveablePart"};
}

void KapsControllerPart::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rectTransform", rectTransform);
    field("changePos", changePos);
    field("initPos", initPos);
    field("adjustedPos", adjustedPos);
    field("changeScale", changeScale);
    field("initScale", initScale);
    field("adjustedScale", adjustedScale);
}

void KapsControllerPart::TryUpdatePart(float fraction) {
    fraction = std::clamp(fraction, 0.0f, 1.0f);
    if (changePos) rectTransform->SetAnchoredPosition(Mix(initPos, adjustedPos, fraction));
    if (changeScale) rectTransform->SetRectSize(Mix(initScale, adjustedScale, fraction));
}

// --- KapsControllerMoveablePart ------------------------------------------------------------------------

void KapsControllerMoveablePart::Fields(engine::FieldVisitor& field) {
    KapsControllerPart::Fields(field);
    field("moveTime", moveTime);
    field("moveEase", moveEase);
    field("initTargetPos", initTargetPos);
    field("adjustedTargetPos", adjustedTargetPos);
}

void KapsControllerMoveablePart::TryUpdatePart(float newFraction) {
    newFraction = std::clamp(newFraction, 0.0f, 1.0f);
    startPos = Mix(initPos, adjustedPos, newFraction);
    endPos = Mix(initTargetPos, adjustedTargetPos, newFraction);
    if (!tweenId.IsRunning()) SetPosition(fraction);
}

void KapsControllerMoveablePart::SetPosition(float newFraction) {
    fraction = newFraction;
    rectTransform->SetAnchoredPosition(Mix(startPos, endPos, std::clamp(fraction, 0.0f, 1.0f)));
}

float KapsControllerMoveablePart::Animate(float delay, bool reverse) {
    tweenId.Cancel();
    SetPosition(reverse ? 1 : 0);
    tweenId = engine::Tween::Value<float>(this, fraction, 1 - fraction, moveTime,
                                          {this, &KapsControllerMoveablePart::SetPosition},
                                          {.delay = delay, .easing = moveEase});
    return moveTime;
}

}
