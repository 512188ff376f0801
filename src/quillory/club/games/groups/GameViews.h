#pragma once
#include "quillory/club/games/groups/BaseGameView.h"

namespace engine {
class Image;
class Label;
}

namespace Quillory::Subscription::UI {

/// The game's icon with its title.
class StandardGameView : public BaseGameView {
public:
    void Setup(GamesTabGame& shownGame) override;
    void Dispose() override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> title;
    Ref<engine::Label> subtitle;
};

/// An entry of the single list, with a download button of its own.
class OneSelectionGameView : public StandardGameView {
public:
    Event<OneSelectionGameView&> ClickedDownload;

    void SetBackgroundColor(const engine::Color& color);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<engine::Image> background;
    Ref<BasicButton> downloadButton;
};

/// A large picture over the game's icon and title. It is as wide as the picture wants to be.
class PictureGameView : public BaseGameView {
public:
    void Setup(GamesTabGame& shownGame) override;
    void Dispose() override;
    engine::vec2 PreferredSize() const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    virtual engine::Texture* PictureOf(const GamesTabGame& shownGame) const = 0;
    /// What the picture fills from top to bottom.
    virtual const engine::SceneObject& Frame() const { return *imageHolder; }

    Ref<engine::SceneObject> imageHolder;
    Ref<engine::RawImage> icon;
    Ref<engine::Label> title;
    Ref<engine::Label> subtitle;
};

class NewGameView : public PictureGameView {
protected:
    engine::Texture* PictureOf(const GamesTabGame& shownGame) const override {
        return shownGame.NewGamesTexture.Get();
    }
};

class TopGameView : public PictureGameView {
protected:
    engine::Texture* PictureOf(const GamesTabGame& shownGame) const override {
        return shownGame.TopGamesTexture.Get();
    }
};

/// Tells what is new in a game.
class NewContentGameView : public PictureGameView {
public:
    void Setup(GamesTabGame& shownGame) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    engine::Texture* PictureOf(const GamesTabGame& shownGame) const override {
        return shownGame.NewContentTexture.Get();
    }
    const engine::SceneObject& Frame() const override;

private:
    /// Takes the colour that goes with the picture.
    Ref<engine::Image> bottomGroupBackground;
    Ref<engine::Label> imageTitle;
    Ref<engine::Label> imageDescription;
};

}
