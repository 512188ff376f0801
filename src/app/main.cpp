#include <cstdlib>
#include <iostream>

#include "app/CommandLine.h"
#include "app/script/ScriptedPlayer.h"
#include "app/StartUp.h"
#include "engine/drawing/Screen.h"
#include "engine/events/MainThread.h"
#include "engine/files/Files.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Settings.h"
#include "engine/time/Pace.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

using namespace engine;

namespace {

int Play(const app::CommandLine& options) {
    BecomeMainThread();
    if (!options.data.empty()) DataFolder::Set(options.data);
    for (const std::filesystem::path& file : options.settings) Settings::LayOver(file);
    if (options.seed) Random::Seed(*options.seed);
    if (options.isHeadless) setenv("ALSOFT_DRIVERS", "null", 0);

    std::optional<app::ScriptedPlayer> player;
    if (!options.script.empty()) {
        player.emplace(app::Script(options.script), options.isHeadless);
        Pace::Follow([&player] { return player->NextPicture(); });
    }
    Time::SetStepped(player.has_value());

    std::string error;
    if (!Window::Open({.size = options.size, .isOffscreen = options.isHeadless}, error))
        throw std::runtime_error(
            options.isHeadless ? error : error + ". With --headless --script FILE the game plays unseen");
    if (player) player->Begin();
    app::StartUp::Run();
    while (!Frame::IsQuitting()) {
        Frame::Run(Pace::NextFrame());
        Window::Present();
    }
    const bool isWell = !player || player->Finish();
    Frame::ShutDown();
    Window::Close();
    if (!Scenes::Failure().empty()) throw std::runtime_error(Scenes::Failure());
    return isWell ? EXIT_SUCCESS : EXIT_FAILURE;
}

}

int main(int argc, char** argv) {
    try {
        return Play(app::CommandLine::Read({argv + 1, static_cast<std::size_t>(std::max(argc - 1, 0))}));
    } catch (const std::exception& error) {
        std::cerr << "tessary: " << error.what() << std::endl;
        return EXIT_FAILURE;
    }
}
