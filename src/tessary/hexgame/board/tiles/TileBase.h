#pragma once
#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/hexgame/light/TutorialObject.h"
#include "tessary/hexgame/rules/TileModel.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}

namespace Tessary::HexGame::Tiles {

class TileBase;
class TileBlockBase;
class TileLayerObjectBase;
class TileReferences;
class TileBoard;

using TileCallback = engine::Callback<TileBase*>;
/// Tiles to be looked at later, when some may be gone.
template <class T>
using TileList = std::vector<Ref<T>>;

/// How a tile comes to be seen.
enum class TileAnimType { None, FallIn, FadeIn, ScaleIn };

/// How and when a new tile comes to be seen: at once, unless told otherwise.
struct TileAppearance {
    TileAnimType type = TileAnimType::None;
    float delay = 0;
    float time = 0;
    /// Only of a tile that takes its time.
    Action onAppeared = {};
};

/// A tile of the board: what the rules know of it, and how it looks. Concrete tiles say what they are
/// (`InitTraits`) and how they react to hits; the rules themselves are in `TileModel`.
class TileBase : public Component,
                 public TileModel,
                 public ITutorialHighlightObject,
                 public TutorialObject,
                 public Quillory::IClickable {
public:
    /// What it is for the rules from now on.
    virtual TileTraits InitTraits() const = 0;

    /// Its tilt in degrees, and the order of its row if it has a cell.
    virtual void Preview(float rotation, std::optional<ivec3> cell = {});
    virtual void Init(TileBoard& newBoard, ivec3 cell);
    virtual void SetCell(ivec3 cell);
    /// Before the tiles of its row, but behind those in front of them.
    void SetBehindTileSortingOrder();
    TileBoard& Board() const { return *board; }

    /// Deals one hit: to its block if there is one, else to the tile. One of the two is called when the
    /// reaction has ended, `onDestroyed` just before the object goes.
    void Damage(TileCallback onDamaged, TileCallback onDestroyed);

    // --- blocks ----------------------------------------------------------------------------------
    /// Puts a copy of the template on the tile. Whether it may be there is for `CanBeBlocked` to say.
    TileBlockBase& SpawnTileBlock(const TileBlockBase& tileBlockPrefab);
    /// Nothing without a block.
    TileBlockBase* TryGetBlock() const;

    // --- markers ---------------------------------------------------------------------------------
    /// A kap or a booster in the child's hand points here, or no longer does.
    void SelectTileByUI(bool isSelected);
    /// Leaves the outline as it is.
    void ClearUISelection() { isSelectedByUI = false; }
    void TryDeselectTile(bool force);
    void ShowEnemyTarget(const engine::Color& color, float time);
    void HideEnemyTarget(float time);
    bool IsEnemyTargetShown() const override;

    // --- taps ------------------------------------------------------------------------------------
    /// Not what comes, goes or is about to be hit, and not in a lesson.
    bool CanClick() const override;
    void OnClickStart(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    // --- looks -----------------------------------------------------------------------------------
    bool IsAnimating() const { return isAnimating; }
    virtual void SetSpritesAlpha(float newAlpha);
    void SetTileColor(const engine::Color& color, float shadowAlpha, bool animate);
    void SetInitTileColor(bool animate);
    // Each with an easing of its own.
    void FallIn(vec3 startPos, vec3 endPos, float time, engine::TweenOptions options);
    void ScaleIn(float time, engine::TweenOptions options);
    void Fade(float startAlpha, float endAlpha, float time, engine::TweenOptions options);
    void FadeIn(float time, engine::TweenOptions options);
    void FadeOut(float time, engine::TweenOptions options);
    /// Trembles while a kap or a booster in the child's hand would hit it.
    void TriggerShakeAnimation(bool playAnimation);
    void SetShakeFraction(float fraction);

    /// Layers behind come right behind the tile's front part, layers in front right under those that stay on
    /// top.
    void AddLayerObject(engine::SpriteRenderer& renderer, bool inFront);
    void AddLayerObject(TileLayerObjectBase& layerObject, bool inFront);
    void RemoveLayerObject(engine::SpriteRenderer& renderer);
    void RemoveLayerObject(TileLayerObjectBase& layerObject);

    /// Stands for this kind of tile in goals and popups, at `IconScaleMultiplier`.
    Asset<engine::Sprite> GetIcon() const;
    float IconScaleMultiplier() const;
    TileReferences& References() const { return *tileReferences; }

    void DestroyTile();

    // --- tutorials -------------------------------------------------------------------------------
    void EnableHighlight(bool isHighlightEnabled) override;
    void SetHighlightAlpha(float newAlpha) override;
    void SetAsTutorialObject(LessonLight& light) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDestroy() override;

    /// Deals one hit to the tile itself.
    virtual void DamageTile(TileCallback onDamaged, TileCallback onDestroyed) = 0;
    /// A finger does it. A block on the tile answers in its place.
    virtual void Tickle();
    /// An appearance or a fade has ended.
    virtual void FinishAnimating(Action callback);

private:
    friend class TileBlockBase;

    /// Counts as animating from now until these options' end.
    engine::TweenOptions Animating(engine::TweenOptions options, engine::Ease easing);

    void ShowColors();
    void SetOrderOffset(int order);

    Ref<TileReferences> tileReferences;
    Ref<TileBoard> board;

    engine::Color initTileColor;
    /// Before it fades.
    engine::Color currentTileColor;
    engine::Color initShadowColor;
    float currentShadowAlpha = 1;
    float alpha = 1;
    Ref<SceneObject> initShadowParent;
    bool isSelectedByUI = false;
    bool isAnimating = false;
    /// The last one that was put on it; it may be gone from the rules while it still melts.
    Ref<TileBlockBase> tileBlock;
    engine::TweenSlot colorTweenId;
    engine::TweenSlot shakeTweenId;
    float shakeTime = 0;
};

/// Where they lie, in the same order.
std::vector<ivec3> CellsOf(const TileList<TileBase>& tiles);

}
