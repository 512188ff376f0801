#include "tessary/hexgame/popups/CollectPopupItems.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<CollectPopupItem> registered{"CollectPopupItem"};
const engine::Registered<CollectPopupRequirementsItem> registeredRequirements{"CollectPopupRequirementsItem"};
const engine::Registered<CollectPopupPuzzleItem> registeredPuzzle{"CollectPopupPuzzleItem"};
}

// --- CollectPopupItem --------------------------------------------------------------------------------------

void CollectPopupItem::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("picture", picture);
    field("sign", sign);
    field("icon", icon);
    field("countText", countText);
}

void CollectPopupItem::Init(const CollectPopupGoal& goal) {
    picture->SetSprite(goal.picture);
    sign->SetColor(goal.iconColor);
    icon->SetSprite(goal.icon);
    sign->Object().SetActive(static_cast<bool>(goal.icon));
    countText->SetText(std::to_string(goal.count));
}

// --- CollectPopupRequirementsItem --------------------------------------------------------------------------

void CollectPopupRequirementsItem::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("gridLayoutGroup", gridLayoutGroup);
    field("collectPopupItemParent", collectPopupItemParent);
    field("collectPopupItemPrefab", collectPopupItemPrefab);
    field("scaleOfFew", scaleOfFew);
    field("scaleOfOneRow", scaleOfOneRow);
}

void CollectPopupRequirementsItem::Init(const std::vector<CollectPopupGoal>& goals) {
    while (!collectPopupItemParent->Children().empty())
        collectPopupItemParent->Children().back()->DestroyNow();
    std::vector<SceneObject*> items;
    for (const CollectPopupGoal& goal : goals) {
        CollectPopupItem& item = engine::Instantiate(*collectPopupItemPrefab, collectPopupItemParent.Get());
        item.Init(goal);
        items.push_back(&item.Object());
    }

    const std::size_t columns = gridLayoutGroup->columns;
    collectPopupItemParent->SetLocalScale(goals.size() <= 2         ? scaleOfFew
                                          : goals.size() <= columns ? scaleOfOneRow
                                                                    : 1);
    gridLayoutGroup->SetEnabled(true);
    engine::Layout::Rebuild(*collectPopupItemParent);
    gridLayoutGroup->SetEnabled(false);

    // A last row with free places stands in the middle, too.
    const std::size_t inLastRow = items.size() % columns;
    if (items.size() < columns || inLastRow == 0) return;
    const float step = gridLayoutGroup->cellSize.x + gridLayoutGroup->spacing.x;
    const vec2 shift(step * static_cast<float>(columns - inLastRow) / 2, 0);
    for (SceneObject* item : std::span(items).last(inLastRow))
        item->SetAnchoredPosition(item->Placement().anchoredPosition + shift);
}

// --- CollectPopupPuzzleItem --------------------------------------------------------------------------------

void CollectPopupPuzzleItem::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("puzzleImage", puzzleImage);
    field("puzzlePiecesCountText", puzzlePiecesCountText);
}

void CollectPopupPuzzleItem::Init(Asset<engine::Sprite> picture, int puzzlePiecesCount) {
    puzzleImage->SetSprite(std::move(picture));
    puzzlePiecesCountText->SetText("x" + std::to_string(puzzlePiecesCount));
}

}
