#include "quillory/club/games/carousel/ImageCarouselChildView.h"

#include "engine/ui/Image.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ImageCarouselChildView> registered{"ImageCarouselChildView"};
}

void ImageCarouselChildView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("image", image);
}

void ImageCarouselChildView::Setup(engine::Texture& texture, float preferredHeight, float maxWidth) {
    image->SetTexture(&texture);
    const engine::vec2 size(texture.Size());
    const float aspect = size.x / size.y;
    const float width = std::min(aspect * preferredHeight, maxWidth);
    root->SetRectSize({width, width / aspect});
}

void ImageCarouselChildView::Dispose() {
    image->SetTexture(nullptr);
    root->SetLocalScale(1);
}

}
