#include "quillory/club/films/FullscreenVideoPopup.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/video/VideoPlayer.h"
#include "quillory/club/content/RenderTextureExtensions.h"
#include "quillory/club/content/VideoContent.h"
#include "quillory/club/content/VideoControlsBar.h"
#include "quillory/club/controls/inputs/Switches.h"
#include "quillory/club/controls/waiting/LoadingIndicatorController.h"
#include "quillory/club/controls/waiting/ProgressBarView.h"

namespace Quillory::Subscription::Popups {

namespace {

const engine::Registered<FullscreenVideoPopup> registered{
    engine::Registered<FullscreenVideoPopup>("FullscreenVideoPopup")
        .Calls("TogglePlayVideo", &FullscreenVideoPopup::TogglePlayVideo)
        .Calls("ToggleMuteAudio", &FullscreenVideoPopup::ToggleMuteAudio)
        .Calls("ToggleFullscreen", &FullscreenVideoPopup::ToggleFullscreen)
        .Calls("OnClickableAreaClicked", &FullscreenVideoPopup::OnClickableAreaClicked)};
const engine::Registered<FullscreenVideoButton> registeredButton{
    engine::Registered<FullscreenVideoButton>("FullscreenVideoButton")
        .Calls("Open", &FullscreenVideoButton::Open)};

/// Such as "01:05". Hours are left out.
std::string MinutesAndSeconds(float seconds) {
    const int whole = static_cast<int>(seconds);
    const auto twoDigits = [](int number) {
        return std::string(number < 10 ? "0" : "") + std::to_string(number);
    };
    return twoDigits(whole / 60 % 60) + ":" + twoDigits(whole % 60);
}

}

void FullscreenVideoPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("videoPlayer", videoPlayer);
    field("videoRawImage", videoRawImage);
    field("videoRawImageFitter", videoRawImageFitter);
    field("timeText", timeText);
    field("playButtonToggleSprite", playButtonToggleSprite);
    field("soundButtonToggleSprite", soundButtonToggleSprite);
    field("fullscreenButtonToggleSprite", fullscreenButtonToggleSprite);
    field("centerPlayButtonToggleSprite", centerPlayButtonToggleSprite);
    field("progressBarView", progressBarView);
    field("videoControlsBar", videoControlsBar);
    field("loadingIndicatorController", loadingIndicatorController);
    field("hideVideoControlsBarAfter", hideVideoControlsBarAfter);
}

// --- coming ------------------------------------------------------------------------------------------------

void FullscreenVideoPopup::Open(const std::string& videoURL) {
    auto& popup = BringPopup<FullscreenVideoPopup>(GetPopupName("FullscreenVideoPopup"));
    popup.Setup(*popup.videoPlayer);
    popup.ShowAddress(videoURL);
}

FullscreenVideoPopup& FullscreenVideoPopup::Open(engine::VideoPlayer& existingPlayer) {
    auto& popup = BringPopup<FullscreenVideoPopup>(GetPopupName("FullscreenVideoPopup"));
    popup.Setup(existingPlayer);
    popup.ShowPlaying();
    return popup;
}

void FullscreenVideoPopup::OnWake() {
    ownPlayer = videoPlayer;
}

void FullscreenVideoPopup::Setup(engine::VideoPlayer& player) {
    videoPlayer = player;
    address = player.Address();
    Listen(player.OnEnded, &FullscreenVideoPopup::ToggleFullscreen);
    Listen(player.OnError, [this](const std::string&) { ToggleFullscreen(); });
    Listen(player.OnStarted, &FullscreenVideoPopup::Started);
    player.isMuted = false;
    videoRawImage->SetEnabled(false);
    loadingIndicatorController->Enable();
    centerPlayButtonToggleSprite->Object().SetActive(false);
    UpdateButtonsAndAudio();
    ShowTime();
    videoControlsBar->ShowFor(hideVideoControlsBarAfter);
}

void FullscreenVideoPopup::ShowAddress(const std::string& videoURL) {
    videoPlayer->SetAddress(videoURL);
    videoPlayer->Prepare();
    FadeIn();
}

void FullscreenVideoPopup::ShowPlaying() {
    if (!videoPlayer->IsPlaying()) return FadeIn();
    fullyOpened = true;
    Started();
}

void FullscreenVideoPopup::GoOnAlone() {
    ownPlayer->SetAddress(address);
    Setup(*ownPlayer);
    PlayVideo();
}

void FullscreenVideoPopup::FadeIn() {
    rootCanvasGroup->alpha = 0;
    sliding = engine::Tween::Fade(*rootCanvasGroup, 1, SLIDE_TIME,
                                  {.easing = engine::Ease::InOutSine, .onEnd = {this, [this] {
                                                                                    fullyOpened = true;
                                                                                    PlayVideo();
                                                                                }}});
}

