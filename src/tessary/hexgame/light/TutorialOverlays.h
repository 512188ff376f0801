#pragma once
#include "tessary/hexgame/light/ITutorialObject.h"
#include "tessary/Tessary.h"

namespace engine {
class Image;
}

namespace Tessary::HexGame {

/// Something on the canvas that a tutorial dims through images which lie over it.
class TutorialOverlays : public ITutorialObject {
public:
    void SetAsTutorialObject(LessonLight& light) override;
    float GetTutorialOverlayAlpha() const override { return tutorialOverlayAlpha; }
    void SetCustomTutorialOverlayAlpha(float alpha) override;
    void RemoveAsTutorialObject() override;

protected:
    /// Switched off outside tutorials.
    std::vector<Ref<engine::Image>> overlays;

private:
    float tutorialOverlayAlpha = 1;
};

}
