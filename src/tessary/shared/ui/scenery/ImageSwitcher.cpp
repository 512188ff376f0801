#include "tessary/shared/ui/scenery/ImageSwitcher.h"

#include "engine/time/Time.h"
#include "engine/ui/Image.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<ImageSwitcher> registered{"ImageSwitcher"};
}

void ImageSwitcher::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("image", image);
    field("images", images);
    field("timeInterval", timeInterval);
}

void ImageSwitcher::OnEnable() {
    Show(0);
}

void ImageSwitcher::OnUpdate() {
    timer += engine::Time::Delta();
    if (timer >= timeInterval) Show(index + 1);
}

void ImageSwitcher::Show(std::size_t newIndex) {
    timer = 0;
    if (images.empty()) return;
    index = newIndex % images.size();
    image->SetSprite(images[index]);
}

}
