#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

/// The door of a fridge, which is in one state at a time.
class FridgeAnimatorController : public ItemAnimatorController {
public:
    bool IsFridgeBeingOpened() const { return door == Door::BeingOpened; }
    bool IsFridgeOpen() const { return door == Door::Open; }
    bool IsFridgeBeingClosed() const { return door == Door::BeingClosed; }
    bool IsFridgeClosed() const { return door == Door::Closed; }

    /// From the beginning, whatever the door does.
    void PlayOpenAnimation(Action callback = {});
    void PlayCloseAnimation(Action callback = {});
    /// Closed at once.
    void PlayIdleAnimation() override;
    /// What the cold sounds like.
    void PlayFreezeSfx();
    void StopFreezeSfx();

    void Fields(engine::FieldVisitor& field) override;

private:
    enum class Door { Closed, BeingOpened, Open, BeingClosed };

    std::string idleAnim;
    std::string openAnim;
    std::string openIdleAnim;
    std::string closeAnim;
    Sfx openSfx;
    Sfx closeSfx;
    Sfx freezeSfx;

    Door door = Door::Closed;
    KeptSound freezeSound;
};

}
