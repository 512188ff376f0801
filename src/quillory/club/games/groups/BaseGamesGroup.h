#pragma once
#include <string>
#include <vector>

#include "engine/objects/Pool.h"
#include "engine/objects/routines/Tween.h"
#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/games/groups/BaseGameView.h"

namespace engine {
class Label;
class ScrollView;
}

namespace Quillory::Subscription::UI {

/// A row or grid of games under a header. It keeps its tiles for the next games, hides itself when it has
/// none, and slides once to show that there are more than fit.
class BaseGamesGroup : public engine::Component {
public:
    Event<BaseGamesGroup&> MoreGamesClicked;
    /// After the click was reported to the club's analytics.
    Event<BaseGameView&> GameClicked;

    GamesTabGroupType Type() const { return type; }
    engine::ScrollView& ScrollRect() const { return *scrollRect; }
    /// What is copied for each game, and for the icon of the group's own page.
    engine::SceneObject& GameViewPrefab() const { return *gameViewPrefab; }
    const Ref<engine::SceneObject>& IconViewPrefab() const { return iconViewPrefab; }
    std::string HeaderText() const;

    /// Takes the games that cannot be shown here out of the list. Call `Dispose` before the next `Setup`.
    virtual void Setup(std::vector<GamesTabGame*>& games, const std::string& headerText);
    virtual void Dispose();
    /// Ends the slide where it is. A finger on the group does the same.
    void StopAnimation() { preview.Cancel(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override;

    virtual bool GameAssetsValid(const GamesTabGame& /*game*/) const { return true; }

    GamesTabGroupType type = GamesTabGroupType::All;
    Ref<engine::ScrollView> scrollRect;
    Ref<engine::Label> header;
    Ref<BasicButton> moreGamesButton;
    Ref<engine::SceneObject> gameViewPrefab;
    Ref<engine::SceneObject> iconViewPrefab;
    /// Shown, in order.
    std::vector<Ref<BaseGameView>> views;

private:
    void OnTile(BaseGameView& view);
    void TryPlayPreview();
    void PutContentAt(engine::vec2 place);

    bool playPreviewAnimation = true;
    /// How far the preview slides.
    float animationPreviewSize = 500;
    bool horizontalAnimation = true;
    /// Once while the panel is open, not each time the group is shown.
    bool playAnimationOnce = false;
    bool animationPlayed = false;
    float animationStartPosition = 0;
    engine::TweenSlot preview;
    engine::HandlerToken resetAtClosing;
    engine::Pool<BaseGameView> tiles;
};

}
