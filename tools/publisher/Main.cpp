// The publisher's servers, all in one program on this machine, for playing and for tests:
//
//     publisher [--store FILE] PROGRAM ARGUMENTS...    plays the game with them; they end with it
//     publisher [--store FILE]                         prints the settings that lead a game here, and serves
#include <sys/mman.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <iostream>
#include <stdexcept>

#include "Server.h"

namespace {

struct Options {
    std::string store;
    std::vector<char*> program;

    Options(int argc, char** argv) {
        int next = 1;
        if (next + 1 < argc && std::string(argv[next]) == "--store") {
            store = argv[next + 1];
            next += 2;
        }
        program.assign(argv + next, argv + argc);
    }
};

/// The process that started this one takes it along when it ends, however that happens.
void EndWith(pid_t parent) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (getppid() != parent) std::_Exit(EXIT_SUCCESS);
}

/// A nameless file that a program can read under this path.
std::string FileWith(const std::string& text) {
    const int file = memfd_create("settings", 0);
    if (file < 0 || write(file, text.data(), text.size()) != static_cast<ssize_t>(text.size()))
        throw std::runtime_error("The settings cannot be passed on");
    return "/dev/fd/" + std::to_string(file);
}

/// What is on this machine needs no proxy.
void GoPastProxies() {
    const char* lower = std::getenv("no_proxy");
    const char* upper = std::getenv("NO_PROXY");
    const std::string others = lower ? lower : upper ? upper : "";
    setenv("no_proxy", (others + (others.empty() ? "" : ",") + "127.0.0.1").c_str(), 1);
}

/// This process becomes the game, with its number, its terminal and its exit code.
void Become(std::vector<char*> program, const std::string& settings) {
    std::string option = "--settings";
    std::string file = FileWith(settings);
    program.insert(program.begin() + 1, {option.data(), file.data()});
    program.push_back(nullptr);
    GoPastProxies();
    execv(program[0], program.data());
    throw std::runtime_error(std::string(program[0]) + " cannot be started");
}

void Serve(const Options& options) {
    const pid_t parent = getppid();
    const pid_t game = getpid();
    publisher::Server server;
    if (options.program.empty()) {
        EndWith(parent);
        std::cout << server.Settings() << std::endl;
    } else {
        const std::string settings = server.Settings();
        if (fork() != 0) return Become(options.program, settings);
        EndWith(game);
        std::cerr << "The publisher's side of the game: " << server.Address() << "/" << std::endl;
    }
    publisher::Store store(options.store);
    server.Serve(store);
}

}

int main(int argc, char** argv) {
    try {
        Serve(Options(argc, argv));
    } catch (const std::exception& error) {
        std::cerr << "publisher: " << error.what() << std::endl;
    }
    return EXIT_FAILURE;
}
