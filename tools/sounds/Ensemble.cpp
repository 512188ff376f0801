#include "Ensemble.h"

#include <algorithm>
#include <span>
#include <sstream>
#include <stdexcept>

#include "Instruments.h"
#include "Voice.h"

namespace sounds {

namespace {

std::string Join(const Words& words) {
    std::string joined;
    for (const std::string& word : words) joined += (joined.empty() ? "" : ", ") + word;
    return joined;
}

bool IsSetting(const std::string& word) {
    return word.size() > 1 && std::ranges::all_of(word, [](char c) { return c >= 'a' && c <= 'z'; });
}

Words ReadSyllables(const std::string& text) {
    Words syllables;
    std::istringstream stream(text);
    for (std::string syllable; std::getline(stream, syllable, '-');) {
        const bool isKnown = syllable.find_first_not_of(SpokenLetters()) == syllable.npos;
        if (!isKnown || syllable.find_first_of("aeiou") == syllable.npos) {
            throw std::invalid_argument("nobody can say '" + syllable +
                                        "': a syllable has a vowel and only the letters " +
                                        std::string(SpokenLetters()));
        }
        syllables.push_back(syllable);
    }
    return syllables;
}

}

Ensemble::Ensemble() {
    for (const Instrument& instrument : Instruments()) {
        players[std::string(instrument.name)].part.instrument = &instrument;
    }
}

void Ensemble::AddChord(const Words& words) {
    if (words.size() < 4 || words[1][0] < 'A' || words[1][0] > 'Z') {
        throw std::invalid_argument("write a chord as `chord Am A3 C4 E4`");
    }
    Pitches chord;
    for (std::size_t i = 2; i < words.size(); i++) chord.notes.push_back(ReadPitch(words[i]));
    chords[words[1]] = chord;
}

void Ensemble::AddRhythm(const Words& words) {
    if (words.size() < 3) throw std::invalid_argument("write a rhythm as `rhythm NAME x:1/4 x:1/8 x`");
    std::vector<NoteWord> rhythm;
    for (std::size_t i = 2; i < words.size(); i++) {
        rhythm.push_back(ReadNote(words[i], rhythm.empty() ? 0 : rhythm.back().ticks));
        const std::string& what = rhythm.back().what;
        if (what.size() != 1 || std::string_view("x-123456789").find(what[0]) == std::string_view::npos) {
            throw std::invalid_argument(
                "'" + words[i] + "' in a rhythm: x is a whole chord, 1 to 9 one of its notes, - a rest");
        }
    }
    rhythms[words[1]] = rhythm;
}

void Ensemble::AddInstrument(const Words& words) {
    if (words.size() < 3) throw std::invalid_argument("write `instrument NAME LIKE-WHICH settings`");
    std::size_t next = 2;
    const Player player = ReadPlayer(words, next);
    if (next < words.size()) throw std::invalid_argument("'" + words[next] + "' is no setting");
    players[words[1]] = player;
}

Player Ensemble::ReadPlayer(const Words& words, std::size_t& next) const {
    const auto known = players.find(words[next]);
    if (known == players.end()) {
        Words names;
        for (const auto& [name, player] : players) names.push_back(name);
        throw std::invalid_argument("there is no instrument '" + words[next] + "', only " + Join(names));
    }
    Player player = known->second;
    for (next++; next < words.size() && IsSetting(words[next]); next += 2) {
        if (next + 1 == words.size()) throw std::invalid_argument("'" + words[next] + "' has no value");
        ReadSetting(player, words[next], words[next + 1]);
    }
    return player;
}

void Ensemble::ReadSetting(Player& player, const std::string& name, const std::string& value) const {
    const Instrument& instrument = *player.part.instrument;
    if (name == "rhythm") {
        const auto rhythm = rhythms.find(value);
        if (rhythm == rhythms.end()) throw std::invalid_argument("there is no rhythm '" + value + "'");
        player.rhythm = rhythm->second;
        return;
    }
    if (name == "says" && instrument.speaks) {
        player.syllables = ReadSyllables(value);
        return;
    }

    Words names = {"rhythm"};
    if (instrument.speaks) names.push_back("says");
    for (const auto list : {std::span<const Setting>(instrument.settings), CommonSettings()}) {
        for (const Setting& setting : list) {
            names.emplace_back(setting.name);
            if (setting.name != name) continue;
            player.part.settings[name] = ReadValue({name, value}, setting.least, setting.most);
            return;
        }
    }
    throw std::invalid_argument(std::string(instrument.name) + " has no setting '" + name + "', only " +
                                Join(names));
}

Pitches Ensemble::ReadPitches(const std::string& what) const {
    if (what == "-") return {};
    if (what == "x") return {{440}, 440};
    if (const auto chord = chords.find(what); chord != chords.end()) return chord->second;

    const std::size_t arrow = what.find('>');
    const double pitch = ReadPitch(std::string_view(what).substr(0, arrow));
    return {{pitch}, arrow == what.npos ? pitch : ReadPitch(std::string_view(what).substr(arrow + 1))};
}

double ReadValue(const Words& words, double least, double most) {
    const auto value = words.size() == 2 ? ReadNumber(words[1]) : std::nullopt;
    if (!value || !(*value >= least && *value <= most)) {
        std::ostringstream reason;
        reason << "`" << words[0] << "` needs a number from " << least << " to " << most;
        throw std::invalid_argument(reason.str());
    }
    return *value;
}

}
