#pragma once
#include "tessary/collection/view/kaps/CollectionKap.h"

namespace engine {
class Sprite;
}

namespace Tessary::Collection {

/// A large kap with a green button that calls the animal into the house.
class PreviewKap : public CollectionKap {
public:
    void Init(Asset<AnimalData> animal, Selected onSelected) override;
    void UpdateProgress() override;
    void EnableGreenButton(bool enable);

    void Fields(engine::FieldVisitor& field) override;

private:
    void UpdateGreenButtonIcon();

    Ref<SceneObject> greenButton;
    Ref<engine::Image> icon;
    Asset<engine::Sprite> houseIcon;
};

}
