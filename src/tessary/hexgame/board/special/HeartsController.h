#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class SpriteRenderer;
}

namespace Tessary::HexGame::Tiles {

/// One heart of an enemy: full, or the empty place of a lost one.
class Heart : public Component {
public:
    void SetUpHeart();
    /// False when it was lost before.
    bool TryRemoveHeart();
    bool IsRemoved() const { return isRemoved; }
    /// A lost heart keeps its colour.
    void SetAlpha(float alpha);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SpriteRenderer> heart;
    Ref<engine::SpriteRenderer> heartOverlay;
    bool isRemoved = false;
};

/// The row of hearts over an enemy: as many as it has lives.
class HeartsController : public Component {
public:
    int HeartsCount() const { return static_cast<int>(hearts.size()); }
    void InitHearts();
    /// The last one that is left. False when none is.
    bool TryRemoveHeart();

    void Show(float time);
    void Hide(float time);
    /// They throb: who hits here takes one of them. When it is urgent, they do so until `Show` or `Hide`.
    void Beckon(bool isUrgent = false);
    void SetSpritesAlpha(float alpha);

    void Fields(engine::FieldVisitor& field) override;

private:
    void UpdateHeartsPositions();

    std::vector<Ref<Heart>> hearts;
    /// Lies behind the hearts and is as wide as they are.
    Ref<engine::SpriteRenderer> heartsBar;
    /// Between the middles of two hearts.
    float spacingBetweenHearts = 0;
    float extraSpace = 0;
    engine::TweenSlot scaleTweenId;
};

}
