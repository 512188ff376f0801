#include "tessary/collection/view/collage/CollageEntry.h"
#include "tessary/collection/view/collage/CollageScrollView.h"
#include "tessary/collection/view/CollectionStage.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"

using Tessary::Shared::CollageUnlockAnimalData;
using Tessary::Shared::UI::PointerDownButton;
using testing::IsEmpty;

namespace Tessary::Collection {

class Collage : public CollectionStage {
protected:
    void Open() {
        view.Show();
        Click("SafeArea/Tabs/CollageTab");
        RunFrames(1);
    }
    SceneObject& Picture() { return Below("Collage/Viewport/Picture"); }
    bool IsThere(const char* path) { return Below(path).IsActive(); }
    std::vector<std::string> Order() {
        std::vector<std::string> names;
        for (const SceneObject* piece : Picture().Children()) names.push_back(piece->name);
        return names;
    }
    /// "Bo" is there from the start.
    static bool IsColored(const SceneObject& piece) { return piece.Child("Colored")->IsActive(); }
    static void Hatch(const char* key) { CollageUnlockAnimalData::AddCollageUnlockReady(key); }
};

TEST_F(Collage, HasAPieceForEveryAnimal) {
    engine::Log::KeepLines();
    Open();
    EXPECT_THAT(engine::Log::TakeLines(), Not(testing::Contains(testing::HasSubstr("Collage entry"))));
    EXPECT_TRUE(IsColored(*Picture().Child("Bo")));
    EXPECT_FALSE(IsColored(*Picture().Child("Kuno")));
    EXPECT_TRUE(IsThere("Collage/SafeArea/Close"));
}

TEST_F(Collage, RevealsWhoHasHatchedOneByOne) {
    Open();
    const std::vector<std::string> order = Order();
    SceneObject& bo = *Picture().Child("Bo");
    SceneObject& lola = *Picture().Child("Lola");
    Click("Collage/SafeArea/Close");
    Hatch("Pompkins/Bo");
    Hatch("Hopsels/Lola");
    EXPECT_TRUE(view.CanShowNotification());

    Open();
    RunFor(0.4);
    EXPECT_FALSE(IsColored(bo) || IsThere("Collage/SafeArea/Close"));
    RunFor(0.2);
    EXPECT_TRUE(IsColored(bo));
    EXPECT_FALSE(IsColored(lola));
    RunFor(0.4);
    EXPECT_TRUE(IsColored(lola));
    EXPECT_FALSE(IsThere("Collage/SafeArea/Close")) << "before the last star has gone";
    RunFor(3);
    EXPECT_TRUE(IsThere("Collage/SafeArea/Close"));
    EXPECT_FALSE(view.CanShowNotification());
    EXPECT_EQ(Order(), order);
}

TEST_F(Collage, InterruptedRevealBeginsAnewAndKeepsThePicture) {
    Open();
    const std::vector<std::string> order = Order();
    SceneObject& lola = *Picture().Child("Lola");
    RunFor(0.1);
    const vec3 place = lola.LocalPosition();
    view.Hide();
    Hatch("Pompkins/Bo");
    Hatch("Hopsels/Lola");
    for (int visit = 0; visit < 3; ++visit) {
        Open();
        RunFor(0.6);
        view.Hide();
    }
    Open();
    RunFor(4);
    EXPECT_EQ(Order(), order);
    EXPECT_NEAR(lola.LocalPosition().x, place.x, 0.01f);
    EXPECT_NEAR(lola.LocalPosition().y, place.y, 10.5f) << "it bobs there";
    EXPECT_THAT(CollageUnlockAnimalData::ReadSaveData(), IsEmpty());
}

TEST_F(Collage, ZoomsFasterAndFasterWhileTheButtonIsHeld) {
    Open();
    auto& zoomIn = Below("Collage/SafeArea/ZoomIn").Get<PointerDownButton>();
    auto& zoomOut = Below("Collage/SafeArea/ZoomOut").Get<PointerDownButton>();
    const float whole = Picture().LocalScale().x;
    Press(CentreOf(zoomIn.Object()));
    EXPECT_FALSE(zoomOut.Interactable());
    const float first = Picture().LocalScale().x;
    RunFrames(10);
    const float second = Picture().LocalScale().x;
    RunFrames(10);
    EXPECT_GT(second, first);
    EXPECT_GT(Picture().LocalScale().x - second, second - first);
    RunFor(5);
    EXPECT_FLOAT_EQ(Picture().LocalScale().x, whole * 2.2f);
    Release();
    EXPECT_TRUE(zoomOut.Interactable());
}

TEST_F(Collage, PiecesBobAfterAWhile) {
    Open();
    const SceneObject& piece = *Picture().Child("Bo");
    const float low = piece.LocalPosition().y;
    float highest = low;
    for (int frame = 0; frame < 240; ++frame) {
        RunFrames(1);
        const float height = piece.LocalPosition().y;
        EXPECT_GE(height, low - 0.5f);
        highest = std::max(highest, height);
    }
    EXPECT_NEAR(highest, low + 10, 0.5f);
}

}
