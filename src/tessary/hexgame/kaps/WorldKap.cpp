#include "tessary/hexgame/kaps/WorldKap.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/routines/Tween.h"
#include "engine/sound/AudioClip.h"
#include "tessary/collection/kaps/KapVisualsWorld.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Ease;
using engine::Tween;
using Tessary::CellSortingOrderType;
using Tessary::SortingOrderHelper;
using Tessary::TilemapHelper;

namespace Tessary::HexGame {

namespace {

const engine::Registered<WorldKap> registered{"WorldKap"};

constexpr float SCALE_TIME = 0.5f;
constexpr float TILT_TIME = 0.3f;
constexpr float DROP_HEIGHT = 0.5f;
constexpr float SHAKE_TIME = 0.1f;
constexpr float OPEN_TIME = 0.5f;
/// From the landing until the animal may act.
constexpr float PLACED_TIME = 0.125f;
/// It stays open until the animal has surely left its shadow.
constexpr float REST_TIME = 1;
const vec3 Closed{0, 0, 1};
const vec3 WideOpen{3, 3, 1};
/// Between flat and tall, until it lands.
constexpr float WOBBLE = 0.24f;
constexpr float WOBBLES = 2.5f;
/// By the thud of the landing.
const vec3 Squashed{1.2f, 0.78f, 1};
constexpr float SQUASH_TIME = 0.07f;
/// Behind the camera.
const vec3 ParkingPlace{0, 0, -20};

}

void WorldKap::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("kapSpawnZPosition", kapSpawnZPosition);
    field("targetHeightAboveCell", targetHeightAboveCell);
    field("kapScale", kapScale);
    field("maskTransform", maskTransform);
    field("animalAppearParticles", animalAppearParticles);
    field("releaseSfx", releaseSfx);
    field("dropSfx", dropSfx);
    field("kapVisuals", kapVisuals);
    field("sortingGroup", sortingGroup);
}

void WorldKap::SetData(const ToBoard& toBoard, const Kap& kap, engine::ivec3 targetCell, Action onComplete,
                       engine::Callback<float> onShakeCamera) {
    isAvailable = false;
    isBeingPlaced = true;
    kapVisuals->SetVisuals(kap.AnimalData(), Collection::KapType::Adult, true);
    kapVisuals->SetAnimalVisibilityFraction(1);
    sortingGroup->order = SortingOrderHelper::GetUIOrder();
    StartAt(toBoard, kap);
    Shared::AudioController::PlayOnce(releaseSfx);
    Wobble();
    Run(Fly(targetCell, std::move(onComplete), std::move(onShakeCamera)));
}

void WorldKap::StartAt(const ToBoard& toBoard, const Kap& kap) {
    const auto onBoard = [&](vec3 place) { return toBoard(place, kapSpawnZPosition); };
    const SceneObject& frame = kap.KapFrameRect();
    const auto corners = frame.WorldCorners();
    const engine::SpriteRenderer& ownFrame = *kapVisuals->KapFrame();
    const float height = glm::distance(onBoard(corners[0]), onBoard(corners[1]));
    const float ownHeight = ownFrame.DrawnSize().y * ownFrame.Object().LocalScale().y;

    Object().SetPosition(onBoard(frame.Position()));
    Object().SetLocalScale(vec3(vec2(height / ownHeight), 1));
    Object().SetLocalAngles(vec3(0));
}

void WorldKap::Wobble() {
    const auto wobble = [this, start = Object().LocalScale()](float share) {
        const float swing =
            WOBBLE * (1 - share * share) * std::cos(2 * std::numbers::pi_v<float> * WOBBLES * share);
        const vec3 size = engine::Mix(start, kapScale, engine::Eased(Ease::InOutQuad, share));
        Object().SetLocalScale(size * vec3(1 + swing, 1 - swing, 1));
    };
    wobble(0);
    Tween::Value<float>(this, 0, 1, SCALE_TIME, {this, wobble});
}

Routine WorldKap::Fly(engine::ivec3 targetCell, Action onComplete, engine::Callback<float> onShakeCamera) {
    const vec3 above = TilemapHelper::GetCellWorldPosition(targetCell) + vec3(0, targetHeightAboveCell, 0);
    const auto order =
        static_cast<float>(SortingOrderHelper::GetOrder(targetCell, CellSortingOrderType::Tile));
    Tween::RotateTo(Object(), {TilemapHelper::ObjectTilemapRotation(), 0, 0}, TILT_TIME,
                    {.easing = Ease::InOutQuad});
    Tween::Value<float>(this, static_cast<float>(sortingGroup->order), order, TILT_TIME,
                        {this, [this](float now) { sortingGroup->order = static_cast<int>(now); }},
                        {.easing = Ease::InOutQuad});
    Tween::Move(Object(), above, MOVE_TIME, {.easing = Ease::InOutQuad});
    co_await Seconds(MOVE_TIME);

    Tween::Move(Object(), above - vec3(0, DROP_HEIGHT, 0), DROP_DOWN_TIME, {.easing = Ease::InBack});
    co_await Seconds(DROP_DOWN_TIME);

    onShakeCamera(SHAKE_TIME);
    animalAppearParticles->Object().SetRotation(engine::quat(1, 0, 0, 0));
    animalAppearParticles->Play();
    Shared::AudioController::PlayOnce(dropSfx);
    Tween::Scale(Object(), kapScale * Squashed, SQUASH_TIME, {.easing = Ease::OutQuad, .backAndForth = true});
    // The one on the disc makes room for the one that comes out.
    Tween::Value<float>(this, 1, 0, PLACED_TIME,
                        {this, [this](float now) { kapVisuals->SetAnimalVisibilityFraction(now); }});
    Run(Open());
    co_await Seconds(PLACED_TIME);

    isBeingPlaced = false;
    onComplete();
}

Routine WorldKap::Open() {
    Tween::Scale(*maskTransform, WideOpen, OPEN_TIME, {.easing = Ease::InQuad});
    co_await Seconds(OPEN_TIME + REST_TIME);
    maskTransform->SetLocalScale(Closed);
    Object().SetPosition(ParkingPlace);
    isAvailable = true;
}

}
