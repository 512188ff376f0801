#include "tessary/dollhouse/camera/DollhouseCameraController.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Gesture.h"
#include "engine/time/Time.h"
#include "quillory/base/touch/TouchInput.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"
#include "tessary/shared/ui/screen/AspectChangeListener.h"

using engine::Time;
using engine::Tween;
using Quillory::TouchInput;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseCameraController> registered{"DollhouseCameraController"};

/// Fractions a second, for each share by which the fingers' distance changes; the second one grows with the
/// distance of the camera.
float ZOOM_SPEED_BASE = 13;
float ZOOM_SPEED_COEFFICIENT = 20;
const Debugging::TunedNumber tunedZoomSpeeds[] = {{"Zoom speed base", ZOOM_SPEED_BASE, 0, 50},
                                                  {"Zoom speed coeficient", ZOOM_SPEED_COEFFICIENT, 0, 50}};

constexpr float DRAG_SMOOTH_DURATION = 0.1f;
constexpr float MAX_DRAG_SPEED = 20;
/// Fractions of the zoom, within which the camera moves without zooming.
constexpr float SAME_ZOOM = 0.01f;

// Where an animal at the edge of the screen takes the camera along: pixels, and units a frame.
constexpr vec2 SCREEN_PADDING{128, 64};
constexpr float MAX_EDGE_STEP = 1;

/// In the middle when the view is larger than the world.
float Within(float value, vec2 bounds, float half) {
    const float least = bounds.x + half;
    const float greatest = bounds.y - half;
    return least > greatest ? (bounds.x + bounds.y) / 2 : std::clamp(value, least, greatest);
}

/// What of a step counts at the two edges of one axis.
float EdgeStep(float previous, float current, float step, float padding, float length) {
    if (current <= previous && current < padding) return std::max(step, -MAX_EDGE_STEP);
    if (current >= previous && current > length - padding) return std::min(step, MAX_EDGE_STEP);
    return 0;
}

}

void DollhouseCameraController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("camera", camera);
    field("centerPos", centerPos);
    field("xBounds", xBounds);
    field("targetAspect", targetAspect);
    field("targetAspectOrthoSizeMinMax", targetAspectOrthoSizeMinMax);
    field("minAspect", minAspect);
    field("minAspectOrthoSizeMinMax", minAspectOrthoSizeMinMax);
    field("zoomSpeed", zoomSpeed);
    field("zoomInButton", zoomInButton);
    field("zoomOutButton", zoomOutButton);
    field("zoomFractionToEnableRoomButtons", zoomFractionToEnableRoomButtons);
    field("zoomOutDistance", zoomOutDistance);
}

void DollhouseCameraController::OnWake() {
    ZoomCenterPos = centerPos;
    camera->Object().SetPosition(centerPos);
    FitAspect(camera->Aspect());
    SetOrthoSizeFraction(1);
}

void DollhouseCameraController::OnEnable() {
    Listen(Shared::UI::AspectChangeListener::OnAspectValueChanged, &DollhouseCameraController::FitAspect);
    if (zoomInButton) {
        Listen(zoomInButton->OnStartedClick, &DollhouseCameraController::OnZoomInStart);
        Listen(zoomInButton->OnContinuedClick, &DollhouseCameraController::OnContinueZoomIn);
    }
    if (zoomOutButton) {
        Listen(zoomOutButton->OnStartedClick, &DollhouseCameraController::OnZoomOutStart);
        Listen(zoomOutButton->OnContinuedClick, &DollhouseCameraController::OnContinueZoomOut);
    }
}

void DollhouseCameraController::FitAspect(float aspect) {
    const float share = std::clamp((aspect - minAspect) / (targetAspect - minAspect), 0.0f, 1.0f);
    orthoSizeMinMax = engine::Mix(minAspectOrthoSizeMinMax, targetAspectOrthoSizeMinMax, share);
    yBounds = centerPos.y + vec2(-orthoSizeMinMax.y, orthoSizeMinMax.y);
    UpdateCameraOrthoSize();
}

// --- zoom and place ----------------------------------------------------------------------------------------

