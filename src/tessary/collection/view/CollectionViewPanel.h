#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace Tessary::Collection {

/// Where the panel lies behind a tab.
struct CollectionViewPanelSettings {
    float posX = 0;
    float width = 0;

    void Fields(engine::FieldVisitor& field);
};

/// The panel behind the tabs' content. It slides from tab to tab and is never wider than the canvas.
class CollectionViewPanel : public Component {
public:
    /// Calls back when it has arrived, without time at once.
    void Set(const CollectionViewPanelSettings& newSettings, float time, Action callback);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    float Width() const;
    void Place(float posX, float width);

    /// That of the canvas around it, if nothing else was set.
    Ref<SceneObject> canvasRectTransform;
    Ref<SceneObject> rectTransform;
    vec2 canvasSize{0};
    CollectionViewPanelSettings settings;
    engine::TweenSlot sliding;
};

}
