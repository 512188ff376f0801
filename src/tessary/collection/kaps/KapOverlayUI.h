#pragma once
#include "engine/maths/Maths.h"
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Material;
}

namespace Tessary::Collection {

/// Lies over a kap of the tray, to grey it out or to dim it while something else is explained.
class KapOverlayUI : public Component {
public:
    void SetActive(bool active);
    void SetMaterial(Asset<engine::Material> material);
    /// A share of the overlay's own alpha. It has none before it was first switched on or off.
    void SetAlpha(float alpha);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> overlayImage;
    /// The overlay takes its shape. May be nothing.
    Ref<engine::Image> overlayImageToCopy;

    bool isInitialized = false;
    engine::Color initColor{0, 0, 0, 0};
};

}
