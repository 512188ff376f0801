#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace sounds {

struct Instrument;

/// One tone of one instrument. A chord is several notes that start shortly after one another.
struct Note {
    double start = 0;   // seconds
    double length = 0;  // seconds
    double pitch = 0;   // Hz
    double glide = 0;   // Hz at the note's end; equal to the pitch when it keeps still
    double loudness = 1;
    std::string syllable;  // what a voice says
};

/// What one instrument plays, with the settings that its line gives.
struct Part {
    const Instrument* instrument = nullptr;
    std::map<std::string, double, std::less<>> settings;
    std::vector<Note> notes;

    /// The line's value, or the instrument's usual one.
    double Setting(std::string_view name) const;
};

enum class Kind {
    Effect,  // heard once
    Loop,    // goes round until somebody stops it; comes from one place, as effects do
    Music    // goes round, too, and fills the room
};

struct Sound {
    std::string path;  // as the game names it, below its folder of sounds: `ui/click`
    int line = 0;      // of its source
    Kind kind = Kind::Effect;
    double length = 0;    // seconds: of an effect the most that it may last, of the others exactly one round
    double loudness = 0;  // dBFS
    double room = 0;      // how much of the sound comes back from the walls, 0 to 1
    std::vector<Part> parts;

    bool GoesRound() const { return kind != Kind::Effect; }
};

}
