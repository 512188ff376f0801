#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Sprite;
}

namespace Tessary::HexGame {

struct KapsHolderSkin {
    Asset<engine::Sprite> capSprite;
    Asset<engine::Sprite> lidSprite;

    void Fields(engine::FieldVisitor& field);
};

/// Dresses the two ends of the tray, differently each time.
class KapsHolderSkins : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::Image> capImage;
    Ref<engine::Image> lidImage;
    std::vector<KapsHolderSkin> skins;
};

}
