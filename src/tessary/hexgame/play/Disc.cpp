#include "tessary/hexgame/play/Disc.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Tween.h"
#include "engine/ui/Canvas.h"
#include "tessary/hexgame/play/Board.h"

namespace Tessary::HexGame {

namespace {

const engine::Registered<Disc> registered{"Disc"};

constexpr float CarriedScale = 1.15f;
constexpr float LandedScale = 0.72f;
constexpr float LandingTime = 0.45f;
constexpr float ReturnTime = 0.3f;

}

void Disc::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("board", board);
    field("picked", picked);
    field("landed", landed);
    field("returned", returned);
}

void Disc::OnWake() {
    home = Object().Placement().anchoredPosition;
}

/// The board is seen by another camera, which may change its view.
void Disc::OnUpdate() {
    if (rest) Follow(vec2(engine::Camera::Main()->WorldToScreen(rest->Position())));
}

void Disc::OnBeginDrag(const engine::PointerEvent& event) {
    rest = nullptr;
    engine::AudioSource::PlayAt(picked, Object().Position());
    engine::Tween::CancelAll(Object());
    engine::Tween::Scale(Object(), vec3(CarriedScale), 0.12f, {.easing = engine::Ease::OutBack});
    Follow(event.position);
}

void Disc::OnDrag(const engine::PointerEvent& event) {
    Follow(event.position);
}

void Disc::Follow(vec2 finger) {
    Object().SetPosition(Object().FindInAncestors<engine::Canvas>()->Root().ScreenToWorld(finger));
}

void Disc::OnEndDrag(const engine::PointerEvent& event) {
    SceneObject* tile = board->TileAt(event.position);
    if (tile) {
        LandOn(*tile);
    } else {
        Return();
    }
}

void Disc::LandOn(SceneObject& tile) {
    rest = &tile;
    engine::Tween::Scale(Object(), vec3(LandedScale), LandingTime, {.easing = engine::Ease::OutBounce});
    engine::AudioSource::PlayAt(landed, tile.Position());
    tile.FindInChildren<engine::Animator>()->Play("Giggle");
}

void Disc::Return() {
    engine::AudioSource::PlayAt(returned, Object().Position());
    engine::Tween::MoveAnchored(Object(), home, ReturnTime, {.easing = engine::Ease::OutBack});
    engine::Tween::Scale(Object(), vec3(1), ReturnTime);
}

}
