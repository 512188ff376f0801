#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

class ImageContent;
class VideoContent;

/// A banner: a picture or a film.
class ImageOrVideoContent : public engine::Component {
public:
    /// One that has nothing to show disappears.
    void Setup(bool isImage, const std::string& file, const std::string& imageClickLink);
    void Dispose();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<VideoContent> videoContentController;
    Ref<ImageContent> imageContentController;
};

}
