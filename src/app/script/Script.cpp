#include "app/script/Script.h"

#include <iostream>
#include <stdexcept>

namespace app {

namespace {

std::vector<Word> Split(const std::string& line) {
    constexpr const char* Blanks = " \t\r";
    std::vector<Word> words;
    std::size_t at = line.find_first_not_of(Blanks);
    while (at != line.npos && line[at] != '#') {
        const bool isQuoted = line[at] == '"';
        if (isQuoted) ++at;
        const std::size_t end = isQuoted ? line.find('"', at) : line.find_first_of(Blanks, at);
        if (isQuoted && end == line.npos) throw std::runtime_error("a quotation mark has no partner");
        words.push_back({line.substr(at, end == line.npos ? end : end - at), isQuoted});
        at = end == line.npos ? end : line.find_first_not_of(Blanks, end + (isQuoted ? 1 : 0));
    }
    return words;
}

}

Script::Script(const std::string& file) : file(file) {
    if (IsDialogue()) return;
    lines.open(file);
    if (!lines) throw std::runtime_error("The script " + file + " cannot be read");
}

std::optional<ScriptLine> Script::Next() {
    std::string line;
    while (std::getline(IsDialogue() ? std::cin : lines, line)) {
        ++number;
        if (auto words = Split(line); !words.empty()) return ScriptLine{number, std::move(words)};
    }
    return {};
}

}
