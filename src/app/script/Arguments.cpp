#include "app/script/Arguments.h"

#include <charconv>

#include "app/script/Sight.h"

namespace app {

namespace {

std::optional<double> ReadNumber(const Word& word) {
    double number = 0;
    const char* end = word.text.data() + word.text.size();
    const auto [read, error] = std::from_chars(word.text.data(), end, number);
    if (word.isQuoted || error != std::errc() || read != end || !std::isfinite(number)) return {};
    return number;
}

}

const Word& Arguments::Take() {
    if (IsEmpty()) throw WrongWords("something is missing");
    return words[next++];
}

std::string Arguments::Text() {
    return Take().text;
}

double Arguments::Number() {
    const Word& word = Take();
    if (const auto number = ReadNumber(word)) return *number;
    throw WrongWords("\"" + word.text + "\" is no number");
}

engine::vec2 Arguments::Point() {
    const double x = Number();
    return {static_cast<float>(x), static_cast<float>(Number())};
}

engine::vec2 Arguments::Place() {
    if (!IsEmpty() && ReadNumber(words[next])) return Point();
    const std::string name = Text();
    if (const auto centre = Sight::Find(name)) return *centre;
    throw std::runtime_error(name + ": " + Sight::WhyNotFound(name));
}

void Arguments::End() const {
    if (!IsEmpty()) throw WrongWords("\"" + words[next].text + "\" is too much");
}

}
