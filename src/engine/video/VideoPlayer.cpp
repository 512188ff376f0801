#include "engine/video/VideoPlayer.h"

#include <algorithm>

#include "engine/authored/Fields.h"
#include "engine/drawing/Texture.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/Mixer.h"
#include "engine/time/Threads.h"
#include "engine/time/Time.h"
#include "engine/video/VideoReader.h"

namespace engine {

namespace {

const Registered<VideoPlayer> registered{"VideoPlayer"};

constexpr std::size_t PicturesAhead = 5;

/// Closing a connection can take a while, too.
std::shared_ptr<VideoReader> NewReader(const std::string& address) {
    return {new VideoReader(address),
            [](VideoReader* reader) { RunInBackground([reader] { delete reader; }); }};
}

}

void VideoPlayer::SetAddress(std::string newAddress) {
    Stop();
    address = std::move(newAddress);
}

void VideoPlayer::SetTarget(Texture* texture) {
    target = texture;
}

void VideoPlayer::Prepare() {
    if (reader || address.empty()) return;
    reader = NewReader(address);
    ReadOn(false);
}

void VideoPlayer::Play() {
    isWanted = true;
    if (end && time >= *end) Rewind();
    Prepare();
}

void VideoPlayer::Pause() {
    isWanted = false;
    isPlaying = false;
    soundNumber = 0;
}

void VideoPlayer::Stop() {
    Pause();
    if (reader) {
        reader->Cancel();
        // So much memory takes a while to give back.
        RunInBackground([pictures = std::exchange(pictures, {}), seen = std::exchange(seen, {})] {});
    }
    reader = nullptr;
    isReading = false;
    size = ivec2(0);
    length = 0;
    end.reset();
    time = 0;
}

void VideoPlayer::Rewind() {
    time = 0;
    end.reset();
    pictures.clear();
    soundNumber = 0;
    ReadOn(true);
}

Task<> VideoPlayer::ReadOn(bool fromStart) {
    isReading = true;
    const auto source = reader;
    VideoRequest request{.fromStart = fromStart,
                         .time = time,
                         .size = target ? target->Size() : ivec2(0),
                         .pictureCount = PicturesAhead - pictures.size(),
                         .seen = std::exchange(seen, {})};
    std::string error;
    try {
        const auto piece = co_await Background(
            [source, request = std::move(request)]() mutable { return source->Read(std::move(request)); });
        if (source != reader) co_return;  // stopped meanwhile
        std::move(piece->pictures.begin(), piece->pictures.end(), std::back_inserter(pictures));
        size = piece->size;
        length = piece->length;
        end = piece->end;
        isReading = false;
    } catch (const std::exception& reason) {
        if (source != reader) co_return;
        error = reason.what();
    }
    if (error.empty()) co_return;
    Stop();
    if (OnError.IsEmpty()) Log::Error("The video " + address + " cannot be played: " + error);
    OnError(error);
}

void VideoPlayer::OnUpdate() {
    if (isPlaying) {
        Advance();
    } else if (isWanted && (!pictures.empty() || end)) {
        isPlaying = true;
        OnStarted();
        Show();
    }
    if (reader && !isReading && !end && pictures.size() < PicturesAhead) ReadOn(false);
}

void VideoPlayer::Advance() {
    const double next = time + Time::UnscaledDelta();
    const bool isLate = !end && (pictures.empty() || pictures.back().time < next);
    if (!isLate) {
        time = next;
        if (soundNumber == 0) soundNumber = Mixer::NextNumber();
    } else {
        if (!pictures.empty()) time = pictures.back().time;
        soundNumber = 0;
    }
    Show();
    if (soundNumber && !isMuted)
        Mixer::Hear({.number = soundNumber, .samples = reader->Sound(), .time = time, .loops = true});

    if (!end || time < *end) return;
    if (isLooping) {
        Rewind();
    } else {
        Pause();
        time = *end;
    }
    OnEnded();
}

void VideoPlayer::Show() {
    const auto next =
        std::find_if(pictures.begin(), pictures.end(), [&](auto& picture) { return picture.time > time; });
    if (next == pictures.begin()) return;
    VideoPicture& shown = *(next - 1);
    // One that was read before the target changed is left out.
    if (target && target->Size() == shown.size) {
        target->SwapPixels(shown.rgba);
        target->Upload();
    }
    std::move(pictures.begin(), next, std::back_inserter(seen));
    pictures.erase(pictures.begin(), next);
}

void VideoPlayer::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("address", address);
    field("isLooping", isLooping);
    field("isMuted", isMuted);
}

void VideoPlayer::OnDisable() {
    Stop();
}

void VideoPlayer::OnPause(bool /*paused*/) {
    Mixer::Silence();
}

void VideoPlayer::OnQuit() {
    Stop();
}

}
