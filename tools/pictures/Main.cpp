/*
 * Brings a target folder up to date in one run. `Update` locks it, reads all sources, and compares
 * a fingerprint of each folder with the one in the last index. Changed folders are drawn and
 * packed, with the heavy steps spread over threads, while the other atlases are carried over from
 * the index. New files are written beside the old ones and moved into place at the end, so a
 * failure while drawing or packing leaves the earlier results as they were.
 */
#include <fcntl.h>
#include <sys/file.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <iostream>
#include <numeric>
#include <set>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "Index.h"

// Draws every SVG of a folder and packs the sprites into textures, a set of them for each folder below it.
//
//   pictures assets/art build/content/art
//
// index.json says where each sprite lies; textures are packed RGBA rows. Unchanged folders are not drawn
// again.

namespace fs = std::filesystem;

namespace pictures {
namespace {

struct Source {
    fs::path file;
    std::string name;
    std::string svg;
    std::vector<Sprite> sprites;
};

/// By the folder that names their textures.
using Sources = std::map<std::string, std::vector<Source>>;

std::string ReadFile(const fs::path& file) {
    std::ifstream stream{file, std::ios::binary};
    std::ostringstream content;
    content << stream.rdbuf();
    if (!stream) throw std::runtime_error{file.string() + ": cannot be read"};
    return content.str();
}

/// Beside its final place, which it takes only when everything is written.
void WriteNew(const fs::path& file, const std::string& content) {
    std::ofstream stream{file.string() + ".new", std::ios::binary};
    // Flushed now, because an error in the destructor, as from a full disk, would go unnoticed.
    stream.write(content.data(), static_cast<std::streamsize>(content.size())).flush();
    if (!stream) throw std::runtime_error{file.string() + ".new: cannot be written"};
}

void Replace(const fs::path& file) {
    fs::rename(file.string() + ".new", file);
}

/// Until the program ends, others that write to this folder wait.
void Lock(const fs::path& target) {
    // The descriptor stays open: closing it would give up the lock.
    const int file = open((target / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666);
    if (file < 0 || flock(file, LOCK_EX) != 0)
        throw std::runtime_error{target.string() + ": cannot be locked"};
}

Sources FindSources(const fs::path& root) {
    Sources folders;
    for (const auto& entry : fs::recursive_directory_iterator{root}) {
        if (entry.path().extension() != ".svg") continue;
        const fs::path name = entry.path().lexically_relative(root).replace_extension();
        if (!name.has_parent_path())
            throw std::runtime_error{entry.path().string() +
                                     ": lies in no folder, which would name its textures"};
        // Below `art`, the file `art/ui/icons/ok.svg` is called `ui/icons/ok` and belongs to the
        // folder `ui`, however deep it lies.
        folders[name.begin()->string()].push_back(
            {entry.path(), name.generic_string(), ReadFile(entry.path())});
    }
    // Directories are listed in no fixed order, and the fingerprint depends on the order.
    for (auto& [folder, sources] : folders) std::ranges::sort(sources, {}, &Source::name);
    return folders;
}

std::string Fingerprint(const std::vector<Source>& sources) {
    std::uint64_t hash = 0xcbf29ce484222325;
    const auto add = [&](const std::string& text) {
        // The zero byte keeps neighbours apart: without it, `ab` and `c` would hash like `a` and
        // `bc`.
        for (const unsigned char byte : text + '\0') hash = (hash ^ byte) * 0x100000001b3;
    };
    add(TOOL_VERSION);
    for (const Source& source : sources) {
        add(source.name);
        add(source.svg);
    }
    std::ostringstream text;
    text << std::hex << hash;
    return text.str();
}

/// Calls `work` with every number below `count`, on all cores.
template <class Work>
void OnAllCores(std::size_t count, Work&& work) {
    // Each thread takes the next free number, so a long job does not hold up the others. `work`
    // must not throw, since an exception that leaves a thread ends the program.
    std::atomic<std::size_t> next = 0;
    const auto workSome = [&] {
        for (std::size_t i = next++; i < count; i = next++) work(i);
    };
    // The number of cores may be reported as 0. The threads are joined when the vector goes,
    // before `next` and `workSome`, which they use.
    std::vector<std::jthread> threads(std::max(1u, std::thread::hardware_concurrency()));
    for (std::jthread& thread : threads) thread = std::jthread{workSome};
}

/// Throws a list of everything that is wrong.
void DrawAll(const std::vector<Source*>& sources) {
    // One slot for each source: the threads need no lock, and the report keeps the order of the
    // sources.
    std::vector<std::string> problems(sources.size());
    OnAllCores(sources.size(), [&](std::size_t i) {
        try {
            sources[i]->sprites = Draw(sources[i]->name, sources[i]->svg);
        } catch (const std::exception& error) {
            problems[i] = sources[i]->file.string() + ": " + error.what() + "\n";
        }
    });
    const std::string report = std::accumulate(problems.begin(), problems.end(), std::string{});
    if (!report.empty()) throw std::runtime_error{report};
}

/// What is no texture that a sprite needs: older ones, and what an interrupted run has left.
void RemoveLeftovers(const fs::path& target, const Atlases& atlases) {
    // The lock file must stay, or a later run could lock a new one while others still hold or
    // await the old.
    std::set<std::string> needed{"index.json", ".lock"};
    for (const auto& [folder, atlas] : atlases)
        for (const Json& texture : atlas.textures) needed.insert(texture["file"]);
    for (const auto& entry : fs::directory_iterator{target})
        if (!needed.contains(entry.path().filename())) fs::remove(entry);
}

void Update(const fs::path& root, const fs::path& target) {
    fs::create_directories(target);
    Lock(target);
    Sources folders = FindSources(root);
    Atlases atlases = ReadIndex(target);

    const auto isGone = [&](const auto& atlas) { return !folders.contains(atlas.first); };
    const bool someAreGone = std::erase_if(atlases, isGone) > 0;
    std::vector<Source*> changed;
    for (auto& [folder, sources] : folders) {
        const std::string fingerprint = Fingerprint(sources);
        // A new folder, or one dropped by `ReadIndex`, gets an empty atlas here, and its empty
        // fingerprint differs from any hash.
        if (atlases[folder].fingerprint == fingerprint) continue;
        atlases[folder] = {.fingerprint = fingerprint};
        for (Source& source : sources) changed.push_back(&source);
    }
    // With no index and nothing to draw, the run goes on and writes an index all the same.
    if (changed.empty() && !someAreGone && fs::exists(target / "index.json")) return;

    DrawAll(changed);
    std::map<fs::path, std::string> textures;
    for (auto& [folder, sources] : folders) {
        std::vector<Sprite> sprites;
        for (Source& source : sources) std::ranges::move(source.sprites, std::back_inserter(sprites));
        // Unchanged folders were not drawn and keep the atlas from the index.
        if (sprites.empty()) continue;
        const Packed packed = Pack(sprites);
        std::vector<PackedTexture> files(packed.textures.size());
        OnAllCores(files.size(), [&](std::size_t i) { files[i] = PackSizes(packed.textures[i]); });
        atlases[folder] = Describe(folder, atlases[folder].fingerprint, sprites, packed, files);
        for (std::size_t i = 0; i < files.size(); ++i)
            textures[target / atlases[folder].textures[i]["file"]] = std::move(files[i].bytes);
        std::cout << (root / folder).string() << ": " << sprites.size() << " sprites\n";
    }

    const std::string index = IndexText(atlases);
    for (const auto& [file, texture] : textures) WriteNew(file, texture);
    WriteNew(target / "index.json", index);
    // The index follows its textures, so it names none that is not yet in place. If the run breaks
    // off before that, the old fingerprints remain and the changed folders are made again.
    for (const auto& [file, texture] : textures) Replace(file);
    Replace(target / "index.json");
    RemoveLeftovers(target, atlases);
}

}
}

int main(int count, char** arguments) try {
    if (count != 3) throw std::runtime_error{"usage: pictures SOURCES TARGET"};
    pictures::Update(arguments[1], arguments[2]);
    return 0;
} catch (const std::exception& error) {
    const std::string_view problem = error.what();
    std::cerr << problem << (problem.ends_with('\n') ? "" : "\n");
    return 1;
}
