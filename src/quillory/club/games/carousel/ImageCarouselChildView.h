#pragma once
#include "quillory/Quillory.h"

namespace engine {
class RawImage;
class Texture;
}

namespace Quillory::Subscription::UI {

/// One picture of the carousel.
class ImageCarouselChildView : public engine::Component {
public:
    engine::SceneObject& Root() const { return *root; }

    /// As high as preferred, or lower so that its width keeps to the limit.
    void Setup(engine::Texture& texture, float preferredHeight, float maxWidth);
    void Dispose();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SceneObject> root;
    Ref<engine::RawImage> image;
};

}