float DollhouseCameraController::GetOrthoSize(float fraction) const {
    return engine::Mix(orthoSizeMinMax.x, orthoSizeMinMax.y, std::clamp(fraction, 0.0f, 1.0f));
}

float DollhouseCameraController::FractionForWidth(float width) const {
    const float orthoSize = width / 2 / camera->Aspect();
    return std::clamp((orthoSize - orthoSizeMinMax.x) / (orthoSizeMinMax.y - orthoSizeMinMax.x), 0.0f, 1.0f);
}

vec3 DollhouseCameraController::GetClampedPos(vec3 position, float orthoSize) const {
    return {Within(position.x, xBounds, camera->Aspect() * orthoSize), Within(position.y, yBounds, orthoSize),
            centerPos.z - orthoSizeFraction * zoomOutDistance};
}

void DollhouseCameraController::ClampCameraPosition(vec3 position) {
    camera->Object().SetPosition(GetClampedPos(position, camera->size));
}

void DollhouseCameraController::UpdateCameraOrthoSize() {
    camera->size = GetOrthoSize(orthoSizeFraction);
    ClampCameraPosition(camera->Object().Position());
    OnUpdateOrthoSize(orthoSizeFraction);
    OnEnableRoomEnterButton(orthoSizeFraction <= zoomFractionToEnableRoomButtons);
}

void DollhouseCameraController::SetOrthoSizeFraction(float fraction) {
    zooming.Cancel();
    targetOrthoSizeFraction = fraction;
    orthoSizeFraction = fraction;
    UpdateCameraOrthoSize();
}

void DollhouseCameraController::ZoomTo(vec3 position, float time, float targetFraction, engine::Ease ease,
                                       Action onZoomEnd) {
    const vec3 target = GetClampedPos(position, GetOrthoSize(targetFraction));
    const float startFraction = orthoSizeFraction;
    const vec3 start = camera->Object().Position();
    const bool zooms = std::abs(targetFraction - startFraction) > SAME_ZOOM;
    moving.Cancel();
    if (!zooms) MoveToPosition(target, time, ease);

    const auto apply = [=, this](float fraction) {
        orthoSizeFraction = fraction;
        UpdateCameraOrthoSize();
        if (!zooms) return;
        const float share = (fraction - startFraction) / (targetFraction - startFraction);
        const vec2 place(engine::Mix(start, target, std::clamp(share, 0.0f, 1.0f)));
        camera->Object().SetPosition(vec3(place, camera->Object().Position().z));
    };
    targetOrthoSizeFraction = targetFraction;
    if (time > 0) {
        zooming = Tween::Value<float>(this, startFraction, targetFraction, time, {this, apply},
                                      {.easing = ease, .onEnd = std::move(onZoomEnd)});
    } else {
        zooming.Cancel();
        apply(targetFraction);
        onZoomEnd();
    }
}

void DollhouseCameraController::MoveToPosition(vec3 position, float time, engine::Ease ease) {
    if (time > 0) {
        moving =
            Tween::Value<vec3>(this, camera->Object().Position(), position, time,
                               {this, &DollhouseCameraController::ClampCameraPosition}, {.easing = ease});
    } else {
        moving.Cancel();
        ClampCameraPosition(position);
    }
}

// --- the child's fingers -----------------------------------------------------------------------------------

vec3 DollhouseCameraController::GetWorldPosition(vec2 pixel) const {
    return vec3(vec2(ScreenToWorldPoint(vec3(pixel, 0))), camera->Object().Position().z);
}

void DollhouseCameraController::OnDragGestureDetected(const engine::Gesture& gesture,
                                                      const TouchInput& touch) {
    if (!CanPan()) return;
    if (gesture.GetState() == engine::Gesture::State::Began)
        dragOrigin = GetWorldPosition(touch.OriginalTouchPos);
    if (gesture.GetState() != engine::Gesture::State::Executing) return;

    const vec3 finger = GetWorldPosition(touch.LastTouchPos);
    const vec3 offset(vec2(dragOrigin - finger), 0);
    engine::SmoothDamp(offset, finger, dragVelocity, DRAG_SMOOTH_DURATION, Time::Delta(), MAX_DRAG_SPEED);
    moving.Cancel();
    ClampCameraPosition(camera->Object().Position() + offset * (glm::length(dragVelocity) * Time::Delta()));
}

