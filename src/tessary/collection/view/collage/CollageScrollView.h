#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Pool.h"
#include "tessary/collection/view/CollectionViewScrollViewBase.h"

namespace engine {
class AudioClip;
class Image;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
class PointerDownButton;
}

namespace Tessary::Collection {

class CollageEntry;

/// The Collage tab: one large picture with a piece for every animal. Those that have hatched since the last
/// visit are revealed one by one. The child can zoom in and out.
class CollageScrollView : public CollectionViewScrollViewBase {
public:
    bool IsInitialized() const override { return isInitialized; }
    void InitScrollView() override;
    void Show(bool resetScroll) override;
    void Hide() override;

    /// Some piece waits to be revealed.
    bool CanShowNotification() const;

    void AdjustCollageSizeToScreen();
    void HideButtons(float time);
    void ShowButtons(float time);
    void RefreshAllEntries();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    // While one button is held, the other one takes no taps.
    void OnZoomStart(Ref<Shared::UI::PointerDownButton> otherButton);
    void OnZoomEnd(Ref<Shared::UI::PointerDownButton> otherButton);
    /// In every frame: 1 comes nearer, -1 goes away.
    void IncrementZoom(int direction);
    float GetScaleBasedOnZoomFraction() const;

    /// Nothing for an animal without one.
    CollageEntry* FindPiece(std::string_view animalKey) const;
    void LiftWaitingPieces();
    void PutPiecesBack();
    Routine UnlockSequence();
    void Reveal(CollageEntry& piece);
    void SetFadeAlpha(float alpha);

    std::vector<Ref<CollageEntry>> collageEntries;
    /// The whole picture.
    Ref<SceneObject> collageEntryParent;
    float maxContentScale = 1;
    /// Dims the picture during a reveal.
    Ref<engine::Image> collageFadeMask;
    Ref<Shared::UI::AnimatableButton> closeButton;
    Ref<engine::ParticleSystem> unlockParticle;
    Asset<engine::AudioClip> unlockSound;
    /// How much larger the picture is at full zoom.
    float zoomScaleMultiplier = 2;
    // Shares of the whole zoom, in a frame.
    float zoomMinSpeed = 0.005f;
    float zoomMaxSpeed = 0.03f;
    /// What a second adds to them.
    float zoomIncrementSpeed = 0.02f;
    Ref<Shared::UI::PointerDownButton> zoomInButton;
    Ref<Shared::UI::PointerDownButton> zoomOutButton;

    bool isInitialized = false;
    std::map<std::string, Ref<CollageEntry>, std::less<>> collageEntryDict;
    /// Pieces that lie above the dimmed picture, by their places in it.
    std::map<int, Ref<CollageEntry>> liftedPieces;
    std::vector<std::string> collageUnlocksReady;
    engine::Pool<engine::ParticleSystem> unlockParticlePool{
        [](const engine::ParticleSystem& burst) { return !burst.IsPlaying(); }};
    RoutineHandle revealing;
    float targetContentScale = 1;
    float zoomFraction = 0;
    float zoomSpeed = 0;
};

}
