#include "StandBy.h"

#include <poll.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace {

/// A test under way and the `run-test` that waits for it.
struct Copy {
    pid_t process;
    int client;
};

int Listen(const char* path) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::strncpy(address.sun_path, path, sizeof address.sun_path - 1);
    const int listener = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0 ||
        listen(listener, 64) != 0) {
        std::perror(path);
        std::exit(1);
    }
    return listener;
}

/// Takes over the client's streams and returns its arguments.
std::vector<std::string> TakePlaceOf(int client) {
    char text[4096];
    iovec content{text, sizeof text};
    alignas(cmsghdr) char extra[CMSG_SPACE(3 * sizeof(int))];
    msghdr message{};
    message.msg_iov = &content;
    message.msg_iovlen = 1;
    message.msg_control = extra;
    message.msg_controllen = sizeof extra;
    const ssize_t length = recvmsg(client, &message, 0);
    const cmsghdr* header = CMSG_FIRSTHDR(&message);
    if (length <= 0 || !header) std::exit(1);

    int streams[3];
    std::memcpy(streams, CMSG_DATA(header), sizeof streams);
    for (int i = 0; i < 3; ++i) {
        dup2(streams[i], i);
        close(streams[i]);
    }
    std::vector<std::string> arguments;
    for (const char* at = text; at < text + length; at += arguments.back().size() + 1)
        arguments.emplace_back(at);
    return arguments;
}

/// Tells each client how its test has ended.
void Report(std::vector<Copy>& copies) {
    int status = 0;
    while (const pid_t ended = waitpid(-1, &status, WNOHANG)) {
        if (ended < 0) return;
        std::erase_if(copies, [&](const Copy& copy) {
            if (copy.process != ended) return false;
            send(copy.client, &status, sizeof status, MSG_NOSIGNAL);
            close(copy.client);
            return true;
        });
    }
}

}

std::vector<std::string> StandBy(const char* socket) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);  // whoever started it may be killed
    const int listener = Listen(socket);
    std::signal(SIGCHLD, [](int) {});  // ends a wait, and only a wait
    sigset_t ends, before;
    sigemptyset(&ends);
    sigaddset(&ends, SIGCHLD);
    sigprocmask(SIG_BLOCK, &ends, &before);

    std::vector<Copy> copies;
    while (true) {
        Report(copies);
        std::vector<pollfd> watched{{listener, POLLIN, 0}};
        for (const Copy& copy : copies) watched.push_back({copy.client, 0, 0});
        if (ppoll(watched.data(), watched.size(), nullptr, &before) < 0) continue;
        for (std::size_t i = 1; i < watched.size(); ++i)
            if (watched[i].revents) kill(copies[i - 1].process, SIGKILL);  // nobody waits for it any more
        if (!watched[0].revents) continue;

        const int client = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
        const pid_t process = fork();
        if (process != 0) {
            copies.push_back({process, client});
            continue;
        }
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        std::signal(SIGCHLD, SIG_DFL);
        sigprocmask(SIG_SETMASK, &before, nullptr);
        for (const Copy& copy : copies) close(copy.client);
        close(listener);
        auto arguments = TakePlaceOf(client);
        close(client);
        return arguments;
    }
}
