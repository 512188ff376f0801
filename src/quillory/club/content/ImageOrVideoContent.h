#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Texture;
}

namespace Quillory::Subscription::UI {

class ImageContent;
class VideoContent;

/// A banner: a picture or a film.
class ImageOrVideoContent : public engine::Component {
public:
    /// Takes the picture over. One that has nothing to show disappears.
    void Setup(bool isImage, const std::string& videoURL, engine::Texture* image,
               const std::string& imageClickLink);
    void Dispose();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<VideoContent> videoContentController;
    Ref<ImageContent> imageContentController;
};

}
