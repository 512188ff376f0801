#include "engine/drawing/Screen.h"
#include "engine/objects/Scenes.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "tessary/shared/ui/UiKit.h"

using Quillory::Subscription::SubscriptionRoot;

namespace Tessary::Dollhouse {

using ClubButton = Shared::UI::UiKit;

TEST_F(ClubButton, OpensTheClubAndMakesRoomForIt) {
    Make(R"({ "template": "dollhouse/overlay/buttons" })");
    const SceneObject& door = *engine::Scenes::FindObject("ClubButton/Door");
    const auto isSeen = [&] { return engine::Screen::SafeArea().Contains(vec2(door.Position())); };
    RunFor(0.5);
    ASSERT_TRUE(isSeen());
    Tap(vec2(door.Position()));
    EXPECT_TRUE(SubscriptionRoot::IsOpen());
    RunFor(0.5);
    EXPECT_FALSE(isSeen());
    SubscriptionRoot::Close({}, false);
    RunFor(0.5);
    EXPECT_TRUE(isSeen());
}

}
