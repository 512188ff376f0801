#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Sprite;
}

namespace Tessary::Avatar {

/// The face of the child who was chosen.
class AvatarPortrait : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<engine::Image> image;
    Asset<engine::Sprite> boy;
    /// Also before a choice, as in the levels.
    Asset<engine::Sprite> girl;
};

}
