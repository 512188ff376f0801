#include "Notation.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numeric>
#include <stdexcept>

namespace sounds {

namespace {

template <class Number>
std::optional<Number> Read(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}

NoteWord ReadNote(const std::string& word, int ticksOfNoteBefore) {
    const std::size_t colon = word.find(':');
    NoteWord note{.what = word.substr(0, colon), .ticks = ticksOfNoteBefore};
    if (colon != std::string::npos) note.ticks = ReadLength(std::string_view(word).substr(colon + 1));
    if (note.ticks == 0) {
        throw std::invalid_argument("the first note needs a length, such as " + word + ":1/8");
    }

    const std::size_t marks = std::min(note.what.find_first_of("!?^"), note.what.size());
    for (const char mark : note.what.substr(marks)) {
        note.isLoud |= mark == '!';
        note.isShy |= mark == '?';
        note.isUpstroke |= mark == '^';
    }
    note.what.resize(marks);
    return note;
}

double ReadPitch(std::string_view word) {
    constexpr std::string_view scale = "CDEGA";
    constexpr int halfTones[] = {0, 2, 4, 7, 9};  // above C
    const std::size_t step = word.size() == 2 ? scale.find(word[0]) : scale.npos;
    if (step == scale.npos || word[1] < '0' || word[1] > '8') {
        throw std::invalid_argument(
            "'" + std::string(word) +
            "' is no note here: take C, D, E, G or A and an octave from 0 to 8, such as "
            "C5. Sounds that overlap stay pleasant in this scale");
    }
    const int aboveA4 = halfTones[step] - 9 + 12 * (word[1] - '4');
    return 440 * std::pow(2, aboveA4 / 12.0);
}

int ReadLength(std::string_view word) {
    const std::size_t slash = word.find('/');
    const auto over = Read<int>(word.substr(0, slash));
    const auto under = slash == word.npos ? 1 : Read<int>(word.substr(slash + 1));
    if (!over || !under || *over < 1 || *over > 64 || *under < 1 || *over * wholeNote % *under != 0) {
        throw std::invalid_argument("'" + std::string(word) +
                                    "' is no length: write a part of a whole note, such as 1/8, 3/8 or 1/12");
    }
    return *over * wholeNote / *under;
}

std::optional<double> ReadNumber(std::string_view word) {
    return Read<double>(word);
}

std::string Fraction(int ticks) {
    const int common = std::gcd(ticks, wholeNote);
    return std::to_string(ticks / common) + "/" + std::to_string(wholeNote / common);
}

}
