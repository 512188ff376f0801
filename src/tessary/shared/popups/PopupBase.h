#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Shared::UI {

class ButtonBase;

/// By which a screen finds its popups.
enum class PopupType {
    Collect,
    RefreshCount,
    Continue,
    GamePaused,
    LevelCompleted,
    LevelFailed,
    GetBooster,
    PetCollection,
    LevelReward,
    BuyKapPieces,
    UnknownTileBlock,
    RoomUnlock,
    BoosterCount
};

/// Pops up over a screen. Its `PopupsController` shows and hides it.
class PopupBase : public Component {
public:
    /// The close button was pressed. The controller hides the popup first; those who added themselves later
    /// come after it.
    Event<> OnClose;

    virtual void Show(float time);
    /// Its buttons take no taps while it shrinks away.
    virtual void Hide(float time);
    virtual void Close() { OnClose(); }
    void OnCloseButtonClick();

    UI::PopupType PopupType() const { return popupType; }
    /// May be nothing.
    Ref<ButtonBase> CloseButton() const { return closeButton; }
    void EnableCloseButton(bool enable);

    void Scale(vec3 target, float time, engine::Ease ease, Action callback);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    /// Its own size, or less on a screen that is too narrow for it.
    vec3 InitialScale() const;
    void TakeTaps(bool takes);

    UI::PopupType popupType = UI::PopupType::Collect;
    Ref<ButtonBase> closeButton;
    Asset<engine::AudioClip> popupShowSfx;
    float popupShowSfxVolume = 1;
    engine::TweenSlot scaleTweenId;
};

}
