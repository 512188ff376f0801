#include "engine/objects/Builder.h"
#include "engine/objects/routines/Tween.h"
#include "engine/Stage.h"

namespace engine {
namespace {

std::string calls;

/// Writes down what happens to it, and does what a test tells it to do.
class Witness : public Component {
public:
    std::string id = "?";
    std::function<void()> onWake, onEnable, onStart, onUpdate, onDisable, onDestroy;
    Ref<Witness> friendOfMine;

    void Fields(FieldVisitor& field) override {
        field("id", id);
        field("friend", friendOfMine);
    }

protected:
    void OnWake() override { Note("wake", onWake); }
    void OnEnable() override { Note("enable", onEnable); }
    void OnStart() override { Note("start", onStart); }
    void OnUpdate() override {
        if (onUpdate) onUpdate();
    }
    void OnDisable() override { Note("disable", onDisable); }
    void OnDestroy() override { Note("destroy", onDestroy); }

private:
    void Note(const std::string& what, const std::function<void()>& then) {
        calls += id + "." + what + " ";
        if (then) then();
    }
};

class LifecycleTest : public Stage {
protected:
    LifecycleTest() { calls.clear(); }

    static std::string Taken() { return std::exchange(calls, ""); }

    /// A sleeping object, as a template is.
    static Witness& Asleep(const std::string& name, SceneObject* parent = nullptr) {
        SceneObject& object = Builder::New(name);
        if (parent) Builder::Adopt(*parent, object);
        auto& witness = object.Add<Witness>();
        witness.id = name;
        return witness;
    }
};

TEST_F(LifecycleTest, InstantiateWakesAndEnablesTheTreeBeforeItReturns) {
    Witness& a = Asleep("a");
    Witness& b = Asleep("b", &a.Object());
    Asleep("c", &a.Object());
    b.friendOfMine = &a;
    EXPECT_EQ(Taken(), "");

    Witness& copy = Instantiate(a, &root);
    EXPECT_EQ(Taken(), "a.wake a.enable b.wake b.enable c.wake c.enable ");
    EXPECT_EQ(copy.Object().Child("b")->Get<Witness>().friendOfMine, &copy)
        << "references point into the copy";
    RunFrames(2);
    EXPECT_EQ(Taken(), "a.start b.start c.start ");
}

TEST_F(LifecycleTest, PoseAndParentAreInPlaceBeforeTheCopyWakes) {
    root.SetPosition({10, 0, 0});
    root.SetLocalScale(2);
    Witness& original = Asleep("a");
    // The copy's own wake-up reads its place.
    Witness& eager = Asleep("eager", &original.Object());
    static vec3 seen;
    class Looker : public Component {
        void OnWake() override { seen = Object().Position(); }
    };
    eager.Object().Add<Looker>();
    SceneObject& copy = Instantiate(original.Object(), &root, {.position = {1, 2, 3}});
    EXPECT_TRUE(AreSame(seen, {1, 2, 3}));
    EXPECT_EQ(copy.Parent(), &root);
}

TEST_F(LifecycleTest, AnObjectSwitchedOffDuringTheWalkWakesAtItsNextActivation) {
    Witness& a = Asleep("a");
    Asleep("b", &a.Object());
    SceneObject& copy = Builder::Copy(a.Object());
    copy.Get<Witness>().onWake = [&] { copy.Child("b")->SetActive(false); };
    copy.SetActive(false);
    SceneObject& holder = SceneObject::Create("Holder");
    copy.SetParent(&holder, Keep::LocalValues);
    EXPECT_EQ(Taken(), "");
    copy.SetActive(true);
    EXPECT_EQ(Taken(), "a.wake a.enable ");
    copy.Child("b")->SetActive(true);
    EXPECT_EQ(Taken(), "b.wake b.enable ");
}

TEST_F(LifecycleTest, WhatMovesAsItWakesIsReadyBeforeItsChildrenWake) {
    Witness& a = Asleep("a");
    Asleep("b", &a.Object());
    SceneObject& copy = Builder::Copy(a.Object());
    copy.Get<Witness>().onWake = [&] {
        copy.SetParent(nullptr);
        copy.SetPersistent();
        calls += "a.moved ";
    };
    copy.SetParent(&root);
    EXPECT_EQ(Taken(), "a.wake a.moved a.enable b.wake b.enable ");
}

TEST_F(LifecycleTest, InDisableHandlersTheWholeTreeReadsInactive) {
    Witness& a = Instantiate(Asleep("a"));
    Witness& b = Instantiate(Asleep("b"), &a.Object());
    Taken();
    a.onDisable = [&] {
        EXPECT_FALSE(b.Object().IsActiveInHierarchy());
        b.Object().SetActive(false);
        b.Object().SetActive(true);
    };
    a.Object().SetActive(false);
    EXPECT_EQ(Taken(), "a.disable b.disable ");
}

TEST_F(LifecycleTest, EachEnableIsFollowedByExactlyOneDisable) {
    Witness& a = Asleep("a");
    SceneObject& copy = Builder::Copy(a.Object());
    copy.Get<Witness>().onEnable = [&] { copy.SetActive(false); };
    SceneObject& holder = SceneObject::Create("Holder");
    copy.SetParent(&holder);
    EXPECT_EQ(Taken(), "a.wake a.enable a.disable ");
}

TEST_F(LifecycleTest, DestroyingATreeEndsAllReferencesTogetherAfterTheLastCall) {
    Witness& a = Instantiate(Asleep("a"));
    Witness& b = Instantiate(Asleep("b"), &a.Object());
    const Ref<Witness> refA(a), refB(b);
    RunFrames(1);
    Taken();
    b.onDestroy = [&] { EXPECT_TRUE(refA && refB); };
    a.Object().Destroy();
    EXPECT_TRUE(a.Object().IsDoomed() && b.Object().IsDoomed() && refA);
    RunFrames(1);
    EXPECT_EQ(Taken(), "a.disable b.disable a.destroy b.destroy ");
    EXPECT_FALSE(refA || refB);
    EXPECT_THROW(refA->Object(), MissingReference);
    EXPECT_EQ(refA, refB) << "dead references are equal";
}

TEST_F(LifecycleTest, AnObjectMayDestroyItselfAtOnceInAnyOfItsCallbacks) {
    for (const char* when : {"wake", "enable", "start", "update", "disable"}) {
        Witness& original = Asleep("a");
        SceneObject& copy = Builder::Copy(original.Object());
        auto& witness = copy.Get<Witness>();
        const Ref<Witness> ref(witness);
        const auto end = [&] {
            copy.DestroyNow();
            EXPECT_FALSE(ref) << when;
            witness.id += "!";  // its memory is still there
        };
        const std::string step = when;
        (step == "wake"     ? witness.onWake
         : step == "enable" ? witness.onEnable
         : step == "start"  ? witness.onStart
         : step == "update" ? witness.onUpdate
                            : witness.onDisable) = end;
        copy.SetParent(&root);
        if (step == "disable") copy.SetActive(false);
        RunFrames(2);
        EXPECT_FALSE(ref) << when;
        RunFrames(1);
    }
}

TEST_F(LifecycleTest, AnExceptionEndsOnlyItsOwnCallback) {
    Witness& a = Instantiate(Asleep("a"));
    int updates = 0;
    a.onUpdate = [&] {
        ++updates;
        throw std::runtime_error("on purpose");
    };
    RunFrames(3);
    EXPECT_EQ(updates, 3);
}

TEST_F(LifecycleTest, WhatLeavesADoomedTreeInTimeSurvives) {
    Witness& a = Instantiate(Asleep("a"));
    Witness& effect = Instantiate(Asleep("effect"), &a.Object());
    a.Object().Destroy();
    effect.Object().SetParent(&root);
    RunFrames(1);
    EXPECT_TRUE(effect.IsAlive());
    EXPECT_FALSE(effect.Object().IsDoomed());
}

TEST_F(LifecycleTest, LookUpsTakeInterfacesAndSkipWhatIsDoomedOrOff) {
    class Bell {
    public:
        virtual ~Bell() = default;
    };
    class Ringer : public Component, public Bell {};
    SceneObject& child = SceneObject::Create("Child", &root);
    auto& ringer = child.Add<Ringer>();
    EXPECT_EQ(root.FindInChildren<Bell>(), &ringer);
    EXPECT_EQ(child.FindInAncestors<Bell>(), &ringer);
    EXPECT_EQ(Ref<Bell>(&ringer), Ref<Ringer>(ringer)) << "an interface refers to the same life";
    child.SetActive(false);
    EXPECT_EQ(root.FindInChildren<Bell>(), nullptr);
    EXPECT_EQ(root.FindInChildren<Bell>(true), &ringer);
    child.Destroy();
    EXPECT_EQ(root.FindInChildren<Bell>(true), nullptr);
}

TEST_F(LifecycleTest, ChildrenMayComeAndGoWhileTheirParentIsDestroyed) {
    Witness& a = Instantiate(Asleep("a"));
    Witness& b = Instantiate(Asleep("b"), &a.Object());
    a.onDestroy = [&] {
        b.Object().DestroyNow();
        SceneObject::Create("late", &a.Object()).Add<Witness>();
    };
    Taken();
    a.Object().DestroyNow();
    EXPECT_EQ(Taken(), "a.disable b.disable a.destroy b.destroy ");
    RunFrames(1);
}

TEST_F(LifecycleTest, WhatIsSwitchedOnAgainWhileItIsSwitchedOffStaysWhole) {
    Witness& a = Instantiate(Asleep("a"));
    Witness& second = a.Object().Add<Witness>();
    Witness& b = Instantiate(Asleep("b"), &a.Object());
    Taken();
    a.onDisable = [&] { a.Object().SetActive(true); };
    a.Object().SetActive(false);
    EXPECT_EQ(Taken(), "a.disable a.enable ");
    EXPECT_TRUE(a.IsRunning() && second.IsRunning() && b.IsRunning());
}

TEST_F(LifecycleTest, WhatGoesCannotBeSwitchedOnOrMovedToSafetyInItsLastCalls) {
    Witness& a = Instantiate(Asleep("a"));
    Witness& b = Instantiate(Asleep("b"), &a.Object());
    const Ref<Witness> refB(b);
    a.onDisable = [&] { a.Object().SetActive(true); };
    a.onDestroy = [&] { b.Object().SetParent(&root); };
    int updates = 0;
    a.onUpdate = [&] { ++updates; };
    Taken();
    a.Object().DestroyNow();
    EXPECT_EQ(Taken(), "a.disable b.disable a.destroy b.destroy ");
    EXPECT_FALSE(refB);
    EXPECT_TRUE(root.Children().empty());
    RunFrames(2);
    EXPECT_EQ(updates, 0);
}

TEST_F(LifecycleTest, DestroyedWhileItIsSwitchedOffEverybodyIsStillSwitchedOffFirst) {
    Witness& a = Instantiate(Asleep("a"));
    a.Object().Add<Witness>().id = "second";
    Instantiate(Asleep("b"), &a.Object());
    a.onDisable = [&] { a.Object().DestroyNow(); };
    Taken();
    a.Object().SetActive(false);
    EXPECT_EQ(Taken(), "a.disable second.disable b.disable a.destroy second.destroy b.destroy ");
}

TEST_F(LifecycleTest, WhatIsHungOnAnObjectInItsLastCallGoesWithItsOwnLastCalls) {
    Witness& a = Instantiate(Asleep("a"));
    Witness& guest = Instantiate(Asleep("guest"));
    a.onDestroy = [&] { guest.Object().SetParent(&a.Object()); };
    Taken();
    a.Object().DestroyNow();
    EXPECT_EQ(Taken(), "a.disable a.destroy guest.disable guest.destroy ");
}

}
}
