#pragma once
#include "engine/events/Event.h"
#include "tessary/hexgame/light/ITutorialObject.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

/// A component that darkens in lessons, and with it everything below its object. What is a tutorial object
/// there itself has a light of its own.
class TutorialObject : public ITutorialObject {
public:
    void SetAsTutorialObject(LessonLight& newLight) override;
    float GetTutorialOverlayAlpha() const override { return tutorialOverlayAlpha; }
    void SetCustomTutorialOverlayAlpha(float alpha) override;
    void RemoveAsTutorialObject() override;

    /// Gives its light, as it is now, to what comes to it later.
    void ShareLight(const SceneObject& newcomer) const;

protected:
    /// From the first to the last of these calls, also while it is lifted.
    LessonLight* Light() const { return light.Get(); }
    /// Its own object, unless it names another one or nothing.
    virtual SceneObject* Darkened();

private:
    void ShowLight();

    Ref<LessonLight> light;
    engine::HandlerToken listening;
    float tutorialOverlayAlpha = 1;
};

}
