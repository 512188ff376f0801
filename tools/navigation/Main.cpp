#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <set>

#include "Baking.h"

namespace fs = std::filesystem;

namespace {

std::string Read(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

/// The first bytes of a baked file. It tells when the file is up to date, for the text and this program.
std::string Mark(const std::string& text) {
    std::uint64_t hash = 0xcbf29ce484222325;
    for (const char byte : TOOL_VERSION + text)
        hash = (hash ^ static_cast<unsigned char>(byte)) * 0x100000001b3;
    return "GROUND01" + std::string(reinterpret_cast<const char*>(&hash), sizeof hash);
}

/// Other builds may write the same file, so it is never there in part.
void Write(const fs::path& file, const std::string& contents) {
    const fs::path fresh = file.native() + "." + std::to_string(getpid());
    std::ofstream(fresh, std::ios::binary) << contents;
    if (fs::file_size(fresh) != contents.size()) throw std::runtime_error("cannot be written");
    fs::rename(fresh, file);
}

}

// Bakes the authored ground into what the game loads: navigation SOURCES RESULTS
int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: navigation SOURCES RESULTS" << std::endl;
        return 2;
    }
    const fs::path sources = argv[1], results = argv[2];
    fs::create_directories(results);
    std::set<fs::path> wanted;
    int status = 0;
    if (fs::exists(sources))
        for (const auto& source : fs::directory_iterator(sources)) {
            if (source.path().extension() != ".json") continue;
            const fs::path result = results / source.path().stem().concat(".ground");
            wanted.insert(result);
            try {
                const std::string text = Read(source.path());
                const std::string mark = Mark(text);
                if (fs::exists(result) && Read(result).starts_with(mark)) continue;
                Write(result, mark + navigation::Bake(navigation::ReadGround(text)));
            } catch (const std::exception& error) {
                std::cerr << source.path().native() << ": " << error.what() << std::endl;
                status = 1;
            }
        }
    for (const auto& result : fs::directory_iterator(results))
        if (result.path().extension() == ".ground" && !wanted.contains(result.path()))
            fs::remove(result.path());
    return status;
}
