#include "quillory/base/links/DeepLinkingManager.h"

#include <gmock/gmock.h>

#include "engine/files/Json.h"
#include "engine/native/DeepLinks.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "quillory/base/developers/SDKDebug.h"

using namespace Quillory::DeepLinking;
using Quillory::SDKDebug;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

enum class Room { Kitchen, Beach };

class Levels : public engine::Component {
public:
    void Open(int id, Room room, std::vector<std::string> kaps) {
        calls.push_back("open " + std::to_string(id) + " " + std::string(engine::NameOf(room)) + " " +
                        std::to_string(kaps.size()));
    }
    void Greet(const std::string& name, bool isLoud) {
        calls.push_back((isLoud ? "HELLO " : "hello ") + name);
    }

    static inline std::vector<std::string> calls;
};
const engine::Registered<Levels> registered{"Levels"};
const auto links = DLController<Levels>("mylink")
                       .Route("/level/", &Levels::Open, "id", "room", "kaps")
                       .Route("greet", &Levels::Greet, "name", "loud")
                       .Route("secret", &Levels::Greet, "name", "loud");

class Unmarked : public engine::Component {};
const engine::Registered<Unmarked> registeredUnmarked{"Unmarked"};

class DeepLinks : public engine::Stage {
protected:
    DeepLinks() {
        SDKDebug::logQueue.clear();
        Levels::calls.clear();
    }
    static std::string LastLog() {
        return SDKDebug::logQueue.empty() ? "" : SDKDebug::logQueue.front().message;
    }
    /// With the settings of the test's own asset.
    DeepLinkingManager& Wake(engine::Ref<engine::Component> controller = {}) {
        engine::SceneObject& object = engine::SceneObject::Create("DeepLinkingManager", &root);
        object.SetActive(false);
        auto& manager = object.Add<DeepLinkingManager>();
        auto config = std::make_shared<DeepLinkConfigObject>();
        const auto allowed = [](std::string authority, std::string route, bool enabled = true) {
            return DeepLinkData{enabled, "GameDL", std::move(authority), std::move(route)};
        };
        config->platform_deep_link_data = {
            {true,
             "android",
             {allowed("MyLink", "level"), allowed("mylink", "/greet/"), allowed("mylink", "secret", false)}},
            {true, "ios", {allowed("mylink", "secret")}},
            {false, "android", {allowed("mylink", "secret")}}};
        manager.deep_link_config = config;
        if (controller) manager.controllers = {controller};
        object.SetActive(true);
        return manager;
    }
    static std::vector<std::string> Follow(const std::string& link) {
        Levels::calls.clear();
        engine::DeepLinks::Activate(link);
        RunFrames(1);
        return Levels::calls;
    }
};

}

TEST_F(DeepLinks, CallWhatTheyNameAndNothingElse) {
    Wake().RegisterController(root.Add<Levels>());
    const struct {
        std::string link;
        std::string call;
    } cases[] = {
        {"gamedl://mylink/level/?id=5&room=Beach&kaps=x;y;;z", "open 5 Beach 4"},
        {"GAMEDL://MYLINK/level", "open 0 Kitchen 0"},
        {"gamedl://mylink/level?id=7&room=1#id=8", "open 7 Beach 0"},
        {"gamedl://mylink/greet?name=Ada%20%F0%9F%90%BE+1&loud=True", "HELLO Ada 🐾+1"},
        {"gamedl://mylink/greet?name=a=b&loud", "hello a=b"},
        {"gamedl://mylink/greet?name=%ZZ%C3", "hello %ZZ%C3"},
        {"gamedl://mylink/greet?name=a&name=b", ""},
        {"gamedl://user@mylink/greet", "hello "},
        {"gamedl://mylink:80/greet", ""},
        {"gamedl://mylink.evil.example/greet", ""},
        {"gamedl://mylink/Greet", ""},
        {"gamedl://mylink/greet/../secret", ""},
        {"gamedl://mylink/secret", ""},
        {"gamedl://mylink/%67reet", ""},
        {"other://mylink/greet", ""},
        {"gamedl:mylink/greet", ""},
        {"//mylink/greet", ""},
        {"gamedl://mylink/greet\n?name=a", ""},
        {"", ""},
        {std::string(1'000'000, '?'), ""},
    };
    for (const auto& [link, call] : cases) {
        if (call.empty()) {
            EXPECT_THAT(Follow(link), IsEmpty()) << link.substr(0, 100);
        } else {
            EXPECT_THAT(Follow(link), ElementsAre(call)) << link;
        }
    }
    EXPECT_THAT(Follow("gamedl://mylink/greet?name=" + std::string(1'000'000, 'a')), testing::SizeIs(1));
    EXPECT_EQ(LastLog(), "");
}

TEST_F(DeepLinks, WhatDoesNotFitIsLoggedAndReadsAsNothing) {
    auto& manager = Wake();
    manager.RegisterController(nullptr);
    EXPECT_EQ(LastLog(), "[DeepLinking] Error! Cannot register a null controller");
    auto& levels = root.Add<Levels>();
    manager.RegisterController(levels);
    manager.RegisterController(levels);
    EXPECT_EQ(LastLog(), "[DeepLinking] Warning! Deep link controller of type 'Levels' already registered");
    manager.RegisterController(root.Add<Unmarked>());
    EXPECT_EQ(LastLog(),
              "[DeepLinking] Error! Cannot register controller. Class 'Unmarked' is missing "
              "DLControllerAttribute");

    for (const std::string& id : {std::string("abc"), std::string("1.5"), std::string(1'000'000, '9')}) {
        EXPECT_THAT(Follow("gamedl://mylink/level?room=Beach&id=" + id), ElementsAre("open 0 Beach 0"));
        EXPECT_THAT(LastLog(),
                    HasSubstr("[DeepLinking] Error! Provided parameter id cannot be converted to int"));
        EXPECT_LT(LastLog().size(), 200u);
    }
}

TEST_F(DeepLinks, TheOneThatStartedTheGameIsFollowedFirst) {
    engine::Settings::Replace("start_link", "gamedl://mylink/greet?name=start");
    Wake(root.Add<Levels>());
    EXPECT_THAT(Levels::calls, ElementsAre("hello start"));
    engine::Settings::Replace("start_link", "");
}
