#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace sounds {

constexpr int wholeNote = 960;  // ticks: enough for 1/64, for thirds and for fifths

/// One word among the notes, such as `C5!:1/8`, taken apart.
struct NoteWord {
    std::string what;  // a pitch, a glide, a chord's name, `x` or `-`
    bool isLoud = false;
    bool isShy = false;
    bool isUpstroke = false;
    int ticks = 0;
};

/// These throw std::invalid_argument with a reason that helps whoever wrote the word.
NoteWord ReadNote(const std::string& word, int ticksOfNoteBefore);
double ReadPitch(std::string_view word);  // Hz
int ReadLength(std::string_view word);    // ticks
std::optional<double> ReadNumber(std::string_view word);

/// Ticks as a musician writes them: 3/8.
std::string Fraction(int ticks);

}