void DollhouseCameraController::OnZoomGestureDetected(const engine::PinchGesture& gesture,
                                                      const TouchInput& first, const TouchInput& second) {
    if (!IsDragEnabled) return;
    if (gesture.GetState() == engine::Gesture::State::Began)
        targetZoomPosition = GetWorldPosition((first.LastTouchPos + second.LastTouchPos) * 0.5f);
    if (gesture.GetState() == engine::Gesture::State::Executing) UpdateZoom(1 - gesture.ScaleMultiplier());
}

void DollhouseCameraController::UpdateZoom(float scale) {
    const float old = orthoSizeFraction;
    const float speed = ZOOM_SPEED_BASE + ZOOM_SPEED_COEFFICIENT * old;
    const float fraction = std::clamp(old + Time::Delta() * speed * scale, 0.0f, 1.0f);
    moving.Cancel();
    SetOrthoSizeFraction(fraction);
    // The point between the fingers stays between them: the camera comes as much nearer to it.
    const vec3 position = camera->Object().Position();
    const float share = fraction < old ? (old - fraction) / old : 0;
    ClampCameraPosition(engine::Mix(position, targetZoomPosition, share));
}

void DollhouseCameraController::TryMoveCamera(vec2 previousTouch, vec2 currentTouch, vec2 step) {
    if (!CanPan()) return;
    const vec2 screen = vec2(engine::Screen::Size());
    const vec2 move(EdgeStep(previousTouch.x, currentTouch.x, step.x, SCREEN_PADDING.x, screen.x),
                    EdgeStep(previousTouch.y, currentTouch.y, step.y, SCREEN_PADDING.y, screen.y));
    ClampCameraPosition(camera->Object().Position() + vec3(move, 0));
}

// --- buttons that are held ---------------------------------------------------------------------------------

void DollhouseCameraController::OnZoomInStart() {
    StartZoom(orthoSizeFraction);
}

void DollhouseCameraController::OnZoomOutStart() {
    StartZoom(1 - orthoSizeFraction);
}

void DollhouseCameraController::StartZoom(float way) {
    zoomPosStart = camera->Object().Position();
    zoomOrthoSizeStart = orthoSizeFraction;
    maxZoomStartFractionDifference = way;
}

void DollhouseCameraController::OnContinueZoomIn() {
    ContinueZoom(-1, ZoomCenterPos);
}

void DollhouseCameraController::OnContinueZoomOut() {
    ContinueZoom(1, centerPos);
}

void DollhouseCameraController::ContinueZoom(float direction, vec3 goal) {
    if (!IsDragEnabled) return;
    moving.Cancel();
    SetOrthoSizeFraction(std::clamp(orthoSizeFraction + direction * zoomSpeed * Time::Delta(), 0.0f, 1.0f));
    if (maxZoomStartFractionDifference <= 0) return;
    const float gone = direction * (orthoSizeFraction - zoomOrthoSizeStart);
    const float share = std::clamp(gone / maxZoomStartFractionDifference, 0.0f, 1.0f);
    ClampCameraPosition(engine::Mix(zoomPosStart, goal, share));
}

// --- what it sees ------------------------------------------------------------------------------------------

bool DollhouseCameraController::IsVisible(const engine::Bounds& bounds) const {
    for (const float x : {bounds.min.x, bounds.max.x})
        for (const float y : {bounds.min.y, bounds.max.y}) {
            const vec3 point = camera->WorldToViewport({x, y, 0});
            if (point.x > 0 && point.x < 1 && point.y > 0 && point.y < 1) return true;
        }
    return false;
}

vec3 DollhouseCameraController::ScreenToWorldPoint(vec3 pixel) const {
    return vec3(vec2(camera->ScreenToWorld(pixel)), 0);
}

vec3 DollhouseCameraController::GetClampedPosInBounds(vec3 position, vec2 halfSize, vec2 offset) const {
    return {Within(position.x + offset.x, xBounds, halfSize.x) - offset.x,
            Within(position.y + offset.y, yBounds, halfSize.y) - offset.y, position.z};
}

}
