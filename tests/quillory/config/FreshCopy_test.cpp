#include <gtest/gtest.h>

#include <thread>

#include "engine/files/Json.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"
#include "quillory/ads/quil_ads/QuilAds.h"
#include "quillory/ads/quil_ads/QuilAdsWrapper.h"
#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/root/Quillory.h"

using Quillory::AdLocation;
using Quillory::AdServices;

namespace {
class FreshCopy : public engine::Stage {};
}

TEST_F(FreshCopy, OffersAdsWithoutAnyServerAndSparesNewPlayers) {
    std::string errors;
    engine::Log::OnMessage.Add(engine::Forever, [&](const engine::LogMessage& message) {
        if (message.level != engine::LogLevel::Info) errors += message.text + "\n";
    });
    engine::Settings::Replace("network", "off");
    Quillory::Ads::QuilAdsWrapper::Register();
    Quillory::ISAdsQualitySdkWrapper::Init();
    engine::SceneObject::Create("QuilAds").Add<Quillory::Ads::QuilAds>();
    root.Add<Quillory::Quillory>();

    // Their films are read in the background.
    const auto areReady = [] {
        return AdServices::CanShowAd(AdLocation::KEYWORD_WATCH_AD_BUTTON, true) &&
               AdServices::CanShowAd(AdLocation::KEYWORD_START_PANEL, true);
    };
    for (int i = 0; i < 10 * 60 && !areReady(); ++i) {
        if (engine::IsWorkUnderWay()) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        RunFrames(1);
    }
    EXPECT_EQ(AdServices::state, AdServices::STATE_ENABLED);
    EXPECT_TRUE(AdServices::CanShowAd(AdLocation::KEYWORD_WATCH_AD_BUTTON, true));
    EXPECT_TRUE(AdServices::CanShowAd(AdLocation::KEYWORD_START_PANEL, true));
    EXPECT_FALSE(AdServices::CanShowAd(AdLocation::KEYWORD_BETWEEN_SCENES, true));
    for (int i = 0; i < 5 * 60 * 4; ++i) engine::Frame::Run(0.25);
    EXPECT_TRUE(AdServices::CanShowAd(AdLocation::KEYWORD_BETWEEN_SCENES, true));
    EXPECT_EQ(errors, "");
}
