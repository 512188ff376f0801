/*
 * Brings a folder of results in line with a folder of sources and does over only what is out of
 * date. MakeSounds runs the whole course under a file lock: it compares marks and file sizes with
 * the record of the last run, reads the changed sources, has their sounds mixed and saved on
 * several threads, removes files no longer wanted, and writes lengths and record. The order
 * matters: the changed sources are all read before a sound is saved, and the full record comes
 * last.
 */
#include "Workshop.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <iterator>
#include <mutex>
#include <sstream>
#include <thread>

#include "SoundFile.h"
#include "SoundSource.h"

namespace sounds {

namespace fs = std::filesystem;

namespace {

struct Source {
    fs::path file;
    std::string name;  // below the folder of sources
    std::string text;
    std::string mark;  // changes with the text and with this program
};

/// What became of a source.
struct Made {
    std::string mark;
    std::map<std::string, std::uintmax_t> files;  // with their sizes
};
using Record = std::map<std::string, Made>;  // by the source's name

constexpr const char* lengthsFile = "lengths";

/// Two builds that share their results take turns. The lock ends with the program, however it ends.
class Lock {
public:
    explicit Lock(const fs::path& folder)
        : file(open((folder / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666)) {
        if (file < 0 || flock(file, LOCK_EX) != 0) {
            throw std::runtime_error("cannot write in " + folder.string());
        }
    }
    // A copy would close the same descriptor and so give up the lock early.
    Lock(const Lock&) = delete;
    ~Lock() { close(file); }

private:
    int file;
};

std::string Mark(std::string_view text) {
    std::uint64_t hash = 0xcbf29ce484222325;
    for (const std::string_view part : {std::string_view(SOUNDS_VERSION), text}) {
        // The version goes in first, so that a new one changes the marks and has the sources made
        // again. Without the cast, bytes above 127 would be negative where char is signed, and the
        // marks would differ there.
        for (const char byte : part) hash = (hash ^ static_cast<unsigned char>(byte)) * 0x100000001b3;
    }
    std::ostringstream hex;
    hex << std::hex << hash;
    return hex.str();
}

std::vector<Source> FindSources(const fs::path& folder) {
    std::vector<Source> sources;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".sound") continue;
        std::ifstream in(entry.path(), std::ios::binary);
        if (!in) throw std::runtime_error("cannot read " + entry.path().string());
        const std::string text(std::istreambuf_iterator<char>(in), {});
        sources.push_back({entry.path(), entry.path().lexically_relative(folder).string(), text, Mark(text)});
    }
    // The folder is walked in no fixed order; sorting makes the same sources yield the same
    // complaints.
    std::ranges::sort(sources, {}, &Source::name);
    return sources;
}

Record ReadRecord(const fs::path& file) {
    Record record;
    std::ifstream in(file);
    std::string source, mark, name;
    std::uintmax_t size = 0, count = 0;
    // A missing file gives an empty record, so everything is made. An entry such as "owl.sound"
    // 1f3a 2 is followed by two pairs of name and size; those names are unquoted and must hold no
    // blanks.
    while (in >> std::quoted(source) >> mark >> count) {
        Made made{mark, {}};
        for (; count > 0 && in >> name >> size; count--) made.files[name] = size;
        // An entry cut short leaves the count above 0 and is dropped, so its source will be taken
        // as changed.
        if (count == 0) record[source] = made;
    }
    return record;
}

/// In one step, so that nobody reads half of it.
void Write(const std::string& text, const fs::path& file) {
    const fs::path unfinished = file.string() + ".part";
    std::ofstream out(unfinished);
    out << text;
    // Closing writes out what is still buffered, so that a full disk shows before the old file is
    // replaced.
    out.close();
    if (!out) throw std::runtime_error("cannot write " + file.string());
    fs::rename(unfinished, file);
}

void WriteRecord(const Record& record, const fs::path& file) {
    std::ostringstream out;
    for (const auto& [source, made] : record) {
        out << std::quoted(source) << ' ' << made.mark << ' ' << made.files.size() << '\n';
        for (const auto& [name, size] : made.files) out << "  " << name << ' ' << size << '\n';
    }
    Write(out.str(), file);
}

/// For the game, which need not open a sound to know how long it is. Each line is true of a file of that
/// size.
void WriteLengths(const std::map<std::string, std::uintmax_t>& files, const fs::path& results) {
    std::ostringstream out;
    for (const auto& [name, size] : files) {
        const Length length = ReadLength(results / name);
        out << name << ' ' << size << ' ' << length.frames << ' ' << length.channels << ' ' << length.rate
            << '\n';
    }
    Write(out.str(), results / lengthsFile);
}

bool IsUpToDate(const Source& source, const Record& record, const fs::path& results) {
    const auto made = record.find(source.name);
    if (made == record.end() || made->second.mark != source.mark) return false;
    // A missing file sets the error code instead of throwing. Sizes are compared, not contents; a
    // source without sounds needs only the right mark.
    return std::ranges::all_of(made->second.files, [&](const auto& file) {
        std::error_code missing;
        return fs::file_size(results / file.first, missing) == file.second && !missing;
    });
}

std::string FileName(const Sound& sound) {
    return sound.path + std::string(Extension(sound));
}

/// Reads what has changed and enters it in the record beside what has not.
std::vector<Sound> ReadChanged(const std::vector<Source>& changed, Record& record) {
    // Starts with the unchanged sources alone, so a sound may move from one changed source to
    // another without a clash. Paths are compared without extension, so two sounds that differ
    // only there do clash.
    std::map<std::string, std::string> makers;  // by the sound's path
    for (const auto& [source, made] : record) {
        for (const auto& [name, size] : made.files)
            makers[fs::path(name).replace_extension().string()] = source;
    }

    std::vector<Sound> all;
    std::string complaints;
    for (const Source& source : changed) {
        const auto complain = [&](int line, const std::string& reason) {
            complaints += source.file.string() + ":" + std::to_string(line) + ": " + reason + "\n";
        };
        Made& made = record[source.name];
        made.mark = source.mark;
        // Complaints are gathered rather than thrown at once: a SourceError ends the reading of
        // its own source, but the others still get their turn.
        try {
            for (Sound& sound : ReadSounds(source.text)) {
                const auto [maker, isNew] = makers.emplace(sound.path, source.name);
                if (!isNew) complain(sound.line, sound.path + " is already made by " + maker->second);
                // The size stays 0 until MakeSounds has measured the saved file.
                made.files[FileName(sound)] = 0;
                all.push_back(std::move(sound));
            }
        } catch (const SourceError& error) {
            complain(error.line, error.what());
        }
    }
    if (!complaints.empty()) throw std::runtime_error(complaints.substr(0, complaints.size() - 1));
    return all;
}

/// Mixes and saves on all cores, the long pieces first.
void Perform(std::vector<Sound> sounds, const fs::path& results) {
    // If mixing takes as long as the piece, two cores need 5 seconds for pieces of 1, 1 and 4 when
    // the long one comes last, but 4 when it comes first.
    std::ranges::stable_sort(sounds, std::ranges::greater(), &Sound::length);
    std::atomic<std::size_t> next = 0;
    std::mutex speaking;
    std::exception_ptr failure;
    const auto work = [&] {
        for (std::size_t i; (i = next++) < sounds.size();) {
            try {
                Save(Mix(sounds[i]), results / FileName(sounds[i]));
                const std::lock_guard lock(speaking);
                std::cout << "made " << FileName(sounds[i]) << std::endl;
            } catch (...) {
                const std::lock_guard lock(speaking);
                // An exception that left the thread would end the program. It is kept instead, a
                // later one replacing it, and the remaining sounds are still made.
                failure = std::current_exception();
            }
        }
    };
    {
        std::vector<std::jthread> workers;
        const std::size_t cores = std::max(1u, std::thread::hardware_concurrency());
        for (std::size_t i = 0; i < std::min(cores, sounds.size()); i++) workers.emplace_back(work);
    }
    // The workers were joined at the end of the block above, so this needs no mutex.
    if (failure) std::rethrow_exception(failure);
}

}

