#pragma once
#include "engine/drawing/Texture.h"
#include "quillory/Quillory.h"

namespace engine {
class RawImage;
}

namespace Quillory::Subscription::UI {

class BasicButton;
class ClickScaleAnimation;

/// A screenshot in the row of a game's page, or the place of one that is on its way.
class GameScreenshotView : public engine::Component {
public:
    /// Forgets its listeners with each screenshot.
    Event<GameScreenshotView&> Clicked;

    engine::SceneObject& Root() const { return *root; }
    engine::Texture* Screenshot() const { return screenshot.Get(); }

    /// The texture belongs to the tile from now on; without one it waits.
    void Setup(engine::Texture* newScreenshot);
    /// Destroys the screenshot and switches the tile off.
    void Dispose();
    /// In the screenshot's own shape.
    float PreferredWidth() const;
    engine::vec2 PreferredSize() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<engine::SceneObject> root;
    Ref<engine::RawImage> image;
    Ref<BasicButton> button;
    Ref<ClickScaleAnimation> clickScaleAnimation;
    Ref<engine::SceneObject> loadingAnimation;
    float defaultRootWidth = 500;
    Ref<engine::Texture> screenshot;
};

}
