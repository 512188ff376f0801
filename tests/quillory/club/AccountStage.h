#pragma once
#include <gmock/gmock.h>

#include <functional>
#include <thread>

#include "engine/files/Files.h"
#include "engine/settings/Platform.h"
#include "engine/Stage.h"
#include "publisher/LocalPublisher.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/config/ConfigHands.h"

namespace Quillory::Subscription {

/// A phone with the club's server on this machine.
class AccountStage : public engine::Stage {
protected:
    AccountStage() {
        engine::Log::OnMessage.Add(engine::Forever,
                                   [this](const engine::LogMessage& message) { log += message.text + "\n"; });
        publisher.LayOverSettings();
        SavedData::Init(false);
        MainThreadExecutor::Init();
        ConfigHand::own.info = AppConfigInfo{.country = "LT"};
        ConfigHand::own.settings = AppConfigSettings{.app_key = "quilspark"};
        Authentication::UserSignedInSuccessfully.Add(
            engine::Forever,
            [this](const std::string& message, const UserData&) { told.push_back(message); });
        Authentication::UserSignedInFailed.Add(
            engine::Forever, [this](const std::string& message) { told.push_back(message); });
    }
    ~AccountStage() override { engine::Log::OnMessage.Clear(); }

    static void StartTools() { engine::SceneObject::Create("QuilTools").Add<QuilTools>(); }
    void Start() {
        StartTools();
        engine::SceneObject::Create("Authentication").Add<Authentication>();
    }

    /// False when it has not come about in ten seconds. The game's clock runs twice as fast as the server's.
    static bool RunUntil(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 1250; ++frame) {
            if (condition()) return true;
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        }
        return false;
    }
    template <class T>
    static T Await(const Task<T>& task) {
        if (!RunUntil([&] { return task.IsDone(); })) throw std::runtime_error("This takes too long");
        return task.Result();
    }

    /// Makes an account and opens the letter that confirms its address.
    void Register(const std::string& email, const std::string& password, bool promotions = false) const {
        using AmazonAWS::Cognito::CognitoManager;
        EXPECT_TRUE(Await(CognitoManager::SignUp(email, password, promotions, false)).Successfull());
        EXPECT_TRUE(Await(CognitoManager::ConfirmSignUp(email, CodeFor(email, "confirm"))).Data());
    }
    /// The code in the latest letter of this kind, "confirm" or "reset".
    std::string CodeFor(const std::string& email, const std::string& purpose) const {
        const auto answer = httplib::Client(publisher.Address()).Get("/club/letters");
        for (const engine::Json& letter : engine::Json::Parse(answer->body).AsList())
            if (letter.Find("to")->AsText() == email && letter.Find("purpose")->AsText() == purpose)
                return letter.Find("code")->AsText();
        return {};
    }
    /// The bodies of all posts to a function of the club's server.
    std::vector<std::string> Posted(const std::string& function) const {
        std::vector<std::string> bodies;
        for (const engine::Json& request : publisher.Received("/club/" + function))
            bodies.push_back(request.Find("body")->AsText());
        return bodies;
    }

    /// The log, all files of the game and what was copied.
    std::string WhatIsWrittenDown() const {
        SavedData::SaveAtOnce();
        RunFor(1);
        std::string all = log + engine::Platform::CopiedText();
        for (const auto& path : engine::Files::List(engine::DataFolder::Get()))
            if (std::filesystem::is_regular_file(path)) all += engine::Files::Read(path).value_or("");
        return all;
    }

    LocalPublisher publisher;
    std::string log;
    /// What `Authentication` told of sign-ins.
    std::vector<std::string> told;
};

}
