#pragma once
#include <functional>

#include "engine/native/NativeScreen.h"
#include "quillory/ads/house_ads/Feature.h"

namespace engine {
class Image;
class Label;
}

namespace HouseAds {

/// What happens to an ad on the screen.
enum class Notice { Opened, Clicked, Completed, Closed, Failed };

/// The frame of an ad: how much is left of it, and the ways out.
class AdFrame : public engine::Component {
public:
    /// What the ad shows comes below this.
    engine::Ref<engine::SceneObject> place;
    engine::Ref<engine::SceneObject> countdown;
    engine::Ref<engine::Image> ring;
    engine::Ref<engine::Label> left;
    /// Leaves early.
    engine::Ref<engine::SceneObject> close;
    /// Takes its place when everything was watched.
    engine::Ref<engine::SceneObject> done;

    void Fields(engine::FieldVisitor& field) override;
};

/// When an ad can be left, and when it goes by itself. In seconds.
struct ScreenTime {
    /// Otherwise only when it is over.
    bool isCloseable = true;
    /// From here on it can be closed in any case; 0 for never.
    double closeableAfter = 0;
    /// So long it stays once it is over.
    double staysAfterwards = 0;
};

/// An ad over the whole screen. The game stands still under it, and its touches lead nowhere out of the game.
class AdScreen final : public engine::NativeScreen {
public:
    /// Hears of everything, the last thing being `Closed` or `Failed`, which comes with the reason.
    using Tell = std::function<void(Notice, const std::string&)>;

    AdScreen(std::unique_ptr<Feature> feature, const ScreenTime& time, Tell tell)
        : feature(std::move(feature)), time(time), tell(std::move(tell)) {}

protected:
    void Build(engine::SceneObject& canvas) override;
    void Update(double seconds) override;
    void OnTap(engine::SceneObject& element) override;

private:
    void ShowWhatIsLeft();
    void End(Notice notice, const std::string& reason = {});

    std::unique_ptr<Feature> feature;
    ScreenTime time;
    Tell tell;
    engine::Ref<AdFrame> frame;
    double shown = 0;
    /// Seconds since it was over.
    double over = 0;
    bool isCompleted = false;
    bool wasClicked = false;
};

}
