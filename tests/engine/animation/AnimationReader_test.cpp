#include "engine/animation/AnimationReader.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class AnimationReaderTest : public testing::Test {
protected:
    AnimationReaderTest() {
        for (const char* name : {"body", "arm-left", "arm-right"})
            rig.bones.push_back({name, -1, vec2(0), {}});
        for (const char* name : {"arm-left", "arm-right", "body"}) rig.slots.push_back({name, 0, {}, true});
        rig.attachmentNames = {"open", "closed"};
    }
    /// Reads one animation file and keeps the animations by name.
    void Read(std::string_view text) {
        AnimationReader reader(rig, errors);
        reader.Add("moves.json", Json::Parse(text, {.allowComments = true}));
        rig.animations = reader.ReadAll();
    }
    SkeletonPose At(std::string_view animation, float time) {
        SkeletonPose pose;
        pose.bones.resize(rig.bones.size());
        pose.slots.resize(rig.slots.size());
        rig.FindAnimation(animation)->Apply(pose, time);
        return pose;
    }

    SkeletonData rig;
    AuthoringErrors errors;
};

TEST_F(AnimationReaderTest, OneLineMovesBothArmsAndAMirrorSwapsThem) {
    Read(R"({ "animations": {
        "Clap": { "arm-*": { "rotate": [[0, 10]], "move": [[0, 100, 50]] } },
        "Point": { "arm-left": { "rotate": [[0, 30], [2]] }, "order": [[0, { "arm-left": "body" }]] },
        "PointBack": { "mirror": "Point" }
    } })");
    EXPECT_THAT(errors, IsEmpty());
    const SkeletonPose clap = At("Clap", 0);
    EXPECT_EQ(clap.bones[1].degrees, 10);
    EXPECT_EQ(clap.bones[2].degrees, -10);
    EXPECT_EQ(clap.bones[2].move, vec2(-1, 0.5f));
    const SkeletonPose back = At("PointBack", 0);
    EXPECT_EQ(back.bones[2].degrees, -30);
    EXPECT_EQ(back.bones[1].degrees, 0);
    EXPECT_THAT(*back.order, ElementsAre(0, 2, 1));
    EXPECT_EQ(rig.FindAnimation("PointBack")->length, 2);
}

TEST_F(AnimationReaderTest, MovesArePutTogetherAndVariationsSayWhereTheyDiffer) {
    Read(R"({
        "moves": { "nod": { "body": { "rotate": [[0], [0.1, 20, "Linear"], [0.2]] }, "events": [[0.1, "nod"]] } },
        "animations": {
            "Yes": { "length": 3, "with": { "nod": [0, 1] }, "body": { "move": [[0, 100, 0]] } },
            "Perhaps": { "like": "Yes", "length": 1, "body": { "rotate": [[0, 5]] } }
        }
    })");
    EXPECT_THAT(errors, IsEmpty());
    EXPECT_FLOAT_EQ(At("Yes", 0.05f).bones[0].degrees, 10);
    EXPECT_FLOAT_EQ(At("Yes", 1.1f).bones[0].degrees, 20);
    EXPECT_EQ(rig.FindAnimation("Yes")->events.size(), 2u);
    EXPECT_EQ(At("Perhaps", 1.1f).bones[0].degrees, 5);
    EXPECT_EQ(At("Perhaps", 0).bones[0].move.x, 1);
    EXPECT_EQ(rig.FindAnimation("Perhaps")->length, 1);
}

TEST_F(AnimationReaderTest, FaultsAreToldWithTheirLineAndTheRestIsRead) {
    Read(R"({ "animations": {
        "A": { "leg": { "rotate": [[0]] } },
        "B": { "body": { "shake": [[0]] } },
        "C": { "body": { "show": [[0, "winking"]] } },
        "D": { "body": { "rotate": [[0, 5, "Slowly"]] } },
        "E": { "mirror": "F" },
        "F": { "mirror": "E" },
        "G": { "with": { "dive": 0 } },
        "H": { "body": { "rotate": [[0, 7]] } }
    } })");
    EXPECT_THAT(
        errors,
        ElementsAre(HasSubstr("moves.json:2: there is no bone or slot \"leg\""), HasSubstr(":3: "),
                    HasSubstr(":4: no slot can show \"winking\""), HasSubstr("\"Slowly\" is no way"),
                    HasSubstr("\"E\" is made from this one"), HasSubstr("there is no move \"dive\"")));
    EXPECT_EQ(At("H", 0).bones[0].degrees, 7);
}

}
