#include <gtest/gtest.h>

#include "engine/files/Json.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/ads/TestAdsController.h"
#include "quillory/base/ads/TestAdsWrapper.h"
#include "quillory/base/root/Quillory.h"

using Quillory::AdLocation;
using Quillory::AdServices;

namespace {
class FreshCopy : public engine::Stage {};
}

TEST_F(FreshCopy, OffersTestAdsWithoutAnyServerAndSparesNewPlayers) {
    std::string errors;
    engine::Log::OnMessage.Add(engine::Forever, [&](const engine::LogMessage& message) {
        if (message.level != engine::LogLevel::Info) errors += message.text + "\n";
    });
    engine::Settings::Replace("network", "off");
    Quillory::TestAdsWrapper::Register();
    Quillory::ISAdsQualitySdkWrapper::Init();
    root.Add<Quillory::TestAdsController>();
    root.Add<Quillory::Quillory>();

    RunFor(2);
    EXPECT_EQ(AdServices::state, AdServices::STATE_ENABLED);
    EXPECT_TRUE(AdServices::CanShowAd(AdLocation::KEYWORD_WATCH_AD_BUTTON, true));
    EXPECT_TRUE(AdServices::CanShowAd(AdLocation::KEYWORD_START_PANEL, true));
    EXPECT_FALSE(AdServices::CanShowAd(AdLocation::KEYWORD_BETWEEN_SCENES, true));
    for (int i = 0; i < 5 * 60 * 4; ++i) engine::Frame::Run(0.25);
    EXPECT_TRUE(AdServices::CanShowAd(AdLocation::KEYWORD_BETWEEN_SCENES, true));
    EXPECT_EQ(errors, "");
}
