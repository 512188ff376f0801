#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/slide/DollhouseSlide.h"

namespace Tessary::Dollhouse {

class Slide : public ItemStage {
protected:
    Slide() : ItemStage(2) {}

    /// So far above its chute that it touches nothing yet.
    void DropOnto(DollhouseAnimal& animal) {
        animal.SetState(AnimalState::Idle);
        animal.PickUp();
        animal.Object().SetPosition(slide.Object().ToWorld({0.2f, 3.2f, 0}));
        RunFrames(1);
        animal.TargetJumpPos = slide.Object().ToWorld({0.2f, 0, 0});
        animal.SetState(AnimalState::Fall);
    }
    float HeightOf(const DollhouseAnimal& animal) const { return animal.Position().y; }

    DollhouseSlide& slide = TheOnly<DollhouseSlide>();
};

TEST_F(Slide, CatchesWhoFallsOntoItWhileOthersSlide) {
    const auto animals = Animals();
    for (DollhouseAnimal* animal : animals) {
        DropOnto(*animal);
        ASSERT_TRUE(RunUntil([&] { return slide.IsSliding(*animal); }, 4));
    }
    EXPECT_TRUE(slide.IsSliding(*animals.front()));
    EXPECT_LT(HeightOf(*animals.front()), HeightOf(*animals.back()));
    EXPECT_TRUE(slide.CanShowHint());
    RunUntil([&] { return !slide.IsSliding(*animals.front()) && !slide.IsSliding(*animals.back()); }, 4);
}

TEST_F(Slide, LetsGoOfOneAndCarriesTheOther) {
    const auto animals = Animals();
    for (DollhouseAnimal* animal : animals) {
        DropOnto(*animal);
        ASSERT_TRUE(RunUntil([&] { return slide.IsSliding(*animal); }, 4));
    }
    RunFor(0.3f);
    const float size = animals.front()->Object().WorldScale().x;
    animals.back()->SetState(AnimalState::Drag);
    EXPECT_FALSE(slide.IsSliding(*animals.back()));
    EXPECT_EQ(animals.back()->Object().LocalAngles().z, 0);
    EXPECT_TRUE(slide.IsSliding(*animals.front()));
    EXPECT_NEAR(size, animals.back()->Object().WorldScale().x, 0.25f * size);
}

}
