#pragma once
#include "tessary/Tessary.h"

namespace engine {
class GridLayout;
class Image;
class Label;
class Sprite;
}

namespace Tessary::HexGame {

/// One thing to collect.
struct CollectPopupGoal {
    /// The tile itself.
    Asset<engine::Sprite> picture;
    /// What kaps that hit it carry. Nothing in a room without icons, and for special tiles.
    Asset<engine::Sprite> icon;
    engine::Color iconColor;
    int count = 0;
};

class CollectPopupItem : public Component {
public:
    void Init(const CollectPopupGoal& goal);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> picture;
    /// The coloured sign on which the icon lies.
    Ref<engine::Image> sign;
    Ref<engine::Image> icon;
    Ref<engine::Label> countText;
};

/// All there is to collect, in rows.
class CollectPopupRequirementsItem : public Component {
public:
    void Init(const std::vector<CollectPopupGoal>& goals);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::GridLayout> gridLayoutGroup;
    Ref<SceneObject> collectPopupItemParent;
    Ref<CollectPopupItem> collectPopupItemPrefab;
    /// One or two goals stand larger.
    float scaleOfFew = 1;
    float scaleOfOneRow = 1;
};

/// The hidden picture, and in how many pieces it is.
class CollectPopupPuzzleItem : public Component {
public:
    void Init(Asset<engine::Sprite> picture, int puzzlePiecesCount);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> puzzleImage;
    Ref<engine::Label> puzzlePiecesCountText;
};

}
