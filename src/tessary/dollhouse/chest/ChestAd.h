#pragma once
#include "engine/maths/Curve.h"
#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}
namespace Quillory {
class ClickableCollider;
}
namespace Tessary::Shared {
class AudioObject;
}

namespace Tessary::Dollhouse {

class DollhouseCameraController;
class DollhouseCanvas;
class House;
class RewardChestAnimationsController;

/// A chest with wings that crosses the view again and again. A tap shows an advertisement, and one that is
/// watched to its end opens the next reward chest. It goes when there is none left.
class ChestAd : public Component, public Quillory::IClickable {
public:
    bool CanClick() const override { return isInteractionEnabled; }
    void OnClickStart(vec3 touchPos) override;
    void OnClickContinue(vec3 touchPos) override;
    void OnClickEnd(vec3 touchPos) override;
    void OnClickCanceled(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void OnInputStateChanged(bool isTouchEnabled);
    /// Flight after flight, until it is stopped.
    Routine Fly();
    Routine CrossTheView(bool startsLeft);
    void Rest();
    void UpdateSize(float zoomFraction);
    void OnAdFinished(bool wasWatched);
    /// Follows the camera, within its bounds.
    float FlightHeight() const;

    Ref<House> dollhouseController;
    Ref<DollhouseCameraController> cameraController;
    Ref<DollhouseCanvas> canvas;
    Ref<RewardChestAnimationsController> animController;
    std::vector<Ref<Quillory::ClickableCollider>> colliders;
    // Seconds.
    float appearTime = 0.3f;
    float hideTime = 0.3f;
    float cooldownTime = 5;
    /// Its scale, over the zoom of the camera.
    vec2 sizeMinMax{1};
    engine::Curve sizeCurve;
    float amplitude = 0;
    float amplitudeChangeTime = 1;
    /// From the middle of the view, in halves of its height: there are no buttons.
    float cameraOffsetY = 0;
    /// Units a second.
    float moveSpeed = 1;
    vec2 boundsX{0};
    vec2 boundsY{0};
    /// As long as it is on its way.
    Asset<engine::AudioClip> flightSfx;

    vec3 initLocalPos{0};
    bool isInteractionEnabled = false;
    bool isFlying = false;
    bool isBeingClicked = false;
    RoutineHandle flights;
    engine::TweenSlot bobbing;
    Ref<Shared::AudioObject> wingBeat;
};

}
