#include "quillory/base/frame_rate/SceneFPSTracker.h"

#include <gtest/gtest.h>

#include "engine/objects/Scenes.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

class SceneFrameRate : public engine::Stage {};

TEST_F(SceneFrameRate, IsMeasuredOnceInEachPlace) {
    SavedData::Init(false);
    std::vector<int> rates;
    const auto visit = [&] {
        engine::SceneObject& place = engine::SceneObject::Create("Place");
        auto& tracker = place.Add<SceneFPSTracker>();
        tracker.FpsTracked.Add(&root, [&](int rate) { rates.push_back(rate); });
        RunFor(16);
        place.DestroyNow();
    };
    visit();
    EXPECT_EQ(rates, std::vector{60});
    EXPECT_TRUE(SavedData::HasKey("tracked FPS_" + std::string(engine::Scenes::ActiveName())));
    visit();
    EXPECT_EQ(rates, std::vector{60});
}

}
