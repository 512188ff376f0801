#pragma once
#include <chrono>
#include <coroutine>
#include <string>
#include <vector>

#include "app/script/BestMove.h"
#include "app/script/Script.h"
#include "engine/maths/Maths.h"
#include "engine/objects/routines/Task.h"

namespace app {

/// Plays the game from a script, with fingers like anybody else's. It beats time for the game: pictures
/// follow each other in steps of 1/60 s, and time stands still between lines.
class ScriptedPlayer {
public:
    static constexpr int PicturesPerSecond = 60;

    /// Without hurry it plays as fast as the clock, otherwise as fast as the machine can.
    ScriptedPlayer(Script script, bool isHurried) : script(std::move(script)), isHurried(isHurried) {}

    /// Plays what comes before the first picture, or leaves that to `NextPicture`.
    void Begin();
    /// Plays up to the next picture and returns the seconds since the last one. Asks the game to quit after
    /// the last line, or after one that failed.
    double NextPicture();
    /// When no more pictures come. False when a line could not be done.
    bool Finish();

private:
    using Words = std::vector<Word>;
    struct Command {
        std::string_view name;
        std::string_view usage;
        engine::Task<> (ScriptedPlayer::*play)(Words words);
    };
    static const Command commands[];

    /// `co_await Picture()` goes on when the next picture was shown.
    struct PictureWait {
        ScriptedPlayer& player;
        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<> waiter) { player.waiter = waiter; }
        void await_resume() const;
    };
    PictureWait Picture() { return {*this}; }
    engine::Task<> Pictures(int count);

    engine::Task<> PlayAll();
    engine::Task<> Play(ScriptLine line);
    void KeepToClock();

    engine::Task<> Wait(Words words);
    engine::Task<> Until(Words words);
    engine::Task<> UntilGone(Words words);
    engine::Task<> UntilLog(Words words);
    engine::Task<> UntilDrawn(Words words);
    engine::Task<> Tap(Words words);
    engine::Task<> Drag(Words words);
    engine::Task<> Down(Words words);
    engine::Task<> Move(Words words);
    engine::Task<> Up(Words words);
    engine::Task<> Hatch(Words words);
    engine::Task<> MakeBestMove(Words words);
    engine::Task<> PlayLevel(Words words);
    engine::Task<> Type(Words words);
    engine::Task<> PressKey(Words words);
    engine::Task<> Size(Words words);
    engine::Task<> Notch(Words words);
    engine::Task<> Shot(Words words);
    engine::Task<> Objects(Words words);
    engine::Task<> Saved(Words words);
    engine::Task<> Pause(Words words);
    engine::Task<> Resume(Words words);
    engine::Task<> Quit(Words words);

    engine::Task<> Press(int finger, engine::vec2 place);
    engine::Task<> Glide(int finger, engine::vec2 from, engine::vec2 to, int pictures);
    engine::Task<> Lift(int finger);
    engine::Task<> Make(BestMove move);
    /// Takes in what was logged since the last time.
    void Listen();

    Script script;
    bool isHurried;
    /// Although it is in a hurry.
    bool isDrawing = false;
    bool hasBegun = false;
    bool hasShownPictures = false;
    bool hasFailed = false;
    bool isPaused = false;
    std::coroutine_handle<> waiter;
    std::chrono::steady_clock::time_point lastPicture;
    std::vector<std::string> heard;
};

}
