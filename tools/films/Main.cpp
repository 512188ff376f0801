// Films for the game, made of its own pictures: plays every template of `assets/templates/films` and records
// what it shows. The clip of the template's `Animator` says how long a film is, its `AudioSource` what is
// heard.
#include <cstdlib>
#include <iostream>
#include <regex>

#include "engine/animation/Animator.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "FilmFile.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

constexpr ivec2 Size(960, 540);
constexpr int PicturesPerSecond = 25;

/// Changes with the template, with everything that it names, and with this tool.
std::string MarkOf(const fs::path& source) {
    const std::string text = Files::Read(source).value_or("");
    std::string all = TOOL_VERSION + text;
    const std::regex path("\"([a-z0-9-]+(?:/[a-zA-Z0-9-]+)+)\"");
    for (std::sregex_iterator match(text.begin(), text.end(), path), end; match != end; ++match) {
        const fs::path name = (*match)[1].str();
        for (const fs::path& file :
             {"art" / name, "art" / name.parent_path(), "rigs" / name, "clips" / name, "sounds" / name})
            for (const char* kind : {".svg", ".json", ".sound"})
                all += Files::Read(AssetsFolder() / (file.string() + kind)).value_or("");
    }
    return std::to_string(std::hash<std::string>()(all));
}

/// The music fades with the last second.
void AddSound(FilmFile& film, SampleReader& music, int channels, int rate, double left) {
    std::vector<float> samples(static_cast<std::size_t>(channels * rate / PicturesPerSecond));
    music.Read(samples);
    std::vector<float> stereo;
    for (std::size_t i = 0; i < samples.size(); ++i)
        for (int copy = channels; copy <= 2; ++copy)
            stereo.push_back(samples[i] * static_cast<float>(std::clamp(left, 0.0, 1.0)));
    film.Add(stereo);
}

void Record(const std::string& name, const fs::path& target) {
    Random::Seed(1);
    SceneObject& scene = Instantiate(Templates::Load("films/" + name));
    const double length = scene.Get<Animator>().CurrentLength();
    const auto music = scene.Get<AudioSource>().Clip().Shared();
    const auto reader = music->Open(0, true);

    FilmFile film(target, Size, PicturesPerSecond, music->Rate());
    for (int picture = 0; picture < length * PicturesPerSecond; ++picture) {
        Frame::Run(picture == 0 ? 0 : 1.0 / PicturesPerSecond);
        film.Add(GraphicsDevice::ReadFrame());
        AddSound(film, *reader, music->Channels(), music->Rate(),
                 length - picture / double(PicturesPerSecond));
    }
    film.Finish();
    scene.DestroyNow();
}

void RecordAll() {
    const fs::path folder = ContentFolder() / "films";
    fs::create_directories(folder);
    for (const auto& entry : fs::directory_iterator(AssetsFolder() / "templates/films")) {
        const std::string name = entry.path().stem();
        const fs::path film = folder / (name + ".mp4");
        const fs::path marked = folder / (name + ".mark");
        const std::string mark = MarkOf(entry.path());
        if (fs::exists(film) && Files::Read(marked) == mark) continue;
        const fs::path unfinished = folder / (name + ".unfinished");
        Record(name, unfinished);
        fs::rename(unfinished, film);
        Files::Write(marked, mark);
    }
}

}

int main() {
    setenv("ALSOFT_DRIVERS", "null", 0);
    try {
        std::string error;
        if (!Window::Open({.size = Size, .isOffscreen = true}, error)) throw std::runtime_error(error);
        Time::SetStepped(true);
        RecordAll();
        Frame::ShutDown();
        Window::Close();
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::cerr << "films: " << error.what() << std::endl;
        return EXIT_FAILURE;
    }
}
