#include "quillory/ads/house_ads/OutsideNetwork.h"

#include "engine/settings/Settings.h"
#include "engine/time/Threads.h"

namespace HouseAds {

engine::Task<> OutsideNetwork::Load(Format format, Call loaded, Call failed) {
    co_await engine::Delay(engine::Settings::Number("house_ads_load_seconds"));
    const bool hasAd = engine::Settings::Text("house_ads_answer") == "loaded";
    isLoaded[static_cast<std::size_t>(format)] = hasAd;
    CallBack(hasAd ? loaded : failed);
}

void OutsideNetwork::Show(Format format, std::function<void(Notice)> tell) {
    isLoaded[static_cast<std::size_t>(format)] = false;
    const auto ad = ChooseAd(Catalogue::Packaged(), format, {}, chosen);
    if (!ad) return CallBack([tell] { tell(Notice::Failed); });
    chosen.push_back(*ad);
    engine::NativeScreen::Show(std::make_shared<AdScreen>(
        Feature::Of(ad->creative), ScreenTime(),
        [this, tell](Notice notice, const std::string&) { CallBack([tell, notice] { tell(notice); }); }));
}

void OutsideNetwork::CallBack(Call call) {
    const std::lock_guard lock(calls->mutex);
    calls->waiting.push_back(std::move(call));
    if (std::exchange(calls->isRunning, true)) return;
    engine::RunInBackground([calls = calls] {
        while (true) {
            Call next;
            {
                const std::lock_guard lock(calls->mutex);
                calls->isRunning = !calls->waiting.empty();
                if (!calls->isRunning) return;
                next = std::move(calls->waiting.front());
                calls->waiting.pop_front();
            }
            next();
        }
    });
}

}
