#pragma once
#include "quillory/club/content/GameSoundsPause.h"
#include "quillory/Quillory.h"

namespace engine {
class RawImage;
class Texture;
class VideoPlayer;
}

namespace Quillory::Subscription::UI {

class LoadingIndicatorController;
class ToggleSprite;
class VideoControlsBar;

/// A film in a page, again and again. It is heard while it is on the screen, and the sounds of the game wait
/// meanwhile.
class VideoContent : public engine::Component {
public:
    /// A file or an address of the web. The same one again changes nothing.
    void Setup(const std::string& videoURL);
    /// Forgets the picture, not the film.
    void Dispose();

    void PlayVideo();
    void PauseVideo();
    void StopVideo();
    void TogglePlayVideo();
    /// A tap on the film: shows the controls, and switches its sound off or on.
    void OnClickableAreaClicked();

    /// Until `TakeBack`, somebody else shows the film and rules its player.
    engine::VideoPlayer& Lend();
    void TakeBack();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void ShowLoading(bool isLoading);
    void FitToFilm();
    void ReceivedError(const std::string& message);

    Ref<engine::SceneObject> root;
    Ref<engine::VideoPlayer> videoPlayer;
    Ref<engine::RawImage> videoRawImage;
    Ref<ToggleSprite> centerButtonToggleSprite;
    Ref<VideoControlsBar> videoControlsBar;
    Ref<LoadingIndicatorController> loadingIndicator;
    float hideVideoControlsBarAfter = 3;
    /// Until the film's size is known. 0 is the height of a wide film, so that what lies below stays in
    /// place.
    float defaultMobileHeight = 500;
    float defaultTabletHeight = 500;

    Ref<engine::Texture> videoRT;
    bool mutedManually = false;
    bool isLent = false;
    /// The film cannot be shown: its place stays empty, without a loading sign that would never go.
    bool isDamaged = false;
    GameSoundsPause gameSounds;
};

}
