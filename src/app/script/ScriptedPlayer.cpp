#include "app/script/ScriptedPlayer.h"

#include <iostream>
#include <thread>

#include "app/script/Arguments.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/log/Log.h"
#include "engine/objects/Frame.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Time.h"

using namespace engine;

namespace app {

namespace {

constexpr double Step = 1.0 / ScriptedPlayer::PicturesPerSecond;

}

const ScriptedPlayer::Command ScriptedPlayer::commands[] = {
    {"wait", "wait SECONDS", &ScriptedPlayer::Wait},
    {"until", "until NAME [SECONDS]", &ScriptedPlayer::Until},
    {"until-gone", "until-gone NAME [SECONDS]", &ScriptedPlayer::UntilGone},
    {"until-log", "until-log \"TEXT\" [SECONDS]", &ScriptedPlayer::UntilLog},
    {"until-drawn", "until-drawn [SECONDS]", &ScriptedPlayer::UntilDrawn},
    {"tap", "tap NAME, or tap X Y", &ScriptedPlayer::Tap},
    {"drag", "drag FROM TO SECONDS, where FROM and TO are a name or X Y", &ScriptedPlayer::Drag},
    {"down", "down FINGER X Y", &ScriptedPlayer::Down},
    {"move", "move FINGER X Y", &ScriptedPlayer::Move},
    {"up", "up FINGER", &ScriptedPlayer::Up},
    {"hatch", "hatch [SECONDS]", &ScriptedPlayer::Hatch},
    {"best-move", "best-move [SECONDS]", &ScriptedPlayer::MakeBestMove},
    {"play-level", "play-level [SECONDS]", &ScriptedPlayer::PlayLevel},
    {"type", "type \"TEXT\"", &ScriptedPlayer::Type},
    {"key", "key Enter, or another key's name", &ScriptedPlayer::PressKey},
    {"size", "size 1080x2340", &ScriptedPlayer::Size},
    {"notch", "notch LEFT BOTTOM RIGHT TOP", &ScriptedPlayer::Notch},
    {"shot", "shot FILE.png", &ScriptedPlayer::Shot},
    {"objects", "objects FILE.json", &ScriptedPlayer::Objects},
    {"saved", "saved FILE.json", &ScriptedPlayer::Saved},
    {"pause", "pause", &ScriptedPlayer::Pause},
    {"resume", "resume", &ScriptedPlayer::Resume},
    {"quit", "quit", &ScriptedPlayer::Quit},
};

void ScriptedPlayer::Begin() {
    if (std::exchange(hasBegun, true)) return;
    Log::KeepLines();
    PlayAll();
}

double ScriptedPlayer::NextPicture() {
    while (true) {
        if (!std::exchange(hasShownPictures, true)) {
            Begin();
        } else if (waiter) {
            std::exchange(waiter, nullptr).resume();
        }
        KeepToClock();
        GraphicsDevice::SetResting(isHurried && !isDrawing);
        // The phone shows no pictures of a game that it holds.
        if (!isPaused || Frame::IsQuitting()) return Step;
        Time::StandStill(Step);
    }
}

/// Requests and other work take their time, so the game must not run away from them.
void ScriptedPlayer::KeepToClock() {
    using Clock = std::chrono::steady_clock;
    if (!isHurried || IsWorkUnderWay())
        std::this_thread::sleep_until(
            lastPicture + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(Step)));
    lastPicture = Clock::now();
}

void ScriptedPlayer::PictureWait::await_resume() const {
    if (Frame::IsQuitting()) throw std::runtime_error("the game has ended");
}

bool ScriptedPlayer::Finish() {
    if (waiter) std::exchange(waiter, nullptr).resume();
    return !hasFailed;
}

Task<> ScriptedPlayer::Pictures(int count) {
    for (int i = 0; i < count; ++i) co_await Picture();
}

Task<> ScriptedPlayer::PlayAll() {
    bool goesOn = true;
    while (goesOn && !Frame::IsQuitting()) {
        std::string failure;
        try {
            const auto line = script.Next();
            if (!line) break;
            co_await Play(*line);
        } catch (const std::exception& error) {
            failure = error.what();
        }
        if (script.IsDialogue()) {
            std::cout << (failure.empty() ? "ok" : "failed: " + failure) << std::endl;
        } else if (!failure.empty()) {
            std::cerr << script.Place() << ": " << failure << std::endl;
            hasFailed = true;
            goesOn = false;
        }
    }
    Frame::RequestQuit();
}

Task<> ScriptedPlayer::Play(ScriptLine line) {
    const std::string name = line.words.front().text;
    const auto command = std::find_if(std::begin(commands), std::end(commands),
                                      [&](const Command& known) { return known.name == name; });
    if (command == std::end(commands)) {
        std::string known;
        for (const Command& other : commands) known += (known.empty() ? "" : ", ") + std::string(other.name);
        throw std::runtime_error("there is no line \"" + name + "\", only " + known);
    }
    line.words.erase(line.words.begin());
    try {
        co_await (this->*command->play)(std::move(line.words));
    } catch (const WrongWords& error) {
        throw std::runtime_error(std::string(error.what()) + "; it goes: " + std::string(command->usage));
    } catch (const std::exception& error) {
        throw std::runtime_error(name + " " + error.what());
    }
}

}
