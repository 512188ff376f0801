#pragma once
#include <filesystem>
#include <fstream>
#include <optional>
#include <string>
#include <vector>

namespace app {

/// A word of a script. Quoted, it may hold blanks and is never a number.
struct Word {
    std::string text;
    bool isQuoted = false;
};

/// What the player is told to do, line by line.
struct ScriptLine {
    int number = 0;
    std::vector<Word> words;
};

/// Reads lines as they are needed, so that whoever writes them can wait for the answer. Empty lines and those
/// that begin with # are left out.
class Script {
public:
    /// "-" for standard input. Throws `std::runtime_error` when there is no such file.
    explicit Script(const std::string& file);
    /// Nothing at the end. Throws `std::runtime_error` for a quotation mark without its partner.
    std::optional<ScriptLine> Next();

    /// Somebody listens for answers.
    bool IsDialogue() const { return file == "-"; }
    /// Where it lies; empty for standard input.
    std::filesystem::path Folder() const { return std::filesystem::path(file).parent_path(); }
    /// "title.play:12", for messages.
    std::string Place() const { return file + ":" + std::to_string(number); }

private:
    std::string file;
    std::ifstream lines;
    int number = 0;
};

}
