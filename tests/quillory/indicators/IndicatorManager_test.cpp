#include "quillory/base/indicators/IndicatorManager.h"

#include <gmock/gmock.h>

#include "quillory/base/saved_data/SavedData.h"

using namespace Quillory;

TEST(Indicators, AFreshInstallOffersAllButVibrationAndSavesNothing) {
    SavedData::Init(false);
    for (const IndicatorType type : {IndicatorType::Music, IndicatorType::Sounds, IndicatorType::Vibration,
                                     IndicatorType::Notifications}) {
        const IndicatorController& indicator = IndicatorManager::GetController(type);
        EXPECT_TRUE(indicator.Value());
        EXPECT_EQ(indicator.Enabled(), type != IndicatorType::Vibration);
        EXPECT_FALSE(SavedData::HasKey("QuilIndicator_" + std::string(engine::NameOf(type))));
    }
    EXPECT_THROW(IndicatorManager::GetController(IndicatorType(4)), std::out_of_range);
}

TEST(Indicators, OnlyChangesAreToldAndSaved) {
    SavedData::Init(false);
    IndicatorController& music = IndicatorManager::GetController(IndicatorType::Music);
    std::vector<bool> heard;
    music.OnValueChanged.Add(engine::Forever, [&](bool isOn) { heard.push_back(isOn); });

    music.SetValue(true);
    EXPECT_FALSE(SavedData::HasKey("QuilIndicator_Music"));
    music.SetValue(false);
    music.SetValue(false);
    EXPECT_THAT(heard, testing::ElementsAre(false));
    EXPECT_EQ(SavedData::GetInt("QuilIndicator_Music", -1), 1);
    EXPECT_TRUE(music.Enabled());
}

TEST(Indicators, ShowWhatWasSavedAndSurviveAnOddValue) {
    SavedData::Init(false);
    SavedData::SetInt("QuilIndicator_Sounds", 0);
    SavedData::SetString("QuilIndicator_Music", "loud");
    EXPECT_FALSE(IndicatorManager::GetController(IndicatorType::Sounds).Value());
    EXPECT_FALSE(IndicatorManager::GetController(IndicatorType::Sounds).Enabled());
    EXPECT_TRUE(IndicatorManager::GetController(IndicatorType::Music).Value());
}
