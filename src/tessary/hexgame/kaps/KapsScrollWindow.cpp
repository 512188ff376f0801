#include "tessary/hexgame/kaps/KapsScrollWindow.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <stdexcept>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/animation/motion/Wobble.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<KapsScrollWindow> registered{"KapsScrollWindow"};
}

void KapsScrollWindow::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("minScrollOffset", minScrollOffset);
    field("wobbles", wobbles);
    field("touchSfx", touchSfx);
}

void KapsScrollWindow::SetEnabled(bool isEnabled) {
    isScrollEnabled = isEnabled;
    if (!isEnabled) LetGo();
}

void KapsScrollWindow::SetUICamera(engine::Camera& newUICamera) {
    uiCamera = newUICamera;
}

void KapsScrollWindow::SetEventCallbacks(Action newOnScrollStart, engine::Callback<float> newOnScroll,
                                         Action newOnScrollEnd) {
    onScrollStart = std::move(newOnScrollStart);
    onScroll = std::move(newOnScroll);
    onScrollEnd = std::move(newOnScrollEnd);
}

bool KapsScrollWindow::TryDrag(vec3 direction, float maxAngle) const {
    if (!isScrollEnabled || std::abs(direction.y) <= minScrollOffset) return false;
    return std::abs(direction.x) < std::tan(glm::radians(maxAngle)) * std::abs(direction.y);
}

void KapsScrollWindow::OnClickStart(vec3) {
    for (const auto& wobble : wobbles) wobble->Play();
    Shared::AudioController::PlayOnce(touchSfx);
}

void KapsScrollWindow::OnDragStart(vec3 touchPos) {
    OnClickStart(touchPos);
    isScrolling = true;
    finger.Seen();
    prevTouchWorldPos = uiCamera->ScreenToWorld(touchPos);
    onScrollStart();
}

void KapsScrollWindow::OnDragContinue(vec3 touchPos, engine::TouchPhase) {
    if (!isScrolling) return;
    finger.Seen();
    const vec3 point = uiCamera->ScreenToWorld(touchPos);
    const float way = point.y - prevTouchWorldPos.y;
    const bool hasMoved = !engine::AreSame(point, prevTouchWorldPos);
    prevTouchWorldPos = point;
    if (hasMoved) onScroll(way);
}

void KapsScrollWindow::OnUpdate() {
    if (finger.IsLost()) LetGo();
}

void KapsScrollWindow::LetGo() {
    finger.LetGo();
    if (std::exchange(isScrolling, false)) onScrollEnd();
}

int KapsScrollWindow::GetPriority() const {
    throw std::logic_error("The tray's strip has no priority");
}

}
