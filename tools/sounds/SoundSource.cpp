#include "SoundSource.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "Ensemble.h"
#include "Loudness.h"
#include "Mix.h"
#include "Notation.h"

namespace sounds {

namespace {

const std::map<std::string, Kind> kinds = {
    {"sound", Kind::Effect}, {"loop", Kind::Loop}, {"music", Kind::Music}};
const std::map<Kind, std::string_view> usualLevels = {
    {Kind::Effect, "thing"}, {Kind::Loop, "hum"}, {Kind::Music, "music"}};

[[noreturn]] void Fail(const std::string& reason) {
    throw std::invalid_argument(reason);
}

/// Everything that a line sets holds from there to the end of the file.
class Reader {
public:
    std::vector<Sound> Read(std::string_view text) {
        std::istringstream lines{std::string(text)};
        for (std::string written; std::getline(lines, written);) {
            line++;
            std::istringstream stream(written.substr(0, written.find('#')));
            Words words;
            for (std::string word; stream >> word;) words.push_back(word);
            if (words.empty()) continue;

            try {
                ReadLine(words, written[0] == ' ' || written[0] == '\t');
            } catch (const std::invalid_argument& error) {
                throw SourceError(line, error.what());
            }
        }
        if (done.empty()) throw SourceError(1, "there is no `sound`, `loop` or `music` line in this file");
        EndSound();
        return std::move(done);
    }

private:
    struct PartInWork {
        Player player;
        int line = 0;
        int ticks = 0;       // from the part's beginning to here
        int barStart = 0;    // ticks
        int noteBefore = 0;  // its length in ticks
        std::size_t said = 0;
    };

    void ReadLine(const Words& words, bool isIndented) {
        const std::string& first = words[0];
        if (isIndented) {
            if (parts.empty()) Fail("an indented line continues the notes above it, and there are none");
            ReadNotes(words);
        } else if (kinds.contains(first)) {
            BeginSound(words);
        } else if (first == "tempo" || first == "room" || first == "metre" || first == "level") {
            if (!parts.empty()) EndSound();
            if (first == "level") level = ReadLevel(words.size() == 2 ? words[1] : "");
            if (first == "tempo") tempo = ReadValue(words, 20, 400);
            if (first == "room") room = ReadValue(words, 0, 1);
            if (first == "metre") bar = ReadLength(words.size() == 2 ? words[1] : "");
        } else if (first == "chord") {
            ensemble.AddChord(words);
        } else if (first == "rhythm") {
            ensemble.AddRhythm(words);
        } else if (first == "instrument") {
            ensemble.AddInstrument(words);
        } else {
            std::size_t next = 0;
            const Player player = ensemble.ReadPlayer(words, next);
            if (!isOpen) Fail("these notes belong to no sound: `sound`, `loop` or `music` begins one");
            parts.push_back({.player = player, .line = line});
            ReadNotes(Words(words.begin() + static_cast<std::ptrdiff_t>(next), words.end()));
        }
    }

    // ---- sounds ----

    void BeginSound(const Words& words) {
        EndSound();
        isOpen = true;
        const bool isTimed = words[0] == "sound" && words.size() == 3;
        if (words.size() != 2 && !isTimed) Fail("write `" + words[0] + " PATH`, as in `sound ui/click`");
        const std::string& path = words[1];
        const bool isPlain = std::ranges::all_of(path, [](char c) {
            return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '-' || c == '/';
        });
        if (!isPlain || path.starts_with('/') || path.ends_with('/') || path.find("//") != path.npos) {
            Fail("'" + path + "' is no path of small letters, digits and dashes, such as `ui/click`");
        }
        done.push_back({.path = path, .line = line, .kind = kinds.at(words[0]), .length = longestEffect});
        if (isTimed)
            done.back().length = ReadValue({"sound " + path, words[2]}, longestEffect, longestMovement);
    }