void MakeSounds(const fs::path& sources, const fs::path& results) {
    fs::create_directories(results);
    // The folder must exist before its lock file can. The record is read only under the lock, or
    // another run could change it in between.
    const Lock lock(results);
    const fs::path recordFile = results / ".record";
    const Record before = ReadRecord(recordFile);

    Record unchanged;
    std::vector<Source> changed;
    for (Source& source : FindSources(sources)) {
        if (IsUpToDate(source, before, results)) {
            unchanged[source.name] = before.at(source.name);
        } else {
            changed.push_back(std::move(source));
        }
    }
    // The unchanged sources all come from the old record, so equal counts mean that no source has
    // vanished.
    if (changed.empty() && unchanged.size() == before.size() && fs::exists(results / lengthsFile)) return;

    Record after = unchanged;
    // Throws if a source is wrong, while the record and the sounds are still untouched.
    std::vector<Sound> sounds = ReadChanged(changed, after);

    // What is about to change leaves the record first: whoever stops us here finds it unmade, not outdated.
    WriteRecord(unchanged, recordFile);
    Perform(std::move(sounds), results);

    std::map<std::string, std::uintmax_t> wanted;
    for (auto& [source, made] : after) {
        for (auto& [name, size] : made.files) wanted[name] = size = fs::file_size(results / name);
    }
    // Comes after Perform, so that old sounds stay until the new ones are saved.
    for (const auto& [source, made] : before) {
        for (const auto& [name, size] : made.files) {
            if (!wanted.contains(name)) fs::remove(results / name);
        }
    }
    WriteLengths(wanted, results);
    // Written when each file it names has been saved and measured.
    WriteRecord(after, recordFile);
}

}
