#pragma once
#include <array>
#include <deque>
#include <mutex>

#include "quillory/ads/house_ads/AdScreen.h"
#include "quillory/ads/house_ads/Choice.h"

namespace HouseAds {

/// What the SDKs of outside networks have in common on a desktop: they load and show house ads, and call back
/// on a thread of their own.
class OutsideNetwork {
public:
    using Call = std::function<void()>;

    /// Exactly one of the two is called.
    engine::Task<> Load(Format format, Call loaded, Call failed);
    bool IsLoaded(Format format) const { return isLoaded[static_cast<std::size_t>(format)]; }
    void Show(Format format, std::function<void(Notice)> tell);
    /// In the order of asking, and never before this returns.
    void CallBack(Call call);

private:
    std::array<bool, 4> isLoaded{};
    std::vector<Ad> chosen;

    struct Calls {
        std::mutex mutex;
        std::deque<Call> waiting;
        bool isRunning = false;
    };
    std::shared_ptr<Calls> calls = std::make_shared<Calls>();
};

}
