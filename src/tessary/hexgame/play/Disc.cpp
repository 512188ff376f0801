#include "tessary/hexgame/play/Disc.h"

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Tween.h"
#include "engine/ui/Canvas.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/hexgame/board/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"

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
    field("kap", kap);
    field("picked", picked);
    field("landed", landed);
    field("returned", returned);
}

void Disc::OnWake() {
    home = Object().Placement().anchoredPosition;
}

void Disc::Show(Tiles::TilesController& newBoard, Asset<Collection::AnimalData> newAnimal) {
    board = newBoard;
    animal = std::move(newAnimal);
    kap->SetVisuals(*animal, Collection::KapType::Adult, true);
}

void Disc::OnBeginDrag(const engine::PointerEvent& event) {
    Object().SetLastSibling();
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
    PointAt(board->TrySelectAnimalTile(Object().Position()));
}

void Disc::PointAt(Tiles::EmptyTileBase* tile) {
    if (selectedTile == tile) return;
    if (selectedTile) selectedTile->ShowAnimalSelection(false);
    for (const auto& target : targets)
        if (target) target->SelectTileByUI(false);

    selectedTile = tile;
    targets.clear();
    if (!tile) return;
    tile->ShowAnimalSelection(true);
    targets = board->GetAnimalTargetTiles(*tile, animal->ColorTypes);
    for (const auto& target : targets) target->SelectTileByUI(true);
}

void Disc::OnEndDrag(const engine::PointerEvent& event) {
    Follow(event.position);
    if (selectedTile) {
        Run(HitAround(selectedTile));
    } else {
        Return();
    }
}

Routine Disc::HitAround(Ref<Tiles::EmptyTileBase> tile) {
    const Tiles::TileList<Tiles::TileBase> hit = targets;
    for (const auto& target : hit) {
        target->Target(true);
        target->ClearUISelection();
    }
    PointAt(nullptr);
    engine::Tween::Scale(Object(), vec3(LandedScale), LandingTime, {.easing = engine::Ease::OutBounce});
    engine::AudioSource::PlayAt(landed, tile->Object().Position());
    co_await Seconds(LandingTime);
    board->DamageTiles(hit);
    Return({this, [this] { OnUsed(*this); }});
}

void Disc::Return(Action onReturned) {
    engine::AudioSource::PlayAt(returned, Object().Position());
    engine::Tween::MoveAnchored(Object(), home, ReturnTime,
                                {.easing = engine::Ease::OutBack, .onEnd = std::move(onReturned)});
    engine::Tween::Scale(Object(), vec3(1), ReturnTime);
}

}
