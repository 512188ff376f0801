#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "tessary/dollhouse/tutorial/TutorialControllerBase.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Dollhouse {

class TutorialOverlay : public Shared::UI::UiKit {
protected:
    struct Teacher : TutorialControllerBase {};
    static inline const engine::Registered<Teacher> registered{"Teacher"};

    float Darkness() const {
        return tutorial.Object().Child("Dark")->Get<engine::SpriteRenderer>().GetColor().a;
    }

    TutorialControllerBase& tutorial = Make(R"({
        "Teacher": { "backgroundOverlay": "#Dark", "overlayMaterial": "overlay", "rectangleMask": "ui/white" },
        "children": [{ "name": "Dark", "active": false, "SpriteRenderer": { "sprite": "ui/white", "color": "#00000080" } }]
    })",
                                            &root)
                                           .Get<Teacher>();
};

TEST_F(TutorialOverlay, CoversElementsAsStronglyAsTheWorld) {
    SceneObject& button = Make(R"({ "Image": { "sprite": "ui/disc" } })");
    EXPECT_EQ(tutorial.AddUIOverlay(tutorial.Object(), 0), nullptr) << "there is no picture to cover";
    tutorial.ShowOverlay(0.5f);
    engine::Image& copy = *tutorial.AddUIOverlay(button, 0);
    RunFor(0.25);
    EXPECT_NEAR(copy.GetColor().a, 0.5f, 0.02f);
    EXPECT_NEAR(Darkness(), copy.GetColor().a * 0.5f, 0.01f) << "a share of what was authored";

    tutorial.RemoveUIOverlay(copy, 0.1f);
    tutorial.HideOverlay(0.1f);
    RunFor(0.2);
    EXPECT_FALSE(tutorial.Object().Child("Dark")->IsActive());
    EXPECT_TRUE(button.Children().empty());
}

TEST_F(TutorialOverlay, AHoleGoesWithWhatItShowsUntilItIsRemoved) {
    SceneObject& star = Make(R"({ "SpriteRenderer": { "sprite": "ui/disc" } })", &root);
    EXPECT_EQ(tutorial.TryCreateSpriteMask(tutorial.Object()), nullptr);
    engine::SpriteMask& hole = *tutorial.TryCreateSpriteMask(star);
    tutorial.AddMaskToUpdate(star, hole);
    star.SetPosition({3, 2, 0});
    RunFrames(1);
    EXPECT_EQ(hole.Object().Position(), vec3(3, 2, 0));
    tutorial.RemoveMask(hole);
    star.SetPosition(vec3(0));
    RunFrames(1);
    EXPECT_EQ(hole.Object().Position(), vec3(3, 2, 0));
}

}
