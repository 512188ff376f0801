#pragma once
#include "tessary/frame/ui/buttons/AnimatableButton.h"
#include "tessary/hexgame/presentation/tutorial/ITutorialObject.h"

namespace engine {
class Image;
}

namespace Tessary::HexGame {

class PauseButton : public Shared::UI::AnimatableButton, public ITutorialObject {
public:
    void SetAsTutorialObject(TutorialController& tutorialController) override;
    float GetTutorialOverlayAlpha() const override { return tutorialOverlayAlpha; }
    void SetCustomTutorialOverlayAlpha(float alpha) override;
    void RemoveAsTutorialObject() override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> tutorialOverlay;
    float tutorialOverlayAlpha = 0;
};

}
