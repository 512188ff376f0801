/*
 * Starts a program in a process of its own and keeps the game's ends of two pipes to it. The
 * constructor lays out which files the program gets, starts it and takes the game's ends out of
 * the two Pipe objects, which close whatever they still hold, also when the start fails. The
 * destructor closes the pipes first, then gives the program time to end, and finally kills its
 * process group.
 */
#include "quillory/base/browser/plugin/PipedProgram.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <memory>
#include <system_error>
#include <thread>

namespace BrowserPlugin {

namespace {

constexpr int OrdersThere = 3;
constexpr int AnswersThere = 4;

void Check(int error, const char* what) {
    if (error != 0) throw std::system_error(error, std::generic_category(), what);
}

struct Pipe {
    int out = -1;
    int in = -1;

    Pipe() {
        int ends[2];
        Check(pipe2(ends, O_CLOEXEC) == 0 ? 0 : errno, "no pipe");
        // Out of the way of the numbers that the program knows them by.
        out = fcntl(ends[0], F_DUPFD_CLOEXEC, AnswersThere + 1);
        in = fcntl(ends[1], F_DUPFD_CLOEXEC, AnswersThere + 1);
        close(ends[0]);
        close(ends[1]);
    }
    ~Pipe() {
        if (out >= 0) close(out);
        if (in >= 0) close(in);
    }
    Pipe(const Pipe&) = delete;
    Pipe& operator=(const Pipe&) = delete;
};

// Leaves -1 in the Pipe, whose destructor then does not close the end that is handed out.
int Keep(int& end) {
    fcntl(end, F_SETFL, O_NONBLOCK);
    return std::exchange(end, -1);
}

}

PipedProgram::PipedProgram(const std::vector<std::string>& arguments) {
    Pipe toProgram;
    Pipe fromProgram;

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    const std::unique_ptr<posix_spawn_file_actions_t, int (*)(posix_spawn_file_actions_t*)> filesKept(
        &files, &posix_spawn_file_actions_destroy);
    for (const int standard : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&files, standard, "/dev/null", O_RDWR, 0);
    posix_spawn_file_actions_adddup2(&files, toProgram.out, OrdersThere);
    posix_spawn_file_actions_adddup2(&files, fromProgram.in, AnswersThere);
    // Files 3 and 4 stay open in the program, because dup2 makes copies without the close-on-exec
    // flag. From 5 on nothing is left.
    posix_spawn_file_actions_addclosefrom_np(&files, AnswersThere + 1);

    // A group of its own, since a program may start others.
    posix_spawnattr_t manner;
    posix_spawnattr_init(&manner);
    const std::unique_ptr<posix_spawnattr_t, int (*)(posix_spawnattr_t*)> mannerKept(
        &manner, &posix_spawnattr_destroy);
    // With no group number set, the program's own process number becomes that of the group, which
    // the destructor relies on.
    posix_spawnattr_setflags(&manner, POSIX_SPAWN_SETPGROUP);

    std::vector<char*> words;
    for (const std::string& argument : arguments) words.push_back(const_cast<char*>(argument.c_str()));
    words.push_back(nullptr);
    // The spawn call returns its error instead of setting errno, so the result goes straight into
    // Check.
    Check(posix_spawnp(&process, words[0], &files, &manner, words.data(), environ), words[0]);
    orders = Keep(toProgram.in);
    answers = Keep(fromProgram.out);
}

PipedProgram::~PipedProgram() {
    close(orders);
    close(answers);
    const auto hasEnded = [this] { return waitpid(process, nullptr, WNOHANG) != 0; };
    // At most 100 waits of 20 milliseconds, about two seconds.
    for (int wait = 0; wait < 100 && !hasEnded(); ++wait)
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    // The minus addresses the group, so others that the program started are killed even when it
    // has ended by itself.
    if (kill(-process, SIGKILL) == 0) waitpid(process, nullptr, 0);
}

}
