#include <gmock/gmock.h>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Material.h"
#include "engine/Stage.h"
#include "engine/ui/Image.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/avatar/AvatarController.h"
#include "tessary/avatar/AvatarData.h"
#include "tessary/avatar/skins/AvatarSkinsData.h"

namespace Tessary::Avatar {

using Quillory::SavedData;

TEST(AvatarChoice, IsRememberedByItsNumber) {
    SavedData::Init(false);
    AvatarType type = AvatarType::Boy;
    EXPECT_FALSE(AvatarData::TryGetAvatarType(type));
    EXPECT_EQ(type, AvatarType::Undefined);
    AvatarData::SetAvatarType(AvatarType::Boy);
    EXPECT_TRUE(AvatarData::TryGetAvatarType(type));
    EXPECT_EQ(type, AvatarType::Boy);
    EXPECT_EQ(SavedData::GetInt("AvatarType", 0), 1);
}

TEST(AvatarChoice, OfAnEarlierRunCounts) {
    SavedData::Init(false);
    SavedData::SetInt("AvatarType", 2);
    AvatarType type;
    EXPECT_TRUE(AvatarData::TryGetAvatarType(type));
    EXPECT_EQ(type, AvatarType::Girl);
}

class Avatars : public engine::Stage {};

TEST_F(Avatars, LookOutOfTheButtonThatLeadsToThem) {
    SavedData::Init(false);
    SceneObject& button =
        *engine::Instantiate(engine::Templates::Load("dollhouse/overlay/buttons")).Child("AvatarButton");
    const auto shows = [&](const char* portrait) {
        return button.Child("Icon")->Get<engine::Image>().GetSprite() ==
               Asset<engine::Sprite>::Load(portrait);
    };
    EXPECT_TRUE(shows("avatar/portraits/girl"));
    AvatarData::SetAvatarType(AvatarType::Boy);
    button.SetActive(false);
    button.SetActive(true);
    EXPECT_TRUE(shows("avatar/portraits/boy"));
}

TEST_F(Avatars, AreDressedOnce) {
    SavedData::Init(false);
    engine::Instantiate(engine::Templates::Load("frame/audio"));
    engine::Instantiate(engine::Templates::Load("frame/animations"));
    auto& avatar = engine::Instantiate(engine::Templates::Load("characters/avatar")).Get<AvatarController>();
    avatar.SetAvatarType(AvatarType::Boy);
    avatar.Init();
    const auto* controller = &avatar.AnimController();
    const auto worn = avatar.SkeletonAnimation().Bones().CurrentSkin();
    EXPECT_EQ(worn->name, "Boy Skin");
    EXPECT_NE(worn->Find("clothes"), nullptr);

    avatar.SetAvatarType(AvatarType::Girl);
    avatar.Init();
    EXPECT_EQ(&avatar.AnimController(), controller);
    EXPECT_EQ(avatar.SkeletonAnimation().Bones().CurrentSkin(), worn);
}

}
