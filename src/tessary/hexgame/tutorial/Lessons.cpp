// The lessons. Each of their turns shows one move, waits until the child has made it, and watches what
// follows.
#include <algorithm>
#include <optional>

#include "engine/drawing/Camera.h"
#include "tessary/hexgame/animals/Animal.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/boosters/BoosterButton.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/Suggestions.h"
#include "tessary/hexgame/tutorial/TaughtLevel.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/hexgame/tutorial/TutorialSkipUILayer.h"
#include "tessary/hexgame/ui/HexGameUIController.h"
#include "tessary/shared/popups/PopupBase.h"

using Tessary::Shared::UI::PopupType;

namespace Tessary::HexGame {

struct TutorialController::Lesson {
    TutorialType type;
    int turns;
    /// Nothing for a lesson with kaps.
    std::optional<BoosterType> booster = {};
};

void TutorialController::StartTutorial(TutorialType tutorialType, float delay, Action onTutorialStarted,
                                       Action onTutorialEnded) {
    using enum TutorialType;
    static constexpr Lesson Lessons[] = {{KapDrag, KAP_DRAG_COUNT},
                                         {QuickKapDrag, 1},
                                         {IceTileBlock, ICE_KAP_DRAG_COUNT},
                                         {MagicWandBooster, BOOSTER_DRAG_COUNT, BoosterType::MagicWand},
                                         {HamsterBooster, BOOSTER_DRAG_COUNT, BoosterType::Hamster},
                                         {FishBooster, BOOSTER_DRAG_COUNT, BoosterType::Fish}};
    if (tutorialType == UnknownTileBlock) {
        Run(ExplainUnknownTile(delay, std::move(onTutorialStarted), std::move(onTutorialEnded)));
        return;
    }
    const auto* lesson = std::ranges::find(Lessons, tutorialType, &Lesson::type);
    if (lesson == std::end(Lessons)) return onTutorialEnded();
    Run(Teach(*lesson, delay, std::move(onTutorialStarted), std::move(onTutorialEnded)));
}

bool TutorialController::IsBoosterTutorial(TutorialType tutorialType) {
    return tutorialType >= TutorialType::MagicWandBooster && tutorialType <= TutorialType::FishBooster;
}

Routine TutorialController::ExplainUnknownTile(float delay, Action onTutorialStarted,
                                               Action onTutorialEnded) {
    co_await engine::Seconds(delay);
    onTutorialStarted();
    uiController->ShowPopup(PopupType::UnknownTileBlock);
    co_await engine::Until([this] { return !uiController->IsPopupShown(); });
    onTutorialEnded();
}

Routine TutorialController::Teach(Lesson lesson, float delay, Action onTutorialStarted,
                                  Action onTutorialEnded) {
    TryInitMaterials();
    isTutorialActive = true;
    onTutorialStarted();
    uiController->SetTutorialModeOnUI(true);
    co_await engine::Seconds(delay);

    const Ref booster = lesson.booster ? uiController->GetBoosterButton(*lesson.booster) : nullptr;
    // They are a present for this lesson only.
    if (booster) booster->Add(lesson.turns, true, false);
    for (int turn = 0; turn < lesson.turns; ++turn) {
        if (lesson.type == TutorialType::IceTileBlock &&
            !tilesController->HasTileBlocks(Tiles::TileBlockType::IceBlock))
            break;
        if (booster) {
            co_await BoosterDragSequence(booster, turn + 1 == lesson.turns);
        } else {
            co_await KapDragSequence();
        }
    }

    HideOverlay(QUICK_OVERLAY_FADE_TIME);
    co_await engine::Seconds(QUICK_OVERLAY_FADE_TIME);
    ClearTutorialObjects();
    isTutorialActive = false;
    // Last, for the kaps that came into the tray until now.
    uiController->SetTutorialModeOnUI(false);
    onTutorialEnded();
}

// --- turns -------------------------------------------------------------------------------------------------

Routine TutorialController::KapDragSequence() {
    const auto placement = Tiles::TryGetKapForPlacement(*tilesController, uiController->GetSpawnedKaps());
    if (!placement) co_return;
    const Ref<Kap> kap = placement->kap;
    const Ref<Tiles::EmptyTileBase> cell = placement->emptyTile;
    const TileList targets = placement->targetTiles;
    const Objects litTiles(targets.begin(), targets.end());
    const std::string animalKey = kap->AnimalData().FullKey();

    // First what is to be hit ...
    AddNewTutorialObjects(GetTutorialObjects());
    Lift(litTiles, DEFAULT_OVERLAY_FADE_TIME);
    ShowOverlay(DEFAULT_OVERLAY_FADE_TIME);
    co_await engine::Seconds(DEFAULT_OVERLAY_FADE_TIME);
    co_await HighlightSequence(targets);

    // ... then who can do it ...
    ChangeOverlayAlpha(1, QUICK_OVERLAY_FADE_TIME, litTiles);
    Lift({kap}, QUICK_OVERLAY_FADE_TIME);
    co_await engine::Seconds(QUICK_OVERLAY_FADE_TIME);

    // ... and from where.
    Lift(litTiles, QUICK_OVERLAY_FADE_TIME);
    Lift({cell}, QUICK_OVERLAY_FADE_TIME);
    kap->Interactable = true;
    kap->SetHintCell(cell->Cell());
    kap->OnKapUsed.Add(this, &TutorialController::OnDragDone);
    co_await ShowDragHint({.start = kap->HintTapPos(),
                           .handTarget = cell,
                           .arrowsOver = {cell},
                           .targets = targets,
                           .isHeld = [kap] { return kap->IsDragging(); }});
    kap->OnKapUsed.Remove(this, &TutorialController::OnDragDone);
    kap->ClearHintCell();

    std::vector<engine::ivec3> litCells = CellsOf(targets);
    litCells.push_back(cell->Cell());
    co_await WatchMove(std::move(litCells), animalKey);
}

Routine TutorialController::BoosterDragSequence(Ref<BoosterButton> booster, bool isLast) {
    const auto placement = booster->IsAvailable()
                               ? Tiles::TryGetBestTileForBoosterPlacement(*tilesController, *booster)
                               : std::nullopt;
    if (!placement) co_return;
    const TileList targets = placement->targetTiles;
    // A pattern hits what is lit only from its own cell. The others do from each of the tiles.
    const bool hasOwnCell = dynamic_cast<const CustomTileSelectionBooster*>(&booster->Booster());
    const TileList dropTiles = hasOwnCell ? TileList{placement->tile} : targets;

    AddNewTutorialObjects(GetTutorialObjects());
    Lift({targets.begin(), targets.end()}, DEFAULT_OVERLAY_FADE_TIME);
    Lift({booster}, DEFAULT_OVERLAY_FADE_TIME);
    ShowOverlay(DEFAULT_OVERLAY_FADE_TIME);
    co_await engine::Seconds(DEFAULT_OVERLAY_FADE_TIME);

    booster->Interactable = true;
    booster->SetHintCells(CellsOf(dropTiles));
    booster->OnBoosterUsed.Add(this, &TutorialController::OnDragDone);
    co_await ShowDragHint({.start = booster->Object(),
                           .handTarget = placement->tile,
                           .arrowsOver = dropTiles,
                           .targets = targets,
                           .isHeld = [booster] { return booster->IsDragging(); }});
    booster->OnBoosterUsed.Remove(this, &TutorialController::OnDragDone);
    booster->ClearHintCell();
    booster->Interactable = false;
    ChangeOverlayAlpha(1, QUICK_OVERLAY_FADE_TIME, {booster});
    co_await WatchMove(CellsOf(targets), {}, isLast);
}

/// What is hit stays in the light until the move is over, and so does whoever collects it. A combo or a
/// random booster hits other tiles than those that were shown. With `staysLight` they wait there until all is
/// light.
Routine TutorialController::WatchMove(std::vector<engine::ivec3> litCells, std::string animalKey,
                                      bool staysLight) {
    Lift({requirementsCharacter}, QUICK_OVERLAY_FADE_TIME);
    while (level->IsMoveUnderWay() || requirementsCharacter->IsCollectingHitParticles()) {
        for (const auto& tile : tilesController->GetAllTiles()) {
            if (!tile->IsTargeted() || std::ranges::count(litCells, tile->Cell())) continue;
            litCells.push_back(tile->Cell());
            Lift({tile}, QUICK_OVERLAY_FADE_TIME);
        }
        co_await engine::NextFrame;
    }
    if (staysLight) co_return;

    // Tiles that came where others burst are as light as those were.
    const TileList tiles = GetTutorialTiles(litCells);
    Objects lit(tiles.begin(), tiles.end());
    lit.emplace_back(level->TryGetAnimal(animalKey));
    AddNewTutorialObjects(lit, 0);
    lit.emplace_back(requirementsCharacter);
    ChangeOverlayAlpha(1, QUICK_OVERLAY_FADE_TIME, lit);
    co_await engine::Seconds(QUICK_OVERLAY_FADE_TIME);
}

// --- new enemies -------------------------------------------------------------------------------------------

void TutorialController::PrepareForTileIntroduction(Tiles::TileBase& tile) {
    tilesController->PrepareForTileIntroduction(tile);
}

void TutorialController::IntroduceTiles(TileList tiles, Action callback) {
    TryInitMaterials();
    Run(PlayIntroductions(std::move(tiles), std::move(callback)));
}

Routine TutorialController::PlayIntroductions(TileList tiles, Action callback) {
    AddNewTutorialObjects(GetTutorialObjects());
    Lift({tiles.begin(), tiles.end()}, 0);
    ShowOverlay(DEFAULT_OVERLAY_FADE_TIME);
    co_await engine::Seconds(DEFAULT_OVERLAY_FADE_TIME);

    skipUILayer->EnableLayer(true);
    skipUILayer->OnSkip.Add(this, &TutorialController::Skip);
    for (const auto& tile : tiles) {
        isSkipped = false;
        engine::Answer<> introduced;
        tilesController->IntroduceTile(*tile, introduced, [this] { return isSkipped; });
        co_await introduced;
    }
    skipUILayer->OnSkip.Remove(this, &TutorialController::Skip);
    skipUILayer->EnableLayer(false);

    HideOverlay(QUICK_OVERLAY_FADE_TIME);
    co_await engine::Seconds(QUICK_OVERLAY_FADE_TIME);
    ClearTutorialObjects();
    callback();
}

}
