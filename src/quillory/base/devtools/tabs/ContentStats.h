#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory {

/// The tab "Stats": how many ads were shown, and when the next one may come by itself. For tests the pauses
/// can be made short, with test ads in the place of all others.
class ContentStats : public engine::Component {
public:
    void SetInterstitialTimer();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::Label> text_forced_ads_timeout;
    Ref<engine::Label> text_forced_ads_branch_end_timeout;
    Ref<engine::Label> text_interstitial_show_counter;
    Ref<engine::Label> text_interstitial_video_show_counter;
    Ref<engine::Label> text_rewarded_show_counter;
    Ref<engine::Label> text_total_ads_shown_counter;
    Ref<engine::Label> shortened_timers_text;
    bool shortened_timers = false;
};

}