    void EndSound() {
        if (!isOpen) return;
        isOpen = false;
        Sound& sound = done.back();
        if (parts.empty()) throw SourceError(sound.line, sound.path + " has no notes");

        const int longest = std::ranges::max_element(parts, {}, &PartInWork::ticks)->ticks;
        if (sound.GoesRound()) sound.length = Seconds(longest);
        sound.loudness = level.value_or(ReadLevel(usualLevels.at(sound.kind)));
        sound.room = room;
        for (PartInWork& part : parts) {
            if (part.ticks == 0) throw SourceError(part.line, "this instrument has no notes");
            if (sound.GoesRound()) Repeat(part, longest);
            sound.parts.push_back(std::move(part.player.part));
        }
        parts.clear();
    }

    /// In a loop a short part starts again until the longest one is over.
    void Repeat(PartInWork& part, int longest) const {
        if (longest % part.ticks != 0) {
            throw SourceError(part.line, "this part lasts " + Fraction(part.ticks) +
                                             " and does not fit evenly into the whole, " + Fraction(longest));
        }
        std::vector<Note>& notes = part.player.part.notes;
        const std::size_t once = notes.size();
        for (int start = part.ticks; start < longest; start += part.ticks) {
            for (std::size_t i = 0; i < once; i++) {
                notes.push_back(notes[i]);
                notes.back().start += Seconds(start);
            }
        }
    }

    // ---- notes ----

    double Seconds(int ticks) const { return ticks * 4 * 60 / (tempo * wholeNote); }

    void ReadNotes(const Words& words) {
        PartInWork& part = parts.back();
        for (const std::string& word : words) {
            if (word == "|") {
                EndBar(part);
            } else if (part.player.rhythm.empty()) {
                const NoteWord note = ReadNote(word, part.noteBefore);
                part.noteBefore = note.ticks;
                Play(part, ensemble.ReadPitches(note.what), note);
            } else {
                PlayRhythm(part, ensemble.ReadPitches(word));
            }
        }
        const Sound& sound = done.back();
        if (!sound.GoesRound() && Seconds(part.ticks) > sound.length + 0.001) {
            std::ostringstream reason;
            reason << "the notes last " << Seconds(part.ticks) << " s, and this sound at most "
                   << sound.length << "; for a longer movement write its seconds behind the path";
            Fail(reason.str());
        }
    }

    /// The chord lasts one round of the rhythm.
    void PlayRhythm(PartInWork& part, const Pitches& chord) const {
        for (const NoteWord& beat : part.player.rhythm) {
            Pitches pitches = beat.what == "-" ? Pitches() : chord;
            if (beat.what[0] >= '1' && beat.what[0] <= '9' && !chord.notes.empty()) {
                const auto number = static_cast<std::size_t>(beat.what[0] - '1');
                if (number >= chord.notes.size())
                    Fail("the chord has no note " + beat.what + " for its rhythm");
                pitches = {{chord.notes[number]}, chord.notes[number]};
            }
            Play(part, pitches, beat);
        }
    }

    void Play(PartInWork& part, Pitches pitches, const NoteWord& word) const {
        Player& player = part.player;
        if (word.isUpstroke) std::ranges::reverse(pitches.notes);
        double start = Seconds(part.ticks);
        for (const double pitch : pitches.notes) {
            Note note{start, Seconds(word.ticks), pitch, pitches.notes.size() == 1 ? pitches.glide : pitch};
            note.loudness = (word.isLoud ? 1.35 : word.isShy ? 0.6 : 1) / std::sqrt(pitches.notes.size());
            note.syllable = player.syllables[part.said % player.syllables.size()];
            player.part.notes.push_back(note);
            start += player.part.Setting("strum");
        }
        part.said += !pitches.notes.empty();
        part.ticks += word.ticks;
    }

    void EndBar(PartInWork& part) const {
        const int lasted = part.ticks - part.barStart;
        if (lasted == 0 || lasted % bar != 0) {
            Fail("before this | lies " + Fraction(lasted) + ", and a bar lasts " + Fraction(bar));
        }
        part.barStart = part.ticks;
    }

    Ensemble ensemble;
    double tempo = 120;  // quarter notes a minute
    double room = 0;
    int bar = wholeNote;
    std::optional<double> level;  // dBFS; without one, each kind has its own

    int line = 0;
    std::vector<PartInWork> parts;  // of the sound that is being read
    std::vector<Sound> done;        // that one is the last
    bool isOpen = false;            // while it may get more notes
};

}

std::vector<Sound> ReadSounds(std::string_view text) {
    return Reader().Read(text);
}

}
