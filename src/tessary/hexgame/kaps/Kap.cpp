#include "tessary/hexgame/kaps/Kap.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "tessary/collection/kaps/KapOverlayUI.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/collection/kaps/NewKapEffect.h"
#include "tessary/collection/UsedKapsData.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/kaps/KapsController.h"
#include "tessary/hexgame/kaps/KapsScrollWindow.h"
#include "tessary/hexgame/light/LessonLight.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::HexGame {

namespace {
const engine::Registered<Kap> registered{"Kap"};
}

void Kap::Fields(engine::FieldVisitor& field) {
    HexGameDraggableObject::Fields(field);
    field("disabledOverlays", disabledOverlays);
    field("kapVisuals", kapVisuals);
    field("hintTapPos", hintTapPos);
    field("kapDragPos", kapDragPos);
    field("disc", disc);
    field("discLift", discLift);
    field("newKapEffect", newKapEffect);
}

void Kap::SetReferences(engine::Camera& newUICamera, KapsScrollWindow& newScrollWindow,
                        Tiles::TilesController& newTilesController) {
    uiCamera = newUICamera;
    scrollWindow = newScrollWindow;
    tilesController = newTilesController;
    SetTilesTargetingVfxController(newTilesController.TilesTargetingVfxController());
}

void Kap::SetEventCallbacks(KapCallback newOnBeginDrag, EndDragCallback newOnEndDrag,
                            ScrollCallback newOnSwitchToScroll, PlaceCallback newOnPlaceKap) {
    onBeginDrag = std::move(newOnBeginDrag);
    onEndDrag = std::move(newOnEndDrag);
    onSwitchToScroll = std::move(newOnSwitchToScroll);
    onPlaceKap = std::move(newOnPlaceKap);
}

void Kap::OnWake() {
    HexGameDraggableObject::OnWake();
    kapVisuals->EnableHighlight(false);
    ShowOverlays(disabledOverlays, false);
}

void Kap::OnDisable() {
    HexGameDraggableObject::OnDisable();
    dragOffsetTweenId.Cancel();
    LiftDisc(0, 0);
    StopMoving();
    kapVisuals->ResetVisuals();
}

// --- in the tray ---------------------------------------------------------------------------------------

void Kap::Init(const KapsController& tray, Asset<Collection::AnimalData> newAnimal, SceneObject& newTarget,
               float showTime, Ease ease) {
    animal = std::move(newAnimal);
    Object().name = "Kap_" + animal->FullKey();
    kapVisuals->SetVisuals(*animal, Collection::KapType::Adult, true);
    target = newTarget;
    scrollOffset = 0;
    Place();
    Object().SetLocalScale(0);
    Show(showTime, ease);
    DeselectTile();

    LessonLight* tutorial = tray.ActiveTutorial();
    Interactable = !tutorial;
    if (tutorial) {
        SetAsTutorialObject(*tutorial);
        SetCustomTutorialOverlayAlpha(1);
    } else {
        RemoveAsTutorialObject();
    }

    const bool isNew = !Collection::UsedKapsData::IsUsed(animal->FullKey());
    newKapEffect->SetActive(isNew);
    if (isNew) newKapEffect->PlayShineAnimationLoop(0);
}

void Kap::Place() {
    Object().SetPosition(target->Position() + vec3(0, scrollOffset, 0));
}

void Kap::ScrollTo(SceneObject& newTarget, float time, Action callback, Ease ease, bool adjustShowTime) {
    target = newTarget;
    if (adjustShowTime && IsBeingShown()) Show(time, Ease::InSine);
    if (IsDragging()) return;

    StopMoving();
    scrollOffset = 0;
    if (time <= 0) {
        Place();
        callback();
        return;
    }
    // The tray may move meanwhile.
    const auto approach = [this, start = Object().Position()](float share) {
        Object().SetPosition(engine::Mix(start, target->Position() + vec3(0, scrollOffset, 0), share));
    };
    const auto arrive = [this, callback] {
        RemoveCanvas();
        callback();
    };
    scrollTweenId =
        Tween::Value<float>(this, 0, 1, time, {this, approach}, {.easing = ease, .onEnd = {this, arrive}});
}

void Kap::StopMoving() {
    if (!IsMoving()) return;
    scrollTweenId.Cancel();
    RemoveCanvas();
}

void Kap::TryUpdatePosition() {
    if (!IsMoving() && !IsDragging()) Place();
}

void Kap::SetScrollOffset(float offset) {
    scrollOffset = offset;
    if (!IsMoving()) Place();
}

void Kap::ScaleDown(float fraction, const engine::Curve& curve) {
    Scale(initScale * (1 - std::clamp(curve.At(fraction), 0.0f, 1.0f)), 0, Ease::Linear);
}

void Kap::ResetScale() {
    Scale(initScale, 0, Ease::Linear);
}

SceneObject& Kap::KapFrameRect() const {
    return kapVisuals->KapFrameRect();
}

// --- tutorials -----------------------------------------------------------------------------------------

void Kap::EnableHighlight(bool isHighlightEnabled) {
    kapVisuals->EnableHighlight(isHighlightEnabled);
}

void Kap::SetHighlightAlpha(float alpha) {
    kapVisuals->SetHighlightAlpha(alpha);
}

void Kap::SetAsTutorialObject(LessonLight& light) {
    TutorialObject::SetAsTutorialObject(light);
    kapVisuals->SetHighlightMaterial(light.HighlightOverlayMaterial());
    UpdateNewKapEffect();
}

void Kap::SetCustomTutorialOverlayAlpha(float alpha) {
    TutorialObject::SetCustomTutorialOverlayAlpha(alpha);
    UpdateNewKapEffect();
}

void Kap::ShowOverlays(const Overlays& overlays, bool areShown) {
    for (const auto& overlay : overlays) overlay->SetActive(areShown);
}

void Kap::UpdateNewKapEffect() {
    newKapEffect->SetTransparent(!IsDragEnabled() || (Light() && GetTutorialOverlayAlpha() == 1));
}

}
