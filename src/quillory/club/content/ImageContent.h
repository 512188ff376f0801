#pragma once
#include "engine/objects/routines/Tween.h"
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace engine {
class Image;
class Texture;
}

namespace Quillory::Subscription::UI {

/// A picture from the club's server that may lead to a page of the web.
class ImageContent : public engine::Component, public engine::IPointerClick {
public:
    /// Its place is there at once, and the picture as soon as another thread has read it. No file shows
    /// nothing. With `dynamicSize` the height follows the picture's shape.
    void Setup(const std::string& file, const std::string& urlLink, bool dynamicSize);
    /// Forgets the picture.
    void Dispose();
    bool HasPlace() const { return size.has_value(); }

    /// The picture that had a place cannot be shown.
    Event<> OnDamaged;

    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDestroy() override;

private:
    Task<> Read(std::string file);
    void Show(engine::Texture& picture);

    Ref<engine::SceneObject> root;
    Ref<engine::Image> image;
    Ref<engine::Texture> texture;
    std::optional<engine::ivec2> size;
    /// Of the picture that is wanted now.
    int number = 0;
    engine::TweenSlot appearing;
    std::string link;
    bool dynamicSize = true;
};

}
