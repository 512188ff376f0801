#include "quillory/club/content/VideoContent.h"

#include "engine/ui/Image.h"
#include "engine/video/VideoPlayer.h"
#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/content/RendererExtensions.h"
#include "quillory/club/content/RenderTextureExtensions.h"
#include "quillory/club/content/VideoControlsBar.h"
#include "quillory/club/controls/inputs/Switches.h"
#include "quillory/club/controls/waiting/LoadingIndicatorController.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/ScreenShape.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<VideoContent> registered{
    engine::Registered<VideoContent>("VideoContent")
        .Calls("PlayVideo", &VideoContent::PlayVideo)
        .Calls("PauseVideo", &VideoContent::PauseVideo)
        .Calls("StopVideo", &VideoContent::StopVideo)
        .Calls("TogglePlayVideo", &VideoContent::TogglePlayVideo)
        .Calls("OnClickableAreaClicked", &VideoContent::OnClickableAreaClicked)};
}

void VideoContent::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("videoPlayer", videoPlayer);
    field("videoRawImage", videoRawImage);
    field("centerButtonToggleSprite", centerButtonToggleSprite);
    field("videoControlsBar", videoControlsBar);
    field("loadingIndicator", loadingIndicator);
    field("hideVideoControlsBarAfter", hideVideoControlsBarAfter);
    field("defaultMobileHeight", defaultMobileHeight);
    field("defaultTabletHeight", defaultTabletHeight);
}

// --- its life ----------------------------------------------------------------------------------------------

void VideoContent::OnWake() {
    videoPlayer->isLooping = true;
}

void VideoContent::OnEnable() {
    isDamaged = false;
    mutedManually = !IndicatorManager::GetController(IndicatorType::Sounds).Value();
    Listen(videoPlayer->OnError, &VideoContent::ReceivedError);
    Listen(videoPlayer->OnStarted, &VideoContent::FitToFilm);
    videoControlsBar->ShowFor(hideVideoControlsBarAfter);
    OnUpdate();
    if (!videoPlayer->Address().empty()) videoPlayer->Play();
}

void VideoContent::OnUpdate() {
    if (isLent) return;
    const bool isPlaying = videoPlayer->IsPlaying();
    ShowLoading(!isPlaying && !isDamaged);
    videoControlsBar->Object().SetActive(!isDamaged);

    const bool isPartiallyVisible = RendererExtensions::IsPartiallyVisible(videoRawImage->Object());
    videoPlayer->isMuted = mutedManually || !isPartiallyVisible;
    gameSounds.Set(isPlaying && !videoPlayer->isMuted);

    centerButtonToggleSprite->Object().SetActive(isPlaying);
    centerButtonToggleSprite->SetState(mutedManually);
    videoControlsBar->Follow(isPlaying, hideVideoControlsBarAfter);

    FitToFilm();
    videoRawImage->SetEnabled(isPlaying);
}

void VideoContent::OnDisable() {
    isLent = false;
    if (videoPlayer) videoPlayer->Stop();
    gameSounds.Set(false);
}

void VideoContent::OnDestroy() {
    Dispose();
}

// --- the film ----------------------------------------------------------------------------------------------

void VideoContent::Setup(const std::string& videoURL) {
    if (videoURL == videoPlayer->Address()) return;
    videoPlayer->SetAddress(videoURL);
    isDamaged = false;
    if (!IsRunning()) return;
    PlayVideo();
    OnUpdate();
}

void VideoContent::ShowLoading(bool isLoading) {
    if (!isLoading) {
        if (!loadingIndicator->IsDisabling()) loadingIndicator->InstantDisable();
    } else if (!loadingIndicator->Object().IsActive()) {
        loadingIndicator->Enable();
    }
}

void VideoContent::FitToFilm() {
    const engine::ivec2 size = videoPlayer->Size();
    if (size.x <= 0 || size.y <= 0) {
        constexpr float WIDE = 16.0f / 9;
        const float height = ScreenShape::TabletMode() ? defaultTabletHeight : defaultMobileHeight;
        return ResizeTo(*root, {WidthOf(*root), height > 0 ? height : WidthOf(*root) / WIDE});
    }
    const engine::vec2 shape(size);
    ResizeTo(*root, {WidthOf(*root), WidthOf(*root) / shape.x * shape.y});
    if (videoRT && videoRT->Size() == size) return;
    Dispose();
    videoRT = RenderTextureExtensions::CreateNewOptimalRenderTexture(size);
    videoPlayer->SetTarget(videoRT.Get());
    videoRawImage->SetTexture(videoRT.Get());
}

void VideoContent::Dispose() {
    if (videoRawImage) videoRawImage->SetTexture(nullptr);
    if (videoPlayer) videoPlayer->SetTarget(nullptr);
    if (videoRT) videoRT->Destroy();
    videoRT = nullptr;
}

void VideoContent::ReceivedError(const std::string& message) {
    QuilLogger::LogError("Video player received error: " + message);
    SubscriptionAssetLoader::OnUnreadable(videoPlayer->Address());
    isDamaged = true;
}

engine::VideoPlayer& VideoContent::Lend() {
    isLent = true;
    gameSounds.Set(false);
    return *videoPlayer;
}

void VideoContent::TakeBack() {
    if (!isLent) return;
    isLent = false;
    PlayVideo();
}

// --- its controls ------------------------------------------------------------------------------------------

void VideoContent::PlayVideo() {
    if (!videoPlayer->IsPlaying()) videoPlayer->Play();
}

void VideoContent::PauseVideo() {
    if (videoPlayer->IsPlaying()) videoPlayer->Pause();
}

void VideoContent::StopVideo() {
    videoPlayer->Stop();
}

void VideoContent::TogglePlayVideo() {
    videoPlayer->IsPlaying() ? PauseVideo() : PlayVideo();
}

void VideoContent::OnClickableAreaClicked() {
    videoControlsBar->ShowFor(hideVideoControlsBarAfter);
    mutedManually = !mutedManually;
}

}
