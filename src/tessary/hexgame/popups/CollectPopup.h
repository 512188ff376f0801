#pragma once
#include <map>

#include "tessary/hexgame/rules/levels/CustomCellTileType.h"
#include "tessary/hexgame/rules/TileColorLogic.h"
#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Sprite;
}
namespace Tessary::Collection {
class DollhouseRoomKapIconDataList;
}
namespace Tessary::HexGame::Tiles {
class TileData;
}

namespace Tessary::HexGame {

class CollectPopupBoosterButton;
class CollectPopupBoosterPanel;
class CollectPopupPuzzleItem;
class CollectPopupRequirementsItem;
struct CollectPopupGoal;

/// Tells at the start of a level what there is to collect, and offers boosters for it.
class CollectPopup : public Shared::UI::PopupBase {
public:
    using CustomTileCount = std::map<Tiles::CustomCellTileType, int>;

    /// For the room of the level. It may have no icons.
    void SetReferences(Asset<Collection::DollhouseRoomKapIconDataList> newIconDataList,
                       Asset<Tiles::TileData> newTileData,
                       engine::Callback<CollectPopupBoosterButton*> onBoosterClicked);

    // One of these at each start. `closeCallback` comes once, when the child closes the popup.
    void Init(const Tiles::ColorCount& colorCount, Action closeCallback, bool showBoosterPanel);
    void Init(const CustomTileCount& customTileCount, Action closeCallback, bool showBoosterPanel);
    void Init(Asset<engine::Sprite> puzzleSprite, int puzzlePiecesCount, Action closeCallback,
              bool showBoosterPanel);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void ShowGoals(const std::vector<CollectPopupGoal>& goals, Action newCloseCallback,
                   bool showBoosterPanel);
    /// True for the divided one.
    bool SetPopup(bool showBoosterPanel, bool showPuzzle);
    void TryShowBoosterPanel(bool show);
    void HideBoosterPanel();
    void SetCloseCallback(Action newCloseCallback);
    void OnClosed();
    void OnBuyBooster(CollectPopupBoosterButton* boosterButton) { onBuyBooster(boosterButton); }

    Ref<SceneObject> fullPopup;
    Ref<CollectPopupRequirementsItem> requirementsItem;
    Ref<CollectPopupPuzzleItem> puzzleItem;
    /// Goals and boosters side by side.
    Ref<SceneObject> dividedPopup;
    Ref<CollectPopupRequirementsItem> requirementsItemDivided;
    Ref<CollectPopupPuzzleItem> puzzleItemDivided;
    /// Boosters have a panel of their own beside the popup, when the level asks for it. Otherwise the popup
    /// is divided as soon as there are any.
    bool initBoosterPanelOutside = false;
    Ref<CollectPopupBoosterPanel> boosterPanel;
    Ref<CollectPopupBoosterPanel> boosterPanelDivided;

    Asset<Collection::DollhouseRoomKapIconDataList> kapIconDataList;
    Asset<Tiles::TileData> tileData;
    engine::Callback<CollectPopupBoosterButton*> onBuyBooster;
    Action closeCallback;

    bool isBoosterPanelInitialized = false;
    /// Where the panel rests, and how large it was there.
    vec2 initBoosterPanelAnchoredPos{0};
    vec2 initBoosterPanelSize{0};
};

}
