#pragma once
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
    /// Takes the texture over. Nothing shows nothing. With `dynamicSize` the height follows the picture's
    /// shape.
    void Setup(engine::Texture* texture, const std::string& urlLink, bool dynamicSize);
    /// Forgets the picture.
    void Dispose();

    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDestroy() override;

private:
    Ref<engine::SceneObject> root;
    Ref<engine::Image> image;
    Ref<engine::Texture> texture;
    std::string link;
    bool dynamicSize = true;
};

}
