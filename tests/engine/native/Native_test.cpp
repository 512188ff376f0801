#include "engine/native/Native.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/Stage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Offset : NativeObject {
    Offset() {
        Field("x", x);
        Field("label", label);
    }
    std::int32_t x = 0;
    std::optional<std::string> label;
};

/// Remembers values and tells a listener about each, from a thread of its own.
class Store : public NativeObject, public std::enable_shared_from_this<Store> {
public:
    Store() {
        Method("getInstance", [this](std::shared_ptr<NativeObject>) { return shared_from_this(); });
        Method("setListener", [this](std::shared_ptr<NativeObject> proxy) { listener = std::move(proxy); });
        Method("setValue", [this](std::string key, std::optional<std::string> value) {
            values[key] = value;
            std::thread([this, key] { listener->Call("onStored", key); }).join();
        });
        Method("getValue", [this](std::string key) { return values[key]; });
        Method("removeOlderThan", [](std::int64_t) {});
        Method("move", [](std::shared_ptr<Offset> offset) { return offset->x + 1; });
        Method("names", [] { return std::vector<std::string>{"a", "b"}; });
    }

private:
    std::shared_ptr<NativeObject> listener;
    std::map<std::string, std::optional<std::string>> values;
};

const RegisteredNative<Offset> registeredOffset{"com.example.Offset"};
const RegisteredNative<Store> registeredStore{"com.example.Store"};

class Receiver : public Component {
public:
    void Hear(const std::string& text) { heard.push_back(text); }
    std::vector<std::string> heard;
};
const Registered<Receiver> registeredReceiver{
    Registered<Receiver>("Receiver").Calls("Hear", &Receiver::Hear)};

}

TEST(Native, ValuesCrossTheBoundaryAsTheyAre) {
    std::vector<std::string> stored;
    const auto listener = std::make_shared<NativeProxy>("com.example.IListener", "onStored",
                                                        [&](std::string key) { stored.push_back(key); });
    const auto store =
        Native::Class("com.example.Store")->Call<std::shared_ptr<NativeObject>>("getInstance", nullptr);
    store->Call("setListener", listener);
    store->Call("setValue", "empty", "");
    store->Call("setValue", "null", nullptr);
    EXPECT_EQ(store->Call<std::optional<std::string>>("getValue", "empty"), "");
    EXPECT_EQ(store->Call<std::optional<std::string>>("getValue", "null"), std::nullopt);
    EXPECT_THAT(store->Call<std::vector<std::string>>("names"), ElementsAre("a", "b"));
    EXPECT_THAT(stored, ElementsAre("empty", "null"));

    const auto offset = Native::New("com.example.Offset");
    offset->Set("x", 41);
    EXPECT_EQ(offset->Get<std::optional<std::string>>("label"), std::nullopt);
    EXPECT_EQ(store->Call<int>("move", offset), 42);

    EXPECT_EQ(Files::Read(DataFolder::Get() / "native/com.example.Store.log"),
              "getInstance(null)\nsetListener(object)\nsetValue(\"empty\",\"\")\nsetValue(\"null\",null)\n"
              "getValue(\"empty\")\ngetValue(\"null\")\nnames()\nmove(object)\n");
}

TEST(Native, WhatIsNotThereOrOfAnotherTypeIsAnError) {
    const auto store = Native::Class("com.example.Store");
    EXPECT_THROW(Native::Class("com.example.Missing"), NativeError);
    EXPECT_THROW(store->Call("missing"), NativeError);
    EXPECT_THROW(store->Call("getValue"), NativeError);
    EXPECT_THROW(store->Call("getValue", nullptr), NativeError);
    EXPECT_THROW(store->Call("removeOlderThan", 1), NativeError);
    EXPECT_THROW(store->Call("move", store), NativeError);
    EXPECT_THROW(store->Call<int>("names"), NativeError);
    EXPECT_THROW(store->Get<int>("x"), NativeError);
    store->Call("removeOlderThan", std::int64_t{1});
}

TEST(Native, CallsAreAnsweredThoughTheyCannotBeWrittenDown) {
    const auto folder = DataFolder::Get() / "native";
    const auto aside = DataFolder::Get() / "aside";
    std::filesystem::create_directories(folder);
    std::filesystem::rename(folder, aside);
    Files::Write(folder, "no folder");
    EXPECT_EQ(Native::Class("com.example.Store")->Call<std::vector<std::string>>("names").size(), 2u);
    Files::Delete(folder);
    std::filesystem::rename(aside, folder);
}

using NativeMessages = Stage;

TEST_F(NativeMessages, ArriveByNameInTheirOrderInTheNextFrame) {
    auto& receiver = root.Add<Receiver>();
    std::thread([] { Native::Send("Root", "Hear", "first"); }).join();
    Native::Send("Nobody", "Hear", "lost");
    Native::Send("Root", "Speak", "lost");
    Native::Send("Root", "Hear", "second");
    EXPECT_TRUE(receiver.heard.empty());
    RunFrames(1);
    EXPECT_THAT(receiver.heard, ElementsAre("first", "second"));
}
