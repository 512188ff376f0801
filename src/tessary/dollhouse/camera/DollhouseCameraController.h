#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Camera;
class Gesture;
class PinchGesture;
}
namespace Quillory {
class TouchInput;
}
namespace Tessary::Shared::UI {
class PointerDownButton;
}

namespace Tessary::Dollhouse {

/// The camera of the house. Its zoom is one number, from 0 for the closest look to 1 for the whole house; its
/// size and its depth follow from it. Wherever it is sent, it shows nothing beyond the bounds of the world.
class DollhouseCameraController : public Component {
public:
    static constexpr engine::Ease DEFAULT_EASE = engine::Ease::InSine;

    /// The new zoom, after size and place have followed.
    Event<float> OnUpdateOrthoSize;
    /// Whether it is near enough for the buttons in the rooms.
    Event<bool> OnEnableRoomEnterButton;

    engine::Camera& GetCamera() const { return *camera; }
    float ZoomFraction() const { return orthoSizeFraction; }
    /// From which a room fills the screen.
    float ZoomFractionToEnableButton() const { return zoomFractionToEnableRoomButtons; }
    /// The least and the greatest height that it may show.
    vec2 YBounds() const { return yBounds; }
    /// Half the height of the closest look.
    float GetMinOrthoSize() const { return orthoSizeMinMax.x; }
    /// The closest look that is so wide.
    float FractionForWidth(float width) const;

    /// Where the house is to be looked at when nothing else is asked for.
    vec3 ZoomCenterPos{0};

    // --- being sent ------------------------------------------------------------------------------
    /// Place and zoom arrive together. Another call replaces it without `onZoomEnd`.
    void ZoomTo(vec3 position, float time, float targetFraction, engine::Ease ease = DEFAULT_EASE,
                Action onZoomEnd = {});
    void SetOrthoSizeFraction(float fraction);
    void MoveToPosition(vec3 position, float time, engine::Ease ease = DEFAULT_EASE);

    // --- the child's fingers ---------------------------------------------------------------------
    /// Gestures and dragged animals may move it.
    bool IsDragEnabled = false;
    void OnDragGestureDetected(const engine::Gesture& gesture, const Quillory::TouchInput& touch);
    void OnZoomGestureDetected(const engine::PinchGesture& gesture, const Quillory::TouchInput& first,
                               const Quillory::TouchInput& second);
    /// An animal is dragged against the edge of the screen. Touches in pixels, the step of the animal in
    /// units.
    void TryMoveCamera(vec2 previousTouch, vec2 currentTouch, vec2 step);

    // --- buttons that are held -------------------------------------------------------------------
    void OnZoomInStart();
    void OnZoomOutStart();
    /// In every frame, towards `ZoomCenterPos`.
    void OnContinueZoomIn();
    /// Back to where it rests.
    void OnContinueZoomOut();

    // --- what it sees ----------------------------------------------------------------------------
    /// Some corner of it is on the screen.
    bool IsVisible(const engine::Bounds& bounds) const;
    /// At depth 0.
    vec3 ScreenToWorldPoint(vec3 pixel) const;
    /// Keeps something of this size, whose middle lies `offset` from its place, inside the world.
    vec3 GetClampedPosInBounds(vec3 position, vec2 halfSize, vec2 offset) const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    /// The whole house fills the screen: there is nothing to pan to.
    bool CanPan() const { return IsDragEnabled && targetOrthoSizeFraction != 1; }
    void FitAspect(float aspect);
    float GetOrthoSize(float fraction) const;
    vec3 GetClampedPos(vec3 position, float orthoSize) const;
    void ClampCameraPosition(vec3 position);
    void UpdateCameraOrthoSize();
    /// Under a point on the screen, at the depth of the camera.
    vec3 GetWorldPosition(vec2 pixel) const;
    void UpdateZoom(float scale);
    void StartZoom(float way);
    void ContinueZoom(float direction, vec3 goal);

    Ref<engine::Camera> camera;
    /// Where it rests; its depth is that of the closest look.
    vec3 centerPos{0};
    /// The least and the greatest x that it may show.
    vec2 xBounds{0};
    // Half heights of the closest look and of the whole house, on a wide screen and on a narrow one.
    float targetAspect = 16 / 9.0f;
    vec2 targetAspectOrthoSizeMinMax{1};
    float minAspect = 4 / 3.0f;
    vec2 minAspectOrthoSizeMinMax{1};
    /// Fractions a second, while a button is held.
    float zoomSpeed = 0.5f;
    Ref<Shared::UI::PointerDownButton> zoomInButton;
    Ref<Shared::UI::PointerDownButton> zoomOutButton;
    float zoomFractionToEnableRoomButtons = 0;
    /// How much farther back it stands when it shows the whole house.
    float zoomOutDistance = 0;

    vec2 yBounds{0};
    vec2 orthoSizeMinMax{1};
    float orthoSizeFraction = 1;
    float targetOrthoSizeFraction = 1;
    engine::TweenSlot zooming;
    engine::TweenSlot moving;

    vec3 dragOrigin{0};
    vec3 dragVelocity{0};
    vec3 targetZoomPosition{0};
    // Where a button's zoom began, and how far it can go.
    vec3 zoomPosStart{0};
    float zoomOrthoSizeStart = 1;
    float maxZoomStartFractionDifference = 0;
};

}
