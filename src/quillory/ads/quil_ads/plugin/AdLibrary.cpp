#include "quillory/ads/quil_ads/plugin/AdLibrary.h"

#include "engine/files/Content.h"
#include "engine/native/Native.h"
#include "engine/settings/Settings.h"

using engine::Delay;
using engine::Task;
using HouseAds::Notice;

namespace QuilAdsPlugin {

namespace {

Format FormatOf(AdType type) {
    switch (type) {
        case AdType::Interstitial:
            return Format::Picture;
        case AdType::Playable:
            return Format::Playable;
        case AdType::Panel:
            return Format::Panel;
        default:
            return Format::Film;
    }
}

constexpr AdType allTypes[] = {AdType::Interstitial, AdType::InterstitialVideo, AdType::RewardedVideo,
                               AdType::Playable, AdType::Panel};

Happening HappeningOf(Notice notice) {
    switch (notice) {
        case Notice::Opened:
            return Happening::Opened;
        case Notice::Clicked:
            return Happening::Clicked;
        case Notice::Completed:
            return Happening::Completed;
        case Notice::Closed:
            return Happening::Closed;
        case Notice::Failed:
            return Happening::Error;
    }
    return Happening::Error;
}

/// Nothing is read of a film until somebody watches it: reading loads the libraries of films.
bool IsThere(const HouseAds::Creative& creative) {
    return creative.format != Format::Film ||
           std::filesystem::exists(engine::ContentFolder() / "films" / creative.shows);
}

}

void Receiver::Tell(Happening happening, const std::string& text) const {
    const std::string& operation = operations[static_cast<std::size_t>(happening)];
    if (!operation.empty()) engine::Native::Send(object, operation, text);
}

// --- loading -------------------------------------------------------------------------------------

Task<AdLibrary::Delivery> AdLibrary::Fetch(Format format, int timeout) {
    const double seconds = engine::Settings::Number("house_ads_load_seconds");
    const std::string answer = engine::Settings::Text("house_ads_answer");
    if (answer == "timeout" || (timeout > 0 && seconds > timeout)) {
        co_await Delay(timeout > 0 ? timeout : seconds);
        co_return Delivery{.failure = "TIMEOUT_ERROR: no answer in time"};
    }
    co_await Delay(seconds);
    if (answer == "error") co_return Delivery{.failure = "The server has answered with an error"};
    if (answer == "nofill") co_return Delivery{};

    const auto ad = ChooseAd(HouseAds::Catalogue::Packaged(), format, rules, chosen);
    if (!ad) co_return Delivery{};
    chosen.push_back(*ad);
    if (!IsThere(ad->creative)) co_return Delivery{.failure = ad->creative.shows + " is missing"};
    co_return Delivery{.ad = ad};
}

Task<> AdLibrary::Load(AdType type) {
    Slot& slot = slots[static_cast<std::size_t>(type)];
    if (std::exchange(slot.isLoading, true)) co_return;
    const Delivery delivery = co_await Fetch(FormatOf(type), settings.connectionTimeout);
    slot.isLoading = false;
    if (delivery.ad) {
        slot.ad = delivery.ad;
        ReceiverOf(type).Tell(Happening::Loaded, delivery.ad->creative.id);
    } else if (delivery.failure.empty()) {
        ReceiverOf(type).Tell(Happening::NoFill);
    } else {
        ReceiverOf(type).Tell(Happening::Error, delivery.failure);
    }
}

// --- the store -----------------------------------------------------------------------------------

void AdLibrary::Store::Add(Ad ad) {
    if (std::exchange(wasLastShown, false)) ads.pop_front();
    ads.push_back(std::move(ad));
}

std::optional<Ad> AdLibrary::Store::Take() {
    if (ads.empty()) return {};
    const Ad ad = ads.front();
    if (ads.size() > 1) {
        ads.pop_front();
    } else {
        wasLastShown = true;
    }
    return ad;
}

void AdLibrary::Start() {
    for (const Format format : {Format::Picture, Format::Film, Format::Playable, Format::Panel})
        KeepStore(format);
}

std::size_t AdLibrary::WantedInStore(Format format) const {
    const auto wanted = [&](bool isOn, int limit) {
        return isOn ? std::max(settings.keepsQueue ? std::min(limit, settings.queueLimit) : 1, 0) : 0;
    };
    switch (format) {
        case Format::Film:
            return wanted(settings.cachesVideo, settings.videoLimit);
        case Format::Panel:
            return wanted(settings.cachesPanel, settings.panelLimit);
        default:
            return wanted(settings.cachesStatic, settings.staticLimit);
    }
}

Task<> AdLibrary::KeepStore(Format format) {
    constexpr int ShortestPause = 1;
    Store& store = stores[static_cast<std::size_t>(format)];
    while (true) {
        int pause = settings.cacheIdleTimeout;
        if (store.Fresh() < WantedInStore(format)) {
            Delivery delivery = co_await Fetch(format, settings.cacheHandleTimeout);
            if (delivery.ad) {
                store.Add(std::move(*delivery.ad));
                for (const AdType type : allTypes)
                    if (FormatOf(type) == format) ReceiverOf(type).Tell(Happening::Cached);
            } else {
                pause = settings.cacheFailedTimeout;
            }
        }
        co_await Delay(std::max(pause, ShortestPause));
    }
}

// --- showing -------------------------------------------------------------------------------------

void AdLibrary::Show(AdType type) {
    const auto ad = std::exchange(slots[static_cast<std::size_t>(type)].ad, {});
    if (!ad) return ReceiverOf(type).Tell(Happening::Error, "No ad is loaded");
    Open(type, *ad);
}

void AdLibrary::ShowCached(AdType type) {
    const auto ad = stores[static_cast<std::size_t>(FormatOf(type))].Take();
    if (!ad) return ReceiverOf(type).Tell(Happening::Error, "No ad is in store");
    Open(type, *ad);
}

void AdLibrary::Open(AdType type, const Ad& ad) {
    /// So that whoever watched to the end sees that it was good for something.
    constexpr double SecondsOfJoy = 4;
    HouseAds::ScreenTime time;
    if (type == AdType::InterstitialVideo) {
        time = {settings.isVideoCloseable, static_cast<double>(settings.interstitialVideoDuration)};
    } else if (type == AdType::RewardedVideo) {
        time = {.isCloseable = settings.isVideoCloseable, .staysAfterwards = SecondsOfJoy};
    } else if (type == AdType::Playable) {
        time.staysAfterwards = SecondsOfJoy;
    }
    engine::NativeScreen::Show(std::make_shared<HouseAds::AdScreen>(
        HouseAds::Feature::Of(ad.creative), time, [this, type](Notice notice, const std::string& text) {
            ReceiverOf(type).Tell(HappeningOf(notice), text);
        }));
}

void AdLibrary::ShowPanel(bool isAnimated, engine::vec2 offset) {
    const Receiver& receiver = ReceiverOf(AdType::Panel);
    Slot& slot = slots[static_cast<std::size_t>(AdType::Panel)];
    if (!slot.ad) return receiver.Tell(Happening::Error, "No panel is loaded");
    if (panel) return;
    panel = HouseAds::AdPanel::Open(slot.ad->creative.shows, offset, isAnimated);
    panel->OnClick.Add(engine::Forever, [&receiver] { receiver.Tell(Happening::Clicked); });
    panel->OnClose.Add(engine::Forever, [this] { HidePanel(true); });
    receiver.Tell(Happening::Opened);
}

void AdLibrary::HidePanel(bool isAnimated) {
    if (panel) std::exchange(panel, nullptr)->Close(isAnimated);
}

}
