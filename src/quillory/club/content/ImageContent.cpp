#include "quillory/club/content/ImageContent.h"

#include "engine/ui/Image.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/links/LinkOpener.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ImageContent> registered{"ImageContent"};

constexpr engine::Color WHITE{1, 1, 1};
/// Of the place while the picture is on its way, as under a film.
constexpr engine::Color PLACE{0.894f, 0.847f, 0.984f};
}

void ImageContent::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("image", image);
    field("link", link);
    field("dynamicSize", dynamicSize);
}

void ImageContent::Setup(const std::string& file, const std::string& urlLink, bool isDynamic) {
    Dispose();
    size = SubscriptionAssetLoader::SizeOf(file);
    link = urlLink;
    dynamicSize = isDynamic;
    image->SetColor(PLACE);
    image->SetEnabled(HasPlace());
    OnUpdate();
    if (!file.empty()) Read(file);
}

Task<> ImageContent::Read(std::string file) {
    const auto isWanted = [self = Ref(*this), wanted = number] { return self && self->number == wanted; };
    // Somebody may still be reading it for a page that has gone.
    while (SubscriptionAssetLoader::IsLoading(file)) {
        co_await NextFrame;
        if (!isWanted()) co_return;
    }
    engine::Texture* const picture = co_await SubscriptionAssetLoader::LoadTextureAsync(file);
    if (!isWanted()) {
        if (picture) picture->Destroy();
    } else if (picture) {
        Show(*picture);
    } else if (HasPlace()) {
        Dispose();
        OnDamaged();
    }
}

void ImageContent::Show(engine::Texture& picture) {
    constexpr float APPEARING = 0.2f;
    texture = &picture;
    image->SetSprite(engine::Sprite::FromTexture(picture));
    appearing = engine::Tween::Tint(*image, WHITE, APPEARING);
}

void ImageContent::OnUpdate() {
    if (!size || !dynamicSize) return;
    const engine::vec2 shape(*size);
    const float width = WidthOf(*root);
    ResizeTo(*root, {width, width / shape.x * shape.y});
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
    size = {};
    ++number;
    if (!image) return;
    appearing.Cancel();
    image->SetSprite({});
    image->SetEnabled(false);  // without a sprite it would be a sheet
}

void ImageContent::OnDestroy() {
    Dispose();
}

}
