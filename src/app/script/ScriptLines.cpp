// What each line of a script does.
#include <algorithm>
#include <filesystem>

#include "app/CommandLine.h"
#include "app/script/Arguments.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Sight.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Files.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Touch.h"
#include "engine/log/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/text/EnumNames.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/saved_data/SavedDataFile.h"
#include "tessary/dollhouse/eggs/DollhouseEggController.h"

using namespace engine;
using Tessary::Dollhouse::DollhouseEgg;
using Tessary::Dollhouse::DollhouseEggController;

namespace app {

namespace {

constexpr double Patience = 30;
/// Of `tap` and `drag`; scripts number their own fingers.
constexpr int OwnFinger = 1000;

int PicturesIn(double seconds) {
    return static_cast<int>(std::lround(std::max(seconds, 0.0) * ScriptedPlayer::PicturesPerSecond));
}

const Touch* FindTouch(int finger) {
    const auto touches = Touches::Current();
    const auto found = std::find_if(touches.begin(), touches.end(),
                                    [=](const Touch& touch) { return touch.finger == finger; });
    return found == touches.end() ? nullptr : &*found;
}

bool IsDown(int finger) {
    const Touch* touch = FindTouch(finger);
    return touch && touch->phase != TouchPhase::Ended && touch->phase != TouchPhase::Cancelled;
}

std::string ForSeconds(double seconds) {
    std::string text = std::to_string(seconds);
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return "after " + text + " s ";
}

}
Task<> ScriptedPlayer::Wait(Words words) {
    Arguments arguments(std::move(words));
    const double seconds = arguments.Number();
    arguments.End();
    co_await Pictures(PicturesIn(seconds));
}

Task<> ScriptedPlayer::Until(Words words) {
    Arguments arguments(std::move(words));
    const std::string name = arguments.Text();
    const double seconds = arguments.NumberOr(Patience);
    arguments.End();
    for (int left = PicturesIn(seconds); !Sight::Find(name); --left) {
        if (left <= 0) throw std::runtime_error(name + ": " + ForSeconds(seconds) + Sight::WhyNotFound(name));
        co_await Picture();
    }
}

Task<> ScriptedPlayer::UntilGone(Words words) {
    Arguments arguments(std::move(words));
    const std::string name = arguments.Text();
    const double seconds = arguments.NumberOr(Patience);
    arguments.End();
    for (int left = PicturesIn(seconds); Sight::Find(name); --left) {
        if (left <= 0) throw std::runtime_error(name + ": " + ForSeconds(seconds) + "it is still there");
        co_await Picture();
    }
}

void ScriptedPlayer::Listen() {
    for (std::string& line : Log::TakeLines()) heard.push_back(std::move(line));
}

/// Each line of the log counts once, so that a text that comes again can be waited for again.
Task<> ScriptedPlayer::UntilLog(Words words) {
    Arguments arguments(std::move(words));
    const std::string text = arguments.Text();
    const double seconds = arguments.NumberOr(Patience);
    arguments.End();
    for (int left = PicturesIn(seconds);; --left) {
        Listen();
        const auto found = std::find_if(heard.begin(), heard.end(), [&](const std::string& line) {
            return line.find(text) != line.npos;
        });
        if (found != heard.end()) {
            heard.erase(heard.begin(), found + 1);
            co_return;
        }
        if (left <= 0)
            throw std::runtime_error("\"" + text + "\": " + ForSeconds(seconds) +
                                     "no new line of the log has it");
        co_await Picture();
    }
}

/// Until the scene has all its pictures. In a hurry nothing else is drawn, and no picture is sent.
Task<> ScriptedPlayer::UntilDrawn(Words words) {
    Arguments arguments(std::move(words));
    const double seconds = arguments.NumberOr(Patience);
    arguments.End();
    isDrawing = true;
    int left = PicturesIn(seconds);
    do co_await Picture();
    while (!GraphicsDevice::HasEveryPicture() && --left > 0);
    isDrawing = false;
    if (!GraphicsDevice::HasEveryPicture())
        throw std::runtime_error(ForSeconds(seconds) + "some pictures are still on their way");
}

Task<> ScriptedPlayer::Tap(Words words) {
    Arguments arguments(std::move(words));
    const vec2 place = arguments.Place();
    arguments.End();
    co_await Press(OwnFinger, place);
    co_await Lift(OwnFinger);
}

Task<> ScriptedPlayer::Drag(Words words) {
    Arguments arguments(std::move(words));
    const vec2 from = arguments.Place(), to = arguments.Place();
    const int count = std::max(PicturesIn(arguments.Number()), 1);
    arguments.End();
    co_await Press(OwnFinger, from);
    co_await Glide(OwnFinger, from, to, count);
    co_await Lift(OwnFinger);
}

Task<> ScriptedPlayer::Glide(int finger, vec2 from, vec2 to, int pictures) {
    for (int i = 1; i <= pictures; ++i) {
        Touches::Move(finger, Mix(from, to, static_cast<float>(i) / static_cast<float>(pictures)));
        co_await Picture();
    }
}

/// Every egg in the garden, as soon as they lie there.
Task<> ScriptedPlayer::Hatch(Words words) {
    constexpr int BetweenTaps = 20;
    Arguments arguments(std::move(words));
    const double seconds = arguments.NumberOr(Patience);
    arguments.End();
    bool hasBegun = false;
    for (int left = PicturesIn(seconds); left > 0; --left) {
        const auto* nest = Scenes::Find<DollhouseEggController>();
        const bool isHatching = nest && nest->IsHatching();
        if (hasBegun && !isHatching) co_return;
        hasBegun = isHatching;
        const auto eggs = Scenes::FindAll<DollhouseEgg>();
        const auto egg = std::ranges::find_if(eggs, &DollhouseEgg::CanClick);
        if (const auto place = egg == eggs.end() ? std::nullopt : Sight::CentreOnScreen((*egg)->Object())) {
            co_await Press(OwnFinger, *place);
            co_await Lift(OwnFinger);
            co_await Pictures(BetweenTaps);
        }
        co_await Picture();
    }
    throw std::runtime_error((hasBegun ? "leaves an egg " : "finds no egg ") + ForSeconds(seconds) +
                             "in the house");
}

Task<> ScriptedPlayer::MakeBestMove(Words words) {
    Arguments arguments(std::move(words));
    const double seconds = arguments.NumberOr(Patience);
    arguments.End();
    auto move = BestMove::Find();
    for (int left = PicturesIn(seconds); !move; --left, move = BestMove::Find()) {
        if (left <= 0) throw std::runtime_error("finds none " + ForSeconds(seconds) + "in a level");
        co_await Picture();
    }
    co_await Make(*move);
    if (!move->IsDone()) throw std::runtime_error("is refused: the disc went back to the tray");
}

/// To its end, whatever that is. The log tells it, and is left for others to hear.
Task<> ScriptedPlayer::PlayLevel(Words words) {
    Arguments arguments(std::move(words));
    const double seconds = arguments.NumberOr(Patience);
    arguments.End();
    Listen();
    const std::size_t before = heard.size();
    for (int left = PicturesIn(seconds); left > 0; --left) {
        Listen();
        if (std::any_of(heard.begin() + static_cast<std::ptrdiff_t>(before), heard.end(),
                        [](const std::string& line) { return line.find("Game over. Won?") != line.npos; }))
            co_return;
        if (const auto move = BestMove::Find()) {
            co_await Make(*move);
            // The end of another move may take the disc out of the hand.
            if (move->IsDone()) left = PicturesIn(seconds);
        }
        co_await Picture();
    }
    throw std::runtime_error("finds no move and no end " + ForSeconds(seconds) + "in a level");
}

Task<> ScriptedPlayer::Make(BestMove move) {
    constexpr int Rest = 4;
    constexpr int HalfWay = 15;
    const vec2 middle = Mix(move.from, move.to, 0.5f);
    co_await Press(OwnFinger, move.from);
    // So that it is a drag and does not scroll the tray.
    co_await Pictures(Rest);
    co_await Glide(OwnFinger, move.from, middle, HalfWay);
    co_await Glide(OwnFinger, middle, move.to - move.OffsetFrom(middle), HalfWay);
    co_await Lift(OwnFinger);
}

Task<> ScriptedPlayer::Down(Words words) {
    Arguments arguments(std::move(words));
    const int finger = arguments.Finger();
    const vec2 place = arguments.Point();
    arguments.End();
    co_await Press(finger, place);
}

Task<> ScriptedPlayer::Move(Words words) {
    Arguments arguments(std::move(words));
    const int finger = arguments.Finger();
    const vec2 place = arguments.Point();
    arguments.End();
    if (!IsDown(finger)) throw std::runtime_error(std::to_string(finger) + ": that finger is not down");
    Touches::Move(finger, place);
    co_await Picture();
}

Task<> ScriptedPlayer::Up(Words words) {
    Arguments arguments(std::move(words));
    const int finger = arguments.Finger();
    arguments.End();
    if (!IsDown(finger)) throw std::runtime_error(std::to_string(finger) + ": that finger is not down");
    co_await Lift(finger);
}

Task<> ScriptedPlayer::Press(int finger, vec2 place) {
    if (isPaused) throw std::runtime_error("does nothing while the game is paused");
    Touches::Press(finger, place);
    co_await Picture();
    if (!FindTouch(finger))
        throw std::runtime_error("is not seen: another finger is down, and the game allows only one now");
}

/// Goes on when the game has seen it.
Task<> ScriptedPlayer::Lift(int finger) {
    constexpr int Longest = 5;
    Touches::Release(finger);
    for (int i = 0; i < Longest && IsDown(finger); ++i) co_await Picture();
}

Task<> ScriptedPlayer::Type(Words words) {
    Arguments arguments(std::move(words));
    const std::string text = arguments.Text();
    arguments.End();
    if (!Keyboard::IsTyping()) throw std::runtime_error("does nothing: no field takes letters now");
    Keyboard::Type(text);
    co_await Picture();
}

Task<> ScriptedPlayer::PressKey(Words words) {
    Arguments arguments(std::move(words));
    const std::string name = arguments.Text();
    arguments.End();
    const auto key = ValueOf<Key>(name);
    if (!key) throw std::runtime_error("\"" + name + "\" is no key that the game knows");
    Keyboard::Press({.key = *key});
    co_await Picture();
}

Task<> ScriptedPlayer::Size(Words words) {
    Arguments arguments(std::move(words));
    const ivec2 size = ReadSize(arguments.Text());
    arguments.End();
    Window::Resize(size);
    co_await Picture();
    if (Screen::Size() != size)
        throw std::runtime_error("is not possible: the window does not take that size here");
}

Task<> ScriptedPlayer::Notch(Words words) {
    Arguments arguments(std::move(words));
    const vec2 lowerLeft = arguments.Point(), upperRight = arguments.Point();
    arguments.End();
    Window::SetNotch({lowerLeft, upperRight});
    co_await Picture();
}

Task<> ScriptedPlayer::Shot(Words words) {
    Arguments arguments(std::move(words));
    const std::filesystem::path file = arguments.Text();
    arguments.End();
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    // In a hurry nothing was drawn so far.
    GraphicsDevice::SetResting(false);
    if (isHurried) DrawFrame();
    if (!Window::Capture(file))
        throw std::runtime_error(file.native() + ": nothing was drawn yet, or the file cannot be written");
    co_return;
}

Task<> ScriptedPlayer::Objects(Words words) {
    Arguments arguments(std::move(words));
    const std::filesystem::path file = arguments.Text();
    arguments.End();
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    Files::Write(file, Sight::Describe());
    co_return;
}

/// The game goes on from there. The file lies beside the script.
Task<> ScriptedPlayer::Saved(Words words) {
    Arguments arguments(std::move(words));
    const std::filesystem::path file = script.Folder() / arguments.Text();
    arguments.End();
    if (Quillory::SavedData::initialized)
        throw std::runtime_error("comes too late: it has to be the first line of a script");
    const auto saved = Files::Read(file);
    if (!saved) throw std::runtime_error(file.native() + ": cannot be read");
    Files::Write(DataFolder::Persistent() / Quillory::SavedDataFile::SAVED_DATA_FILE, *saved);
    co_return;
}

Task<> ScriptedPlayer::Pause(Words words) {
    Arguments(std::move(words)).End();
    if (isPaused) co_return;
    Frame::Focus(false);
    Frame::Pause(true);
    // As on a phone, the game comes to the end of the picture in which it hears of it.
    co_await Picture();
    isPaused = true;
}

Task<> ScriptedPlayer::Resume(Words words) {
    Arguments(std::move(words)).End();
    if (!std::exchange(isPaused, false)) co_return;
    Frame::Pause(false);
    Frame::Focus(true);
}

Task<> ScriptedPlayer::Quit(Words words) {
    Arguments(std::move(words)).End();
    Frame::RequestQuit();
    co_return;
}

}
