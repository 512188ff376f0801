#pragma once
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

/// A prop that a tap changes and the next one changes back.
class BackgroundItemWithStatesBase : public ClickableBackgroundItemBase {
public:
    bool IsClicked() const override { return isClicked; }
    void CancelItemClick() override { isClicked = false; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;
    void OnItemClicked() override;
    void PlayClickSfx() override;

    virtual void SetDefaultState() = 0;
    virtual void SetClickedState() = 0;
    virtual void SetNotClickedState() = 0;

private:
    void Leave();

    /// For the tap that changes it back.
    Asset<engine::AudioClip> resetClickSfx;
    /// Taps never change it back.
    bool alwaysSetToClick = false;
    /// It changes back by itself after so many seconds.
    bool autoClickStateExit = false;
    float clickStateExitTime = 0;
    // Either may be missing.
    Ref<engine::ParticleSystem> clickParticles;
    Ref<engine::ParticleSystem> unclickParticles;

    bool isClicked = false;
    float clickStateExitTimer = 0;
};

/// Nothing of it moves but its particles.
class GenericItemWithStates : public BackgroundItemWithStatesBase {
protected:
    void SetDefaultState() override {}
    void SetClickedState() override {}
    void SetNotClickedState() override {}
};

}
