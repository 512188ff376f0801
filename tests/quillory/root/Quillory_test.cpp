#include "quillory/base/root/Quillory.h"

#include <gmock/gmock.h>

#include "engine/files/Files.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"

using engine::Files;
using engine::SceneObject;
using Root = Quillory::Quillory;
using Quillory::SavedData;

namespace {
class BaseRoot : public engine::Stage {};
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

    Root::SetOverlay(true);
    EXPECT_TRUE(overlay.IsActive());
}

TEST_F(BaseRoot, QuittingWaitsUntilEverythingIsWritten) {
    root.Add<Root>();
    RunFrames(1);
    for (int i = 0; i < 20; ++i) {
        SavedData::SetInt("coins", i);
        SavedData::Save();
    }
    SavedData::SetInt("coins", 77);
    engine::Frame::ShutDown();
    EXPECT_THAT(Files::Read(engine::DataFolder::Persistent() / "saved_data.json").value_or(""),
                testing::HasSubstr("\"k\":\"coins\",\n\t\t\t\"v\":\"77\""));
}
