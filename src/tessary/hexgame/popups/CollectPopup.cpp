#include "tessary/hexgame/popups/CollectPopup.h"

#include "engine/ui/layout/Layout.h"
#include "tessary/collection/kaps/KapIcons.h"
#include "tessary/collection/kaps/KapVisualsController.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/popups/CollectPopupBoosters.h"
#include "tessary/hexgame/popups/CollectPopupItems.h"

using Tessary::HexGame::Tiles::TileBase;

namespace Tessary::HexGame {

namespace {

const engine::Registered<CollectPopup> registered{"CollectPopup"};

constexpr float BOOSTER_PANEL_SHOW_TIME = 0.5f;
/// After the popup itself.
constexpr float BOOSTER_PANEL_SHOW_DELAY = 0.5f;

Asset<engine::Sprite> PictureOf(const TileBase* tile) {
    return tile ? tile->GetIcon() : nullptr;
}

}

void CollectPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("fullPopup", fullPopup);
    field("requirementsItem", requirementsItem);
    field("puzzleItem", puzzleItem);
    field("dividedPopup", dividedPopup);
    field("requirementsItemDivided", requirementsItemDivided);
    field("puzzleItemDivided", puzzleItemDivided);
    field("initBoosterPanelOutside", initBoosterPanelOutside);
    field("boosterPanel", boosterPanel);
    field("boosterPanelDivided", boosterPanelDivided);
}

void CollectPopup::OnEnable() {
    PopupBase::OnEnable();
    for (const auto& panel : {boosterPanel, boosterPanelDivided})
        Listen(panel->OnBoosterClicked, &CollectPopup::OnBuyBooster);
}

void CollectPopup::SetReferences(Asset<Collection::DollhouseRoomKapIconDataList> newIconDataList,
                                 Asset<Tiles::TileData> newTileData,
                                 engine::Callback<CollectPopupBoosterButton*> onBoosterClicked) {
    kapIconDataList = std::move(newIconDataList);
    tileData = std::move(newTileData);
    onBuyBooster = std::move(onBoosterClicked);
}

// --- what there is to collect ------------------------------------------------------------------------------

void CollectPopup::Init(const Tiles::ColorCount& colorCount, Action newCloseCallback, bool showBoosterPanel) {
    const auto& kapColors = *Collection::KapVisualsController::Instance;
    std::vector<CollectPopupGoal> goals;
    for (const auto& [color, count] : colorCount)
        goals.push_back({.picture = PictureOf(tileData->GetColorTilePrefab(color)),
                         .icon = kapIconDataList ? kapIconDataList->TryGetIcon(color) : nullptr,
                         .iconColor = kapColors.GetColor(color),
                         .count = count});
    ShowGoals(goals, std::move(newCloseCallback), showBoosterPanel);
}

void CollectPopup::Init(const CustomTileCount& customTileCount, Action newCloseCallback,
                        bool showBoosterPanel) {
    std::vector<CollectPopupGoal> goals;
    for (const auto& [tileType, count] : customTileCount)
        goals.push_back({.picture = PictureOf(tileData->GetCustomTilePrefab(tileType)), .count = count});
    ShowGoals(goals, std::move(newCloseCallback), showBoosterPanel);
}

void CollectPopup::ShowGoals(const std::vector<CollectPopupGoal>& goals, Action newCloseCallback,
                             bool showBoosterPanel) {
    const bool isDivided = SetPopup(showBoosterPanel, false);
    (isDivided ? requirementsItemDivided : requirementsItem)->Init(goals);
    SetCloseCallback(std::move(newCloseCallback));
}

void CollectPopup::Init(Asset<engine::Sprite> puzzleSprite, int puzzlePiecesCount, Action newCloseCallback,
                        bool showBoosterPanel) {
    const bool isDivided = SetPopup(showBoosterPanel, true);
    (isDivided ? puzzleItemDivided : puzzleItem)->Init(std::move(puzzleSprite), puzzlePiecesCount);
    SetCloseCallback(std::move(newCloseCallback));
}

void CollectPopup::SetCloseCallback(Action newCloseCallback) {
    OnClose.Remove(this, &CollectPopup::OnClosed);
    closeCallback = std::move(newCloseCallback);
    OnClose.Add(this, &CollectPopup::OnClosed);
}

void CollectPopup::OnClosed() {
    OnClose.Remove(this, &CollectPopup::OnClosed);
    closeCallback();
}

// --- layout ------------------------------------------------------------------------------------------------

bool CollectPopup::SetPopup(bool showBoosterPanel, bool showPuzzle) {
    std::vector<Asset<BoosterData>> boosters;
    if (initBoosterPanelOutside) {
        TryShowBoosterPanel(showBoosterPanel);
    } else {
        HideBoosterPanel();
        boosters = boosterPanelDivided->GetAvailableBoosters();
    }
    const bool isDivided = !boosters.empty();
    fullPopup->SetActive(!isDivided);
    dividedPopup->SetActive(isDivided);
    requirementsItem->Object().SetActive(!isDivided && !showPuzzle);
    puzzleItem->Object().SetActive(!isDivided && showPuzzle);
    requirementsItemDivided->Object().SetActive(isDivided && !showPuzzle);
    puzzleItemDivided->Object().SetActive(isDivided && showPuzzle);
    if (isDivided) boosterPanelDivided->Init(boosters);
    return isDivided;
}

void CollectPopup::TryShowBoosterPanel(bool show) {
    HideBoosterPanel();
    if (!show || !boosterPanel->TryInitBoosters()) return;

    // It grows from the edge at which it rests.
    SceneObject& panel = boosterPanel->Object();
    engine::Layout::Rebuild(panel);
    const float growth = panel.LocalRect().size.y - initBoosterPanelSize.y;
    panel.SetAnchoredPosition(initBoosterPanelAnchoredPos + vec2(0, growth / 2));
    boosterPanel->Show(BOOSTER_PANEL_SHOW_TIME, BOOSTER_PANEL_SHOW_DELAY);
}

void CollectPopup::HideBoosterPanel() {
    if (initBoosterPanelOutside && !std::exchange(isBoosterPanelInitialized, true)) {
        SceneObject& panel = boosterPanel->Object();
        engine::Layout::Rebuild(panel);
        initBoosterPanelAnchoredPos = panel.Placement().anchoredPosition;
        initBoosterPanelSize = panel.LocalRect().size;
    }
    boosterPanel->Hide(0);
}

}
