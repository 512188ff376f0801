#include "tessary/collection/animals/SkeletonPool.h"

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/collection/GameStart.h"

namespace Tessary::Collection {

TEST_F(GameStart, BodiesAreUsedAgainByAnySpecies) {
    Start();
    engine::Instantiate(*engine::Templates::Load("dollhouse/animals").Child("Skeletons"));
    SkeletonPool& pool = *SkeletonPool::Instance;
    engine::SkeletonRenderer& first = pool.GetSkeleton("Pompkins/Bo");
    engine::SkeletonRenderer& second = pool.GetSkeleton("Pompkins/Mimi");
    EXPECT_NE(&first, &second);
    EXPECT_TRUE(first.Object().IsActiveInHierarchy());

    first.Object().SetLocalScale(3);
    pool.ReturnSkeleton(first, AnimalSpeciesType::Pompkins);
    pool.ReturnSkeleton(second, AnimalSpeciesType::Hopsels);
    EXPECT_FALSE(first.Object().IsActive());
    EXPECT_EQ(&pool.GetSkeleton("Hopsels/Lola"), &second) << "its own first";
    EXPECT_EQ(&pool.GetSkeleton("Tinklets/Ding"), &first);
    EXPECT_EQ(first.Object().LocalScale(), vec3(1));
}

}
