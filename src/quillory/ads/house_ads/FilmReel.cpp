#include "quillory/ads/house_ads/FilmReel.h"

#include <algorithm>
#include <deque>
#include <mutex>

#include "engine/time/Threads.h"
#include "engine/video/VideoReader.h"

namespace HouseAds {

/// What both threads know.
struct FilmReel::Reading {
    explicit Reading(const std::string& file) : reader(file) {}

    engine::VideoReader reader;
    std::mutex mutex;
    bool isUnderWay = false;
    std::deque<engine::VideoPicture> pictures;
    std::vector<engine::VideoPicture> seen;
    double length = 0;
    std::optional<double> end;
    std::string failure;
};

FilmReel::FilmReel(const std::string& file) : reading(std::make_shared<Reading>(file)) {}

FilmReel::~FilmReel() {
    if (picture) picture->Destroy();
    reading->reader.Cancel();
    // Closing a film takes a while.
    engine::RunInBackground([closed = std::move(reading)] {});
}

double FilmReel::Length() const {
    const std::lock_guard lock(reading->mutex);
    return reading->length;
}

bool FilmReel::HasEnded() const {
    const std::lock_guard lock(reading->mutex);
    return reading->end && time >= *reading->end;
}

std::string FilmReel::Failure() const {
    const std::lock_guard lock(reading->mutex);
    return reading->failure;
}

void FilmReel::ReadOn() {
    constexpr std::size_t PicturesAhead = 8;
    if (reading->isUnderWay || reading->end || !reading->failure.empty() ||
        reading->pictures.size() >= PicturesAhead)
        return;
    reading->isUnderWay = true;
    engine::RunInBackground([reading = reading, request = engine::VideoRequest{
                                                    .time = time,
                                                    .pictureCount = PicturesAhead - reading->pictures.size(),
                                                    .seen = std::exchange(reading->seen, {})}]() mutable {
        std::shared_ptr<engine::VideoPiece> piece;
        std::string failure;
        try {
            piece = reading->reader.Read(std::move(request));
        } catch (const std::exception& error) {
            failure = error.what();
        }
        const std::lock_guard lock(reading->mutex);
        reading->isUnderWay = false;
        reading->failure = failure;
        if (!piece) return;
        std::ranges::move(piece->pictures, std::back_inserter(reading->pictures));
        reading->length = piece->length;
        reading->end = piece->end;
    });
}

void FilmReel::Show(engine::VideoPicture& shown) {
    if (picture) {
        picture->SwapPixels(shown.rgba);
        picture->Upload();
    } else {
        picture = engine::Texture::FromPixels("film", shown.size, shown.rgba);
    }
}

void FilmReel::Advance(double seconds) {
    const std::lock_guard lock(reading->mutex);
    auto& pictures = reading->pictures;
    const double next = time + seconds;
    const bool isLate = !reading->end && (pictures.empty() || pictures.back().time < next);
    if (isLate) {
        if (!pictures.empty()) time = std::max(time, pictures.back().time);
        soundNumber = 0;
    } else {
        time = reading->end ? std::min(next, *reading->end) : next;
        if (soundNumber == 0) soundNumber = engine::Mixer::NextNumber();
    }

    const auto future =
        std::ranges::find_if(pictures, [&](const auto& picture) { return picture.time > time; });
    if (future != pictures.begin()) {
        Show(*(future - 1));
        std::move(pictures.begin(), future, std::back_inserter(reading->seen));
        pictures.erase(pictures.begin(), future);
    }
    ReadOn();
}

std::vector<engine::HeardSound> FilmReel::Sound() const {
    if (soundNumber == 0 || HasEnded()) return {};
    return {{.number = soundNumber, .samples = reading->reader.Sound(), .time = time, .loops = true}};
}

}
