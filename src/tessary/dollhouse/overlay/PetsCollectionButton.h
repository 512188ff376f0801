#pragma once
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace engine {
class Image;
}

namespace Tessary::Dollhouse {

/// Opens the collection. A dot says that something in it is new.
class PetsCollectionButton : public Shared::UI::AnimatableButton {
public:
    void ShowNewAnimalNotification(bool show);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> newAnimalNotificationRenderer;
};

}
