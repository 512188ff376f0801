#include "quillory/club/content/ImageOrVideoContent.h"

#include "quillory/club/content/ImageContent.h"
#include "quillory/club/content/VideoContent.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ImageOrVideoContent> registered{"ImageOrVideoContent"};
}

void ImageOrVideoContent::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("videoContentController", videoContentController);
    field("imageContentController", imageContentController);
}

void ImageOrVideoContent::Setup(bool isImage, const std::string& videoURL, engine::Texture* image,
                                const std::string& imageClickLink) {
    Dispose();
    if (isImage) {
        imageContentController->Setup(image, imageClickLink, true);
    } else {
        videoContentController->Setup(videoURL);
    }
    videoContentController->Object().SetActive(!isImage);
    imageContentController->Object().SetActive(isImage);
    Object().SetActive(isImage ? image != nullptr : !videoURL.empty());
}

void ImageOrVideoContent::Dispose() {
    videoContentController->Dispose();
    imageContentController->Dispose();
}

}
