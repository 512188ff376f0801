#include "engine/files/FreshFile.h"

#include <unistd.h>

#include <cerrno>
#include <mutex>
#include <vector>

namespace fs = std::filesystem;

namespace engine {

namespace {

// Numbers are used again, so that what a killed game leaves behind is written over by the next one.
std::mutex mutex;
std::vector<bool> isTaken;

int TakeNumber() {
    const std::lock_guard lock(mutex);
    const auto free = std::ranges::find(isTaken, false);
    const auto number = free - isTaken.begin();
    if (free == isTaken.end()) isTaken.push_back(false);
    isTaken[number] = true;
    return static_cast<int>(number);
}

void GiveBack(int number) {
    const std::lock_guard lock(mutex);
    isTaken[number] = false;
}

[[noreturn]] void Fail(const char* what, const fs::path& place) {
    throw fs::filesystem_error(what, place, std::error_code(errno, std::generic_category()));
}

}

FreshFile::FreshFile(fs::path where)
    : place(std::move(where)),
      number(TakeNumber()),
      part(fs::path(place) += ".part" + std::to_string(number)),
      file(std::fopen(part.c_str(), "wb")) {
    if (file) return;
    GiveBack(number);
    Fail("cannot write", place);
}

FreshFile::~FreshFile() {
    if (file) std::fclose(file);
    std::error_code isInPlace;
    fs::remove(part, isInPlace);
    GiveBack(number);
}

void FreshFile::Write(std::string_view contents) {
    if (std::fwrite(contents.data(), 1, contents.size(), file) != contents.size())
        Fail("cannot write", place);
}

void FreshFile::Finish() {
    // Without this a phone that loses its power may find the new name on an empty file.
    if (std::fflush(file) != 0 || fsync(fileno(file)) != 0) Fail("cannot write", place);
    if (std::fclose(std::exchange(file, nullptr)) != 0) Fail("cannot write", place);
    fs::rename(part, place);
}

}
