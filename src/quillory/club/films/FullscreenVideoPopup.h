#pragma once
#include "quillory/club/content/GameSoundsPause.h"
#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class AspectFitter;
class Label;
class RawImage;
class Texture;
class VideoPlayer;
}

namespace Quillory::Subscription::UI {
class LoadingIndicatorController;
class ProgressBarView;
class ToggleSprite;
class VideoContent;
class VideoControlsBar;
}

namespace Quillory::Subscription::Popups {

/// A film over the whole screen, with its controls. At its end it closes. While it is heard, the sounds of
/// the game wait.
class FullscreenVideoPopup : public SubscriptionPopup {
public:
    static void Open(const std::string& videoURL);
    /// Goes on with what plays in a page. The player is stopped when the popup closes.
    static FullscreenVideoPopup& Open(engine::VideoPlayer& existingPlayer);

    void PlayVideo();
    void PauseVideo();
    void StopVideo();
    void TogglePlayVideo();
    void ToggleMuteAudio();
    /// Leaves.
    void ToggleFullscreen();
    /// Brings the controls. When they are there, it pauses the film or lets it play on.
    void OnClickableAreaClicked();

    /// 0 to 1.
    float GetVideoProgressPercentage() const;

    void Close() override;
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void Setup(engine::VideoPlayer& player);
    void ShowAddress(const std::string& videoURL);
    void ShowPlaying();
    /// The page of a film that was handed over is gone: it is built anew when the screen is turned.
    void GoOnAlone();
    void FadeIn();
    void Started();
    void UpdateButtonsAndAudio();
    void ShowTime();
    void Shape();

    Ref<engine::VideoPlayer> videoPlayer;
    Ref<engine::RawImage> videoRawImage;
    Ref<engine::AspectFitter> videoRawImageFitter;
    Ref<engine::Label> timeText;
    Ref<UI::ToggleSprite> playButtonToggleSprite;
    Ref<UI::ToggleSprite> soundButtonToggleSprite;
    Ref<UI::ToggleSprite> fullscreenButtonToggleSprite;
    Ref<UI::ToggleSprite> centerPlayButtonToggleSprite;
    Ref<UI::ProgressBarView> progressBarView;
    Ref<UI::VideoControlsBar> videoControlsBar;
    Ref<UI::LoadingIndicatorController> loadingIndicatorController;
    float hideVideoControlsBarAfter = 3;

    Ref<engine::VideoPlayer> ownPlayer;
    /// Of what plays.
    std::string address;
    /// Seconds, as last shown.
    double previousTime = -1;
    /// Nothing when the film came with a picture.
    Ref<engine::Texture> ownPicture;
    UI::GameSoundsPause gameSounds;
};

/// Shows the film of a page over the whole screen, and lets it go on in its page afterwards.
class FullscreenVideoButton : public engine::Component {
public:
    void Open();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<UI::VideoContent> videoContent;
};

}
