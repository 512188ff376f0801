#include "tessary/dollhouse/eggs/DollhouseEggController.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/tutorial/DollhouseTutorialController.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseEggController> registered{"DollhouseEggController"};

constexpr float EGG_SHOW_TIME = 0.2f;
constexpr float EGG_SHOW_DELAY = 0.1f;
constexpr float DELAY_AFTER_EGG_HATCH = 0.5f;
/// The animal comes out behind its egg.
constexpr float ANIMAL_Z_OFFSET = 0.05f;

/// Two rows, the second one shorter by an egg. Many eggs would reach into the pool that way: they lie in rows
/// of one length.
void FitGrid(Shared::HexPlacementSettings& grid, int eggCount, int perRow) {
    constexpr int MANY = 8;
    const int missingInSecondRow = eggCount < MANY ? 1 : 0;
    perRow = std::max(perRow, (eggCount + missingInSecondRow + 1) / 2);
    grid.allowMaxCountInOffsetRows = missingInSecondRow == 0;
    grid.maxHexCountPerRow = perRow;
    grid.hexCount = 2 * perRow - missingInSecondRow;
}

}

void DollhouseEggController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("dollhouseController", dollhouseController);
    field("tutorialController", tutorialController);
    field("eggPrefab", eggPrefab);
    field("eggPlacementCenterPos", eggPlacementCenterPos);
    field("zoomOffsetY", zoomOffsetY);
    field("eggPlacementSettings", eggPlacementSettings);
    field("maxEggCountPerRow", maxEggCountPerRow);
    field("offset", offset);
}

// --- laying ------------------------------------------------------------------------------------------------

void DollhouseEggController::Init(const Collection::AnimalDataList& unhatchedAnimals) {
    FitGrid(eggPlacementSettings, static_cast<int>(unhatchedAnimals.size()), maxEggCountPerRow);
    std::vector<vec3> places =
        Shared::HexPlacement::GetPositions(eggPlacementCenterPos, eggPlacementSettings);
    const vec2 reach = vec2(eggPlacementSettings.hexWidth, eggPlacementSettings.hexHeight) * 0.5f;
    std::erase_if(places, [&](vec3 place) {
        return std::ranges::any_of(eggs, [&](const Ref<DollhouseEgg>& egg) {
            const vec2 distance = glm::abs(vec2(egg->Object().Position() - place));
            return distance.x <= reach.x && distance.y <= reach.y;
        });
    });
    for (const auto& animal : unhatchedAnimals) {
        const bool isLaid = std::ranges::any_of(
            eggs, [&](const Ref<DollhouseEgg>& egg) { return egg->AnimalKey() == animal->FullKey(); });
        if (!isLaid) LayEgg(*animal, places);
    }
    for (const auto& egg : eggs) {
        egg->EnableInteraction(false);
        egg->Hide(0);
    }
    hintEgg = nullptr;
    hintTimer = 0;
}

void DollhouseEggController::LayEgg(const Collection::AnimalData& animal, std::vector<vec3>& places) {
    vec3 place = eggPlacementCenterPos;
    if (places.empty()) {
        engine::Log::Error("No position available for egg");
    } else {
        place = places.front();
        places.erase(places.begin());
    }
    DollhouseEgg& egg = eggPool.Take(*eggPrefab, &Object());
    egg.Object().SetPosition(dollhouseController->GetFixedPositionOnTheGround(place) -
                             vec3(0, 0, ANIMAL_Z_OFFSET));
    egg.InitEgg(animal, dollhouseController->CameraController().GetCamera(),
                {this, [this](DollhouseEgg&) { HideHint(true); }},
                {this, &DollhouseEggController::OnEggHatched});
    eggs.push_back(egg);
}

vec2 DollhouseEggController::GetEggPositions() const {
    vec2 leastAndGreatest(eggPlacementCenterPos.x);
    if (eggs.empty()) return leastAndGreatest;
    const auto [least, greatest] = std::ranges::minmax(
        eggs, {}, [](const Ref<DollhouseEgg>& egg) { return egg->Object().Position().x; });
    return {least->Object().Position().x, greatest->Object().Position().x};
}

vec3 DollhouseEggController::ZoomPos() const {
    const vec2 x = GetEggPositions();
    return {(x.x + x.y) / 2, eggPlacementCenterPos.y + zoomOffsetY, eggPlacementCenterPos.z};
}

engine::Rectangle DollhouseEggController::Bounds() const {
    const vec2 x = GetEggPositions();
    vec2 y(eggPlacementCenterPos.y);
    for (const vec3 place : Shared::HexPlacement::GetPositions(eggPlacementCenterPos, eggPlacementSettings))
        y = {std::min(y.x, place.y), std::max(y.y, place.y)};
    const vec2 min = vec2(x.x, y.x) - offset;
    return {min, vec2(x.y, y.y) + offset - min};
}

// --- hatching ----------------------------------------------------------------------------------------------

void DollhouseEggController::PlayHatchSequence(float delay, Action onComplete) {
    isHatchSequenceShown = true;
    Run(PlaySequence(delay, std::move(onComplete)));
}

Routine DollhouseEggController::PlaySequence(float delay, Action onComplete) {
    co_await Seconds(delay + EGG_SHOW_DELAY);
    // Quick fingers open the first ones before the last ones have appeared.
    const std::vector<Ref<DollhouseEgg>> laid = eggs;
    for (const auto& egg : laid) {
        egg->Show(EGG_SHOW_TIME);
        co_await Seconds(EGG_SHOW_DELAY);
        egg->EnableInteraction(true);
    }
    while (!eggs.empty()) co_await engine::NextFrame;
    co_await Seconds(DELAY_AFTER_EGG_HATCH);
    isHatchSequenceShown = false;
    onComplete();
}

void DollhouseEggController::OnEggHatched(DollhouseEgg& egg) {
    egg.EnableInteraction(false);
    OnSpawnAnimal(egg.AnimalKey(), egg.Object().Position() + vec3(0, 0, ANIMAL_Z_OFFSET));
    egg.PlayDisappearAnimation({&egg, [this, &egg] {
                                    std::erase(eggs, Ref(egg));
                                    egg.ResetEgg();
                                    egg.Object().SetActive(false);
                                }});
    if (hintEgg == &egg) HideHint(false);
}

// --- the pointing hand -------------------------------------------------------------------------------------

void DollhouseEggController::OnUpdate() {
    if (!isHatchSequenceShown) return;
    hintTimer += engine::Time::Delta();
    if (hintTimer >= HINT_DELAY && !hintEgg) ShowHint();
}

void DollhouseEggController::ShowHint() {
    const auto waiting = std::ranges::find_if(eggs, [](const auto& egg) { return !egg->IsHatched(); });
    if (waiting == eggs.end()) return;
    hintEgg = *waiting;
    tutorialController->ShowHintHand(hintEgg->HintPosSettings());
}

void DollhouseEggController::HideHint(bool instant) {
    if (!hintEgg) return;
    hintEgg = nullptr;
    hintTimer = 0;
    tutorialController->HideHintHand(instant);
}

}
