#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Sprite;
}

namespace Tessary::Shared::UI {

/// Shows one picture after the other, from the first one on whenever it is switched on.
class ImageSwitcher : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void Show(std::size_t newIndex);

    Ref<engine::Image> image;
    std::vector<Asset<engine::Sprite>> images;
    float timeInterval = 1;
    std::size_t index = 0;
    float timer = 0;
};

}
