#include "tessary/hexgame/light/TutorialObject.h"

#include "engine/drawing/DrawList.h"
#include "tessary/hexgame/light/LessonLight.h"

namespace Tessary::HexGame {

namespace {

void Darken(const SceneObject& object, const engine::Color& shade) {
    for (Component* component : object.Components())
        if (auto* drawn = dynamic_cast<engine::Shadable*>(component)) drawn->SetShade(shade);
    for (const SceneObject* child : object.Children())
        if (!child->Find<ITutorialObject>()) Darken(*child, shade);
}

}

SceneObject* TutorialObject::Darkened() {
    return &dynamic_cast<Component&>(*this).Object();
}

void TutorialObject::SetAsTutorialObject(LessonLight& newLight) {
    if (!light) listening = newLight.OnChanged.Add(this, &TutorialObject::ShowLight);
    light = newLight;
    ShowLight();
}

void TutorialObject::SetCustomTutorialOverlayAlpha(float alpha) {
    tutorialOverlayAlpha = alpha;
    if (light) ShowLight();
}

void TutorialObject::RemoveAsTutorialObject() {
    SetCustomTutorialOverlayAlpha(0);
    if (light) light->OnChanged.Remove(listening);
    light = nullptr;
    tutorialOverlayAlpha = 1;
}

void TutorialObject::ShareLight(const SceneObject& newcomer) const {
    engine::Color shade{0, 0, 0, 0};
    if (light) shade = light->OverlayColor();
    shade.a *= tutorialOverlayAlpha;
    Darken(newcomer, shade);
}

void TutorialObject::ShowLight() {
    if (const SceneObject* darkened = Darkened()) ShareLight(*darkened);
}

}
