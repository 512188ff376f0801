#include "engine/video/VideoReader.h"

#include <dlfcn.h>

#include <filesystem>
#include <stdexcept>

namespace engine {

namespace {

/// The module lies beside the program and stays open until its end.
OpenFilm* LoadFilms() {
    const auto module = std::filesystem::read_symlink("/proc/self/exe").replace_filename("films.so");
    void* films = dlopen(module.c_str(), RTLD_NOW | RTLD_LOCAL);
    void* open = films ? dlsym(films, OpenFilmName) : nullptr;
    if (!open) throw std::runtime_error(std::string("Films cannot be shown here: ") + dlerror());
    return reinterpret_cast<OpenFilm*>(open);
}

}

std::shared_ptr<VideoPiece> VideoReader::Read(VideoRequest request) {
    static OpenFilm* const open = LoadFilms();
    if (!film) film.reset(open(address, isCancelled));
    return film->Read(std::move(request));
}

}
