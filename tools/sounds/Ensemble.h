#pragma once
#include <map>
#include <string>
#include <vector>

#include "Notation.h"
#include "Sound.h"

namespace sounds {

using Words = std::vector<std::string>;

/// The notes of a chord, or a single one that may glide. In Hz.
struct Pitches {
    std::vector<double> notes;
    double glide = 0;
};

/// An instrument with the settings that it was given.
struct Player {
    Part part;
    Words syllables = {"la"};
    std::vector<NoteWord> rhythm;
};

/// What the notes of a source can refer to by name. Words that make no sense throw std::invalid_argument.
class Ensemble {
public:
    /// Knows every instrument with its usual settings.
    Ensemble();

    /// Each takes the whole line: `chord Am A3 C4 E4`, `rhythm island x:1/4 x:1/8 x`, `instrument bell
    /// glockenspiel ring 0.5`.
    void AddChord(const Words&);
    void AddRhythm(const Words&);
    void AddInstrument(const Words&);

    /// Reads an instrument's name and its settings from the given word on, and leaves `next` at the first
    /// note.
    Player ReadPlayer(const Words&, std::size_t& next) const;

    /// A chord's name, a pitch, a glide, `x` or a rest, which has no notes.
    Pitches ReadPitches(const std::string& what) const;

private:
    void ReadSetting(Player&, const std::string& name, const std::string& value) const;

    std::map<std::string, Pitches> chords;
    std::map<std::string, std::vector<NoteWord>> rhythms;
    std::map<std::string, Player> players;
};

/// The one number that follows a setting's name.
double ReadValue(const Words&, double least, double most);

}
