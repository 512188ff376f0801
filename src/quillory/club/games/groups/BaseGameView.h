#pragma once
#include "quillory/club/catalogue/GamesTabGame.h"
#include "quillory/club/controls/buttons/BasicButton.h"

namespace engine {
class RawImage;
}

namespace Quillory::Subscription::UI {

/// A tile that shows one game of the catalogue. The catalogue owns the game and its pictures.
class BaseGameView : public engine::Component {
public:
    Event<BaseGameView&> Clicked;

    /// Nothing before the first `Setup`.
    GamesTabGame* Game() const { return game; }
    engine::SceneObject& Root() const { return *root; }

    virtual void Setup(GamesTabGame& shownGame);
    /// Lets go of the game's pictures.
    virtual void Dispose() {}
    virtual engine::vec2 PreferredSize() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

    Ref<engine::SceneObject> root;
    Ref<engine::RawImage> image;
    Ref<BasicButton> basicButton;

private:
    GamesTabGame* game = nullptr;
};

}
