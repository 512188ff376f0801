/*
 * Drives the countdown on a test ad's screen: each update works out the time left from the real
 * clock, shows it as a number and a ring, and swaps two objects once it is zero.
 */
#include "quillory/base/ads/TestAdCountdown.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "quillory/base/ads/AdService.h"

namespace Quillory {

namespace {
const engine::Registered<TestAdCountdown> registered{"TestAdCountdown"};
}

void TestAdCountdown::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("ring", ring);
    field("seconds", seconds);
    field("whileCounting", whileCounting);
    field("afterwards", afterwards);
}

void TestAdCountdown::OnWake() {
    begin = engine::Time::RealNow();
    afterwards->SetActive(false);
}

void TestAdCountdown::OnUpdate() {
    const double total = AdService::RewardTime();
    const double left = std::max(total - (engine::Time::RealNow() - begin), 0.0);
    // With 2.3 of 10 left the label shows 3 and the ring is filled to 0.23; rounding up means that
    // 0 appears only when the time is up.
    seconds->SetText(std::to_string(engine::WholeNumber(std::ceil(left))));
    ring->SetFillAmount(total > 0 ? static_cast<float>(left / total) : 0);
    if (left > 0) return;
    whileCounting->SetActive(false);
    afterwards->SetActive(true);
}

}
