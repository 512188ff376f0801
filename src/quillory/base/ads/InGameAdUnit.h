#pragma once
#include "engine/maths/Maths.h"
#include "engine/objects/authored/DataAsset.h"
#include "quillory/Quillory.h"

namespace engine {
class Renderer;
}

namespace Quillory {

class AdService;

namespace InGameAds {

enum class RenderType { Video, Banner };

/// What kind of ad fits a surface.
class InGameAdUnitConfig : public engine::DataAsset {
public:
    engine::vec2 aspectRatio{16, 9};
    RenderType renderType = RenderType::Video;

    float AspectRatio() const { return aspectRatio.x / aspectRatio.y; }

    void Fields(engine::FieldVisitor& field) override;
};

}

/// On the object that marks a surface for ads: what draws it.
class PlaceholderReferences : public engine::Component {
public:
    /// The object's own, unless another one was set.
    engine::Renderer* Renderer();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Renderer> rendererComponent;
};

/// A surface in the scene that a network can draw ads on. While it is enabled, the networks know it, and it
/// has asked for an ad.
class InGameAdUnit : public engine::Component {
public:
    enum class State { Disabled, Enabled, ShowingAd };

    /// The surface was tapped.
    Event<Ref<InGameAdUnit>> InteractEvent;
    Event<Ref<InGameAdUnit>, bool> HandleClickStateChangedEvent;

    /// False when no network draws an ad here, or one does already.
    bool Show();
    /// For the network that draws.
    void SetShowing(AdService& service);
    void Reset();
    State CurrentState() const { return state; }

    void Interact();
    bool HandleClick() const { return handleClick; }
    void SetHandleClick(bool handles);

    engine::SceneObject* Placeholder() const { return placeholder.Get(); }
    InGameAds::RenderType AdRenderType() const { return config->renderType; }
    float AspectRatio() const { return config->AspectRatio(); }

    /// Taps are passed on.
    bool InteractableUnit = true;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void HidePlaceholder();

    Asset<InGameAds::InGameAdUnitConfig> config;
    Ref<engine::SceneObject> placeholder;
    bool deactivatePlaceholderRendererOnAwake = true;
    bool handleClick = true;
    Ref<AdService> activeService;
    State state = State::Disabled;
};

}
