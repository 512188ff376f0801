#pragma once
#include <vector>

#include "engine/drawing/Texture.h"
#include "engine/objects/Pool.h"
#include "engine/objects/routines/Tween.h"
#include "quillory/club/controls/inputs/SwipeDetector.h"
#include "quillory/club/games/carousel/ImageCarouselChildView.h"

namespace Quillory::Subscription::UI {

class BasicButton;

/// Shows the screenshots of a game one by one, as large as there is room. A swipe brings the next one.
class GamesTabImageCarouselView : public engine::Component {
public:
    /// Opens with one of the screenshots in the middle, or stays closed without any. They belong to the
    /// caller.
    void Setup(const std::vector<Ref<engine::Texture>>& screenshots, int initialIndex);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDisable() override;

private:
    void Dispose();
    void OnSwiped(SwipeDirection direction);
    void TryScrollTo(int newIndex);
    void ScaleToFocus();

    Ref<BasicButton> closeButton;
    Ref<ImageCarouselChildView> childViewPrefab;
    /// As wide as the room for the pictures.
    Ref<engine::SceneObject> dynamicContainer;
    /// What slides.
    Ref<engine::SceneObject> contentHolder;
    Ref<SwipeDetector> swipeDetector;
    float focusedViewScale = 1;
    float unfocusedViewScale = 0.8f;
    float spacing = 40;
    /// Kept free on each side of a picture.
    float horizontalPadding = 150;
    float animTime = 0.5f;
    std::vector<Ref<ImageCarouselChildView>> views;
    engine::Pool<ImageCarouselChildView> pictures;
    int focusedViewID = 0;
    engine::TweenSlot sliding;
};

}
