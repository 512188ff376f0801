#include "quillory/base/root/Quillory.h"

#include <gmock/gmock.h>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "quillory/ads/AdHand.h"
#include "quillory/base/ads/AdsPerMinuteTracker.h"
#include "quillory/base/saved_data/SavedData.h"

using engine::Files;
using engine::SceneObject;
using Root = Quillory::Quillory;
using Quillory::AdHand;
using Quillory::AdService;
using Quillory::AdServices;
using Quillory::AdsPerMinuteTracker;
using Quillory::SavedData;

namespace {

class BaseRoot : public engine::Stage {
protected:
    BaseRoot() { engine::Settings::Replace("config_urls", engine::Json::Items()); }
};

class Network : public AdService {
public:
    void Update() override {}
    void OnApplicationPause(bool paused) override { isPaused = paused; }
    bool isPaused = false;
};

}

TEST_F(BaseRoot, TheFirstOneStaysAndCopiesVanishWhileTheyWake) {
    SceneObject& first = SceneObject::Create("Quillory", &root);
    SceneObject& overlay = SceneObject::Create("AdOverlay", &first);
    first.Add<Root>();
    EXPECT_EQ(first.Parent(), nullptr);
    EXPECT_FALSE(overlay.IsActive());
    EXPECT_TRUE(SavedData::initialized);
    const int session = SavedData::session_num;

    SceneObject& second = SceneObject::Create("Quillory");
    const engine::Ref<SceneObject> copy = second;
    second.Add<Root>();
    EXPECT_FALSE(copy);
    EXPECT_EQ(SavedData::session_num, session);
}

TEST_F(BaseRoot, TheOverlayIsThereWhileAnAdShows) {
    SceneObject& overlay = SceneObject::Create("AdOverlay", &root);
    root.Add<Root>();
    const auto network = std::make_shared<Network>();
    network->state = AdService::STATE_SHOWING_AD;
    AdHand::own.active_service = network.get();
    AdServices::state = AdServices::STATE_SHOWING_AD;
    RunFrames(2);
    EXPECT_TRUE(overlay.IsActive());
    network->state = AdService::STATE_ENABLED;
    RunFrames(1);
    EXPECT_FALSE(overlay.IsActive());
}

TEST_F(BaseRoot, PassesAPauseToTheAdNetworksAndKeepsTheCountOfAds) {
    root.Add<Root>();
    const auto network = std::make_shared<Network>();
    AdHand::own.ad_services.push_back(network);
    engine::Frame::Pause(true);
    EXPECT_TRUE(network->isPaused);
    EXPECT_TRUE(SavedData::HasKey(AdsPerMinuteTracker::ADS_OVER_TIME_SAVEDATA_KEY));
    engine::Frame::Pause(false);
    EXPECT_FALSE(network->isPaused);
}

TEST_F(BaseRoot, APausedGameHasWrittenEverything) {
    root.Add<Root>();
    RunFrames(1);
    SavedData::SetInt("coins", 77);
    engine::Frame::Pause(true);
    EXPECT_THAT(Files::Read(engine::DataFolder::Persistent() / "saved_data.json").value_or(""),
                testing::HasSubstr("\"k\":\"coins\",\n\t\t\t\"v\":\"77\""));
    EXPECT_THAT(Files::Read(engine::DataFolder::Get() / "preferences.json").value_or(""),
                testing::HasSubstr("\"coins\": \"77\""));
}

TEST_F(BaseRoot, QuittingWaitsUntilEverythingIsWritten) {
    SavedData::Clear();
    root.Add<Root>();
    RunFrames(1);
    for (int i = 0; i < 20; ++i) {
        SavedData::SetInt("coins", i);
        SavedData::Save();
    }
    SavedData::SetInt("coins", 77);
    engine::Frame::ShutDown();
    EXPECT_THAT(Files::Read(engine::DataFolder::Persistent() / "saved_data.json").value_or(""),
                testing::AllOf(testing::HasSubstr("\"k\":\"coins\",\n\t\t\t\"v\":\"77\""),
                               testing::HasSubstr(AdsPerMinuteTracker::ADS_OVER_TIME_SAVEDATA_KEY)));
}
