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

void ImageOrVideoContent::OnWake() {
    Listen(imageContentController->OnDamaged, [this] { Object().SetActive(false); });
}

void ImageOrVideoContent::Setup(bool isImage, const std::string& file, const std::string& imageClickLink) {
    Dispose();
    if (isImage) {
        imageContentController->Setup(file, imageClickLink, true);
    } else {
        videoContentController->Setup(file);
    }
    videoContentController->Object().SetActive(!isImage);
    imageContentController->Object().SetActive(isImage);
    Object().SetActive(isImage ? imageContentController->HasPlace() : !file.empty());
}

void ImageOrVideoContent::Dispose() {
    videoContentController->Dispose();
    imageContentController->Dispose();
}

}
