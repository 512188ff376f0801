#include "quillory/club/layout/SizeLeftObjectPicker.h"

#include "engine/ui/layout/Fitters.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SimpleLayout.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<SizeLeftObjectPicker> registered{"SizeLeftObjectPicker"};
}

void SizeLeftObjectPicker::ObjectToShow::Fields(engine::FieldVisitor& field) {
    field("rectHolder", rectHolder);
    field("rectFit", rectFit);
}

void SizeLeftObjectPicker::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
    field("adjustSizeUsingScale", adjustSizeUsingScale);
    field("additionalRemoveSize", additionalRemoveSize);
    field("usedItems", usedItems);
    field("objectToShows", objectToShows);
}

float SizeLeftObjectPicker::ObjectToShow::NeededHeight() const {
    const auto* fitter = rectHolder->Find<engine::AspectFitter>();
    const float height = fitter ? WidthOf(*rectFit) / fitter->ratio : HeightOf(*rectFit);
    return height * rectFit->LocalScale().y;
}

float SizeLeftObjectPicker::HeightLeft() {
    float left = HeightOf(*holder);
    for (const auto& item : usedItems) {
        left -= HeightOf(*item) * (adjustSizeUsingScale ? item->LocalScale().y : 1);
        auto* layout = item->Find<SimpleVerticalLayout>();
        if (!layout || std::find(followed.begin(), followed.end(), item) != followed.end()) continue;
        followed.push_back(item);
        // Also while it is switched off, as long as it lives.
        layout->OnSizeChanged.Add(this, &SizeLeftObjectPicker::Setup);
    }
    return left - additionalRemoveSize;
}

void SizeLeftObjectPicker::Setup() {
    const float left = HeightLeft();
    auto shown = std::find_if(objectToShows.begin(), objectToShows.end(),
                              [=](const ObjectToShow& object) { return left > object.NeededHeight(); });
    if (shown == objectToShows.end()) --shown;
    for (auto object = objectToShows.begin(); object != objectToShows.end(); ++object)
        object->rectHolder->SetActive(object == shown);
}

}
