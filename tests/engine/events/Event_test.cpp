/*
 * Checks the order in which an event calls its handlers, how they are removed, and what happens
 * when a handler changes the list, destroys an owner or throws. The listener is a component of the
 * stage's root and records the values it hears.
 */
#include "engine/events/Event.h"

#include "engine/Stage.h"

namespace engine {
namespace {

class Listener : public Component {
public:
    void Hear(int value) { heard.push_back(value); }
    void HearAs(std::string name, int value) { heard.push_back(value + static_cast<int>(name.size())); }
    std::vector<int> heard;
};

class EventTest : public Stage {
protected:
    Listener& listener = root.Add<Listener>();
    Event<int> event;
};

TEST_F(EventTest, CallsInOrderOfAddingOverTheListAsItStood) {
    std::string calls;
    HandlerToken second;
    // The first raise calls a and b, though a removes b, and leaves out the c just added. The
    // second calls a and that c, while a adds another c for later: "ab" + "ac".
    event.Add(&listener, [&](int) {
        calls += "a";
        event.Remove(second);
        event.Add(&listener, [&](int) { calls += "c"; });
    });
    second = event.Add(&listener, [&](int) { calls += "b"; });
    event(1);
    EXPECT_EQ(calls, "ab");
    event(1);
    EXPECT_EQ(calls, "abac");
}

TEST_F(EventTest, RemovesByNamingTheSameMemberAndArguments) {
    event.Add(&listener, &Listener::Hear);
    event.Add(&listener, &Listener::Hear);
    event.Add(&listener, &Listener::HearAs, std::string("four"));
    event.Remove(&listener, &Listener::HearAs, std::string("other"));
    // Two equal handlers stand in the list and one call removes one of them. What is left hears 1
    // and 1 + 4 letters = 5; the other text matched nothing.
    event.Remove(&listener, &Listener::Hear);
    event(1);
    EXPECT_EQ(listener.heard, (std::vector{1, 5}));
}

TEST_F(EventTest, RemovesByNamingTheSameFunction) {
    static int heard;
    struct Functions {
        static void Hear(int value) { heard += value; }
    };
    event.Add(&Functions::Hear);
    event.Add(Forever, &Functions::Hear);
    event.Add(&listener, &Functions::Hear);
    // The owner is part of what is compared, so each call takes away just the one added with it.
    event.Remove(&listener, &Functions::Hear);
    event.Remove(Forever, &Functions::Hear);
    event(1);
    EXPECT_EQ(heard, 1);
    event.Remove(&Functions::Hear);
    EXPECT_TRUE(event.IsEmpty());
}

TEST_F(EventTest, SkipsHandlersOfDestroyedObjectsEvenWithinARaise) {
    SceneObject& other = SceneObject::Create("Other");
    int calls = 0;
    // The owner of the second handler is gone before its turn comes.
    event.Add(&listener, [&](int) { other.DestroyNow(); });
    event.Add(&other, [&](int) { ++calls; });
    event(1);
    event(1);
    EXPECT_EQ(calls, 0);
}

TEST_F(EventTest, ExceptionEndsTheRaiseAndReachesTheRaiser) {
    event.Add(&listener, [](int) { throw std::runtime_error("no"); });
    event.Add(&listener, &Listener::Hear);
    EXPECT_THROW(event(1), std::runtime_error);
    EXPECT_TRUE(listener.heard.empty());
}

TEST_F(EventTest, ACallbackCanReplaceItselfWhileItRuns) {
    Action action;
    std::string calls;
    // The assignment replaces the function that is running. The long text lies on the heap, so it
    // must outlive the assignment for the next line to read it.
    action = {&listener, [&, name = std::string("a text too long to be stored in place")] {
                  action = {&listener, [&] { calls += "second"; }};
                  calls += name.substr(0, 6) + " ";
              }};
    action();
    action();
    EXPECT_EQ(calls, "a text second");
}

}
}
