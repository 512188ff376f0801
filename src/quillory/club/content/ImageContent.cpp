#include "quillory/club/content/ImageContent.h"

#include "engine/ui/Image.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/links/LinkOpener.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ImageContent> registered{"ImageContent"};
}

void ImageContent::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("image", image);
    field("link", link);
    field("dynamicSize", dynamicSize);
}

void ImageContent::Setup(engine::Texture* newTexture, const std::string& urlLink, bool isDynamic) {
    Dispose();
    texture = newTexture;
    if (texture) image->SetSprite(engine::Sprite::FromTexture(*texture));
    image->SetEnabled(newTexture != nullptr);  // without a sprite it would be a white sheet
    link = urlLink;
    dynamicSize = isDynamic;
}

void ImageContent::OnUpdate() {
    if (!texture || !dynamicSize) return;
    const engine::vec2 size(texture->Size());
    const float width = WidthOf(*root);
    ResizeTo(*root, {width, width / size.x * size.y});
}

void ImageContent::OnPointerClick(const engine::PointerEvent&) {
    if (!LinkOpener::IsWebAddress(link))
        return QuilLogger::Log("Image was clicked but url '" + link + "' was invalid.");
    LinkOpener::TryOpen(link, false);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
}

void ImageContent::Dispose() {
    if (texture) texture->Destroy();
    texture = nullptr;
    if (image) image->SetSprite({});
}

void ImageContent::OnDestroy() {
    Dispose();
}

}
