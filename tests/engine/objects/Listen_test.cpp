#include "engine/Stage.h"

namespace engine {
namespace {

struct Radio {
    Event<int> news;
    Event<> jingle;
};

class Listener : public Component {
public:
    static inline Radio* radio = nullptr;
    std::string heard;

    void Hear(int value) { heard += std::to_string(value); }
    void HearAs(std::string name, int value) { heard += name + std::to_string(value); }
    void Silence() { SetEnabled(false); }
    void ListenOnce() { token = Listen(radio->news, &Listener::HearOnce); }
    void HearOnce(int value) {
        Hear(value);
        radio->news.Remove(token);
    }

protected:
    HandlerToken token;
};

/// Listens wherever a component may.
class Everywhere : public Listener {
protected:
    void OnWake() override { Listen(radio->news, &Everywhere::HearAs, std::string("w")); }
    void OnStart() override {
        Listen(radio->news, [this](int value) { HearAs("s", value); });
    }
    void OnEnable() override { Listen(radio->news, &Everywhere::HearAs, std::string("e")); }
};

class ListenTest : public Stage {
protected:
    ListenTest() { Listener::radio = radio.get(); }

    template <class T>
    T& On(SceneObject& object) {
        return object.Add<T>();
    }
    static std::string Take(Listener& listener) { return std::exchange(listener.heard, {}); }

    std::unique_ptr<Radio> radio = std::make_unique<Radio>();
};

TEST_F(ListenTest, LastsUntilDisabledOrForLifeWhereTheCallComesOnce) {
    auto& listener = root.Add<Everywhere>();
    RunFrames(1);
    radio->news(1);
    EXPECT_EQ(Take(listener), "w1e1s1");

    root.SetActive(false);
    radio->news(2);
    EXPECT_EQ(Take(listener), "w2s2");

    root.SetActive(true);
    RunFrames(1);
    radio->news(3);
    EXPECT_EQ(Take(listener), "w3s3e3") << "each once, however often it was enabled";

    SceneObject::Destroy(listener);
    radio->news(4);
    EXPECT_EQ(Take(listener), "w4s4e4") << "what is only marked goes on to the end of the frame";
    RunFrames(1);
    EXPECT_TRUE(radio->news.IsEmpty());
}

TEST_F(ListenTest, WhoIsSwitchedOffByAnEarlierHandlerHearsNothingOfThatRaise) {
    auto& listener = root.Add<Everywhere>();
    RunFrames(1);
    Event<int> event;
    class Both : public Listener {
    public:
        void Start(Event<int>& event, Listener& victim) {
            Listen(event, [&victim](int) { victim.Silence(); });
            Listen(event, &Both::Hear);
        }
    };
    auto& first = SceneObject::Create("First").Add<Both>();
    first.Start(event, first);
    event(1);
    event(2);
    EXPECT_EQ(first.heard, "") << "it switched itself off before its own turn";
    first.SetEnabled(true);
    event(3);
    EXPECT_EQ(first.heard, "") << "what has ended does not come back by itself";

    auto& second = SceneObject::Create("Second").Add<Both>();
    second.Start(radio->news, listener);
    radio->news(4);
    EXPECT_EQ(listener.heard, "w4e4s4") << "its turn came before";
    EXPECT_EQ(second.heard, "4");
}

TEST_F(ListenTest, TheEventMayGoFirst) {
    root.Add<Everywhere>();
    RunFrames(1);
    radio = nullptr;
    root.SetActive(false);
    SceneObject& other = SceneObject::Create("Other");
    radio = std::make_unique<Radio>();
    Listener::radio = radio.get();
    auto& listener = other.Add<Everywhere>();
    root.DestroyNow();
    radio->news(1);
    EXPECT_EQ(Take(listener), "w1e1");
}

TEST_F(ListenTest, AHandlerMayRemoveItselfAndRaiseAgain) {
    auto& listener = root.Add<Listener>();
    listener.ListenOnce();
    radio->news.Add(&listener, [&, isFirst = true](int) mutable {
        if (std::exchange(isFirst, false)) radio->news(2);
    });
    radio->news(1);
    EXPECT_EQ(listener.heard, "1");

    listener.ListenOnce();
    radio->news.Remove(&listener, &Listener::HearOnce);
    radio->news(3);
    EXPECT_EQ(listener.heard, "1") << "naming the member removes it, too";
}

TEST_F(ListenTest, AnOnDisableIsDeafAlready) {
    class Leaver : public Listener {
    protected:
        void OnEnable() override {
            Listen(radio->jingle, [this] { heard += "!"; });
        }
        void OnDisable() override { radio->jingle(); }
    };
    auto& leaver = root.Add<Leaver>();
    radio->jingle();
    leaver.SetEnabled(false);
    EXPECT_EQ(leaver.heard, "!");
}

}
}
