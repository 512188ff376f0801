#pragma once
#include <memory>

#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Canvas;
}

namespace Tessary::Dollhouse {

class DollhouseCameraController;
class DollhouseCanvas;
class DollhouseController;
class DollhouseTouchController;
class DollhouseTutorialController;
class ItemHintsManager;

/// The scene of the house: starts its parts in order, gives it fingers, music and the sound of the distance,
/// and lets the world rest while something covers it.
class DollhouseManager : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    // While something covers the house, it gets no fingers at all and is not heard.
    void OnUIShown();
    void OnUIHidden();
    void OnChangeInputState(bool isInputEnabled);
    void UpdateAudioSourceDistance(float zoomFraction);

    Ref<DollhouseCameraController> cameraController;
    Ref<DollhouseController> dollhouseController;
    Ref<ItemHintsManager> itemHintsManager;
    Ref<DollhouseTutorialController> tutorialController;
    Ref<DollhouseCanvas> canvas;
    /// With the camera.
    Ref<SceneObject> ear;
    /// Those that catch fingers, the first one first.
    std::vector<Ref<engine::Canvas>> touchedCanvases;
    Asset<engine::AudioClip> backgroundMusic;
    /// How far beyond the screen sounds are heard, over how close the camera is.
    vec2 sfxDistanceMinMax{0};
    engine::Curve sfxDistanceCurve;

    std::unique_ptr<DollhouseTouchController> touchController;
};

}
