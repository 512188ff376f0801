#include "tessary/shared/objects/Singleton.h"

#include "engine/Stage.h"

using Tessary::Shared::MonoSingleton;
using Singletons = engine::Stage;

namespace {

class Wardrobe : public MonoSingleton<Wardrobe> {};
const engine::Registered<Wardrobe> registered{"Wardrobe"};

/// Stands before the wardrobe in the scene and wants it while it wakes.
class Early : public engine::Component {
public:
    engine::Ref<Wardrobe> found;

protected:
    void OnWake() override { found = Wardrobe::Instance(); }
};
const engine::Registered<Early> registeredEarly{"Early"};

}

TEST_F(Singletons, OneThatIsAskedForBeforeItWakesStays) {
    root.SetActive(false);
    auto& early = root.Add<Early>();
    engine::SceneObject::Create("Wardrobe", &root).Add<Wardrobe>();
    root.SetActive(true);
    RunFrames(1);
    ASSERT_TRUE(early.found);
    EXPECT_EQ(Wardrobe::Instance(), early.found);

    engine::SceneObject& second = engine::SceneObject::Create("Second");
    const engine::Ref<engine::SceneObject> copy = second;
    second.Add<Wardrobe>();
    RunFrames(1);
    EXPECT_FALSE(copy);
    EXPECT_EQ(Wardrobe::Instance(), early.found);
}
