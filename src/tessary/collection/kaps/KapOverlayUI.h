#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
}

namespace Tessary::Collection {

/// Lies over a kap of the tray and greys it out.
class KapOverlayUI : public Component {
public:
    void SetActive(bool active);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> overlayImage;
    /// The overlay takes its shape. May be nothing.
    Ref<engine::Image> overlayImageToCopy;
};

}
