#include "engine/animation/Spline.h"

#include "engine/animation/SplineAnimator.h"
#include "engine/Authored.h"
#include "engine/Stage.h"

namespace engine {
namespace {

/// A chute that goes down to the right in a bend, on an object that is moved, turned and stretched.
class SplineTest : public Stage {
protected:
    SplineTest() {
        root.SetPosition({3, 2, 1});
        root.SetLocalAngles({0, 0, 90});
        root.SetLocalScale({2, 2, 1});
    }

    Spline& Through(const std::string& points) {
        return Authored<Spline>(R"({ "Spline": { "points": )" + points + " } }", &root);
    }

    SplineAnimator& AddRider(const char* name = "Rider") {
        auto& rider = SceneObject::Create(name).Add<SplineAnimator>();
        rider.spline = &chute;
        rider.duration = 2;
        return rider;
    }

    Spline& chute = Through("[[0, 0, 0], [1, -2, 0], [2, -2.5, 0], [5, -3, 0]]");
};

TEST_F(SplineTest, GoesThroughItsPointsAndIsMeasuredByLength) {
    for (const vec3 point : {vec3(0), vec3(1, -2, 0), vec3(2, -2.5f, 0), vec3(5, -3, 0)}) {
        const vec3 wanted = root.ToWorld(point);
        const Spline::Place place = chute.Nearest(wanted);
        EXPECT_NEAR(glm::distance(place.position, wanted), 0, 1e-3);
        EXPECT_NEAR(glm::distance(chute.PositionAt(place.share), wanted), 0, 1e-3);
    }
    EXPECT_EQ(chute.Nearest(root.ToWorld({9, -3, 0})).share, 1);
    EXPECT_EQ(chute.PositionAt(7), root.ToWorld({5, -3, 0}));

    constexpr int Steps = 40;
    const float first = glm::distance(chute.PositionAt(0), chute.PositionAt(1.0f / Steps));
    for (int i = 1; i < Steps; ++i) {
        const float from = static_cast<float>(i) / Steps;
        EXPECT_NEAR(glm::distance(chute.PositionAt(from), chute.PositionAt(from + 1.0f / Steps)), first,
                    first * 0.02f);
    }
}

TEST_F(SplineTest, FindsTheNearestPlaceBesideTheWay) {
    for (const float share : {0.1f, 0.35f, 0.5f, 0.8f}) {
        const vec3 ahead = chute.DirectionAt(share);
        const Spline::Place place =
            chute.Nearest(chute.PositionAt(share) + vec3(-ahead.y, ahead.x, 0) * 0.3f);
        EXPECT_NEAR(place.share, share, 0.005f);
    }
}

TEST_F(SplineTest, MakesNoLoopWherePointsLieUnevenly) {
    root.SetLocalAngles({0, 0, 0});
    const Spline& uneven = Through("[[0, 0, 0], [4, 0, 0], [4.1, 0.1, 0], [4.1, 0.1, 0], [8, 0, 0]]");
    for (int i = 0; i < 100; ++i)
        EXPECT_LT(uneven.PositionAt(static_cast<float>(i) / 100).x,
                  uneven.PositionAt(static_cast<float>(i + 1) / 100).x);
}

TEST_F(SplineTest, OfOnePointOrNoneIsAPlace) {
    EXPECT_EQ(Through("[]").Nearest({0, 0, 0}).position, root.Position());
    const Spline& place = Through("[[1, 0, 0], [1, 0, 0]]");
    EXPECT_EQ(place.PositionAt(0.5f), root.ToWorld({1, 0, 0}));
    EXPECT_TRUE(AreSame(place.DirectionAt(0.5f), vec3(0, 1, 0)))
        << "the right of an object that is turned by 90 degrees";
}

TEST_F(SplineTest, CarriesAnObjectToItsEnd) {
    SplineAnimator& rider = AddRider();
    RunFrames(3);
    EXPECT_EQ(rider.Object().Position(), vec3(0)) << "it waits to be told";

    rider.Play();
    EXPECT_EQ(rider.Object().Position(), chute.PositionAt(0));
    RunFor(1);
    EXPECT_NEAR(rider.Share(), 0.5f, 0.01f);
    EXPECT_EQ(rider.Object().Position(), chute.PositionAt(rider.Share()));
    const vec3 ahead = rider.Object().Rotation() * vec3(1, 0, 0);
    EXPECT_NEAR(glm::distance(ahead, chute.DirectionAt(rider.Share())), 0, 1e-3);

    RunFor(1.1);
    EXPECT_FALSE(rider.IsPlaying());
    EXPECT_EQ(rider.Share(), 1);
    EXPECT_EQ(rider.Object().Position(), chute.PositionAt(1));
    rider.Object().SetPosition(vec3(0));
    RunFrames(3);
    EXPECT_EQ(rider.Object().Position(), vec3(0)) << "nothing carries it any more";
}

TEST_F(SplineTest, LetsCopiesOfARiderJumpOnAnywhere) {
    SplineAnimator& first = AddRider();
    first.ease = Ease::InQuad;
    SplineAnimator& second = Instantiate(first);
    first.Play();
    second.Play();
    second.SetShare(0.64f);
    EXPECT_NEAR(second.Share(), 0.64f, 1e-4);
    EXPECT_NEAR(glm::distance(second.Object().Position(), chute.PositionAt(0.64f)), 0, 1e-3);

    RunFor(0.2);  // 0.8 of the time was behind it, a tenth more is now
    EXPECT_NEAR(second.Share(), 0.81f, 0.01f);
    EXPECT_NEAR(first.Share(), 0.01f, 0.005f);
}

}
}
