#pragma once
#include <stdexcept>
#include <string>
#include <vector>

#include "app/script/Script.h"
#include "engine/maths/Maths.h"

namespace app {

/// Too few words in a line, too many, or others than it takes.
class WrongWords : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Takes the words of a line one after the other.
class Arguments {
public:
    explicit Arguments(std::vector<Word> words) : words(std::move(words)) {}

    std::string Text();
    double Number();
    double NumberOr(double otherwise) { return IsEmpty() ? otherwise : Number(); }
    int Finger() { return static_cast<int>(Number()); }
    engine::vec2 Point();
    /// A point, or the centre of the object of that name, which has to be on the screen.
    engine::vec2 Place();
    /// Nothing may be left.
    void End() const;

private:
    bool IsEmpty() const { return next == words.size(); }
    const Word& Take();

    std::vector<Word> words;
    std::size_t next = 0;
};

}