void FullscreenVideoPopup::Started() {
    if (!videoPlayer->Target()) {
        ownPicture = UI::RenderTextureExtensions::CreateNewOptimalRenderTexture(videoPlayer->Size());
        videoPlayer->SetTarget(ownPicture.Get());
    }
    videoRawImage->SetTexture(videoPlayer->Target());
    videoRawImage->SetEnabled(true);
    Shape();
    loadingIndicatorController->InstantDisable();
    centerPlayButtonToggleSprite->Object().SetActive(true);
    UpdateButtonsAndAudio();
    ShowTime();
}

// --- playing -----------------------------------------------------------------------------------------------

void FullscreenVideoPopup::OnUpdate() {
    if (IsClosing()) return;
    if (!videoPlayer || !videoPlayer->IsRunning()) return GoOnAlone();

    const bool isPlaying = videoPlayer->IsPlaying();
    if (isPlaying) {
        if (UI::TimeFormatter::ShouldUpdateTimeString(previousTime, videoPlayer->PlaybackTime())) ShowTime();
        progressBarView->SetFillPercent(GetVideoProgressPercentage());
    }
    videoControlsBar->Follow(isPlaying, hideVideoControlsBarAfter);
    Shape();
}

float FullscreenVideoPopup::GetVideoProgressPercentage() const {
    const float length = videoPlayer->Length();
    return length > 0 ? videoPlayer->PlaybackTime() / length : 0;
}

void FullscreenVideoPopup::ShowTime() {
    previousTime = videoPlayer->PlaybackTime();
    timeText->SetText(MinutesAndSeconds(videoPlayer->PlaybackTime()) + " / " +
                      MinutesAndSeconds(videoPlayer->Length()));
    progressBarView->SetFillPercent(GetVideoProgressPercentage());
}

void FullscreenVideoPopup::Shape() {
    const engine::vec2 size(videoPlayer->Size());
    if (size.x > 0 && size.y > 0) videoRawImageFitter->ratio = size.x / size.y;
}

void FullscreenVideoPopup::UpdateButtonsAndAudio() {
    const bool isPlaying = videoPlayer->IsPlaying();
    playButtonToggleSprite->SetState(isPlaying);
    centerPlayButtonToggleSprite->SetState(isPlaying);
    soundButtonToggleSprite->SetState(videoPlayer->isMuted);
    fullscreenButtonToggleSprite->SetState(true);
    gameSounds.Set(isPlaying && !videoPlayer->isMuted);
}

// --- controls ----------------------------------------------------------------------------------------------

void FullscreenVideoPopup::OnClickableAreaClicked() {
    if (videoControlsBar->Shown()) {
        TogglePlayVideo();
    } else {
        videoControlsBar->ShowFor(hideVideoControlsBarAfter);
    }
}

void FullscreenVideoPopup::PlayVideo() {
    if (videoPlayer->IsPlaying()) return;
    videoPlayer->Play();
    UpdateButtonsAndAudio();
}

void FullscreenVideoPopup::PauseVideo() {
    if (!videoPlayer->IsPlaying()) return;
    videoPlayer->Pause();
    UpdateButtonsAndAudio();
}

void FullscreenVideoPopup::StopVideo() {
    videoPlayer->Stop();
    UpdateButtonsAndAudio();
}

void FullscreenVideoPopup::TogglePlayVideo() {
    videoPlayer->IsPlaying() ? PauseVideo() : PlayVideo();
}

void FullscreenVideoPopup::ToggleMuteAudio() {
    videoPlayer->isMuted = !videoPlayer->isMuted;
    UpdateButtonsAndAudio();
}

void FullscreenVideoPopup::ToggleFullscreen() {
    if (IsClosing()) return;
    StopVideo();
    Close();
}

// --- going -------------------------------------------------------------------------------------------------

void FullscreenVideoPopup::Close() {
    sliding.Cancel();  // at its end the film would start
    SubscriptionPopup::Close();
}

void FullscreenVideoPopup::OnDisable() {
    gameSounds.Set(false);
    SubscriptionPopup::OnDisable();
}

void FullscreenVideoPopup::OnDestroy() {
    if (videoRawImage) videoRawImage->SetTexture(nullptr);
    if (!ownPicture) return;
    if (videoPlayer && videoPlayer->Target() == ownPicture.Get()) videoPlayer->SetTarget(nullptr);
    ownPicture->Destroy();
}

// --- the way here ------------------------------------------------------------------------------------------

void FullscreenVideoButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("videoContent", videoContent);
}

void FullscreenVideoButton::Open() {
    UI::VideoContent* film = videoContent.Get();
    FullscreenVideoPopup::Open(film->Lend()).OnClosed.Add(film, &UI::VideoContent::TakeBack);
}

}
