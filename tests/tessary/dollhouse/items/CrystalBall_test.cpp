/*
 * Lets an animal use the crystal ball and follows the spell it gets: after a full visit the ball
 * can't be reserved again while the spell lasts, and a second visit begun during a spell ends it.
 */
#include "tessary/dollhouse/items/crystal_ball/CrystalBallSpell.h"
#include "tessary/dollhouse/items/crystal_ball/DollhouseCrystalBall.h"
#include "tessary/dollhouse/items/ItemStage.h"

namespace Tessary::Dollhouse {

class CrystalBall : public ItemStage {
protected:
    bool IsUnderASpell() const { return animal->FindEffect<CrystalBallSpell>(); }

    DollhouseCrystalBall& ball = TheOnly<DollhouseCrystalBall>();
};

TEST_F(CrystalBall, SendsASpellThatStaysForAWhile) {
    Use(ball);
    RunUntil([&] { return !IsUsing(ball); });
    EXPECT_TRUE(IsUnderASpell());
    EXPECT_FALSE(ball.CanReserve(animal.Get()));
    RunUntil([&] { return !IsUnderASpell(); }, 40);
    EXPECT_TRUE(ball.CanReserve(animal.Get()));
}

TEST_F(CrystalBall, TakesAwayTheLastSpellFirst) {
    Use(ball);
    RunUntil([&] { return IsUnderASpell(); });
    RunFor(1);
    // Leaving early doesn't lift the spell.
    TakeAway();
    EXPECT_TRUE(IsUnderASpell());
    Use(ball);
    RunFor(2);
    EXPECT_FALSE(IsUnderASpell());
}

}
