// run-test PROGRAM ARGUMENT...  runs a test program. Where the program stands by (see StandBy.h) it lends its
// streams and its ending to a copy of it, which has started in no time.
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>

namespace {

/// Not connected where no such program stands by.
int Connect(const std::string& program) {
    const char* folder = std::getenv("TESTS_STAND_BY");
    if (!folder) return -1;
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::snprintf(address.sun_path, sizeof address.sun_path, "%s/%s", folder,
                  program.substr(program.rfind('/') + 1).c_str());
    const int server = socket(AF_UNIX, SOCK_STREAM, 0);
    return connect(server, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 ? server : -1;
}

void Ask(int server, std::string arguments) {
    const int streams[]{0, 1, 2};
    iovec content{arguments.data(), arguments.size()};
    alignas(cmsghdr) char extra[CMSG_SPACE(sizeof streams)]{};
    msghdr message{};
    message.msg_iov = &content;
    message.msg_iovlen = 1;
    message.msg_control = extra;
    message.msg_controllen = sizeof extra;
    cmsghdr* header = CMSG_FIRSTHDR(&message);
    header->cmsg_level = SOL_SOCKET;
    header->cmsg_type = SCM_RIGHTS;
    header->cmsg_len = CMSG_LEN(sizeof streams);
    std::memcpy(CMSG_DATA(header), streams, sizeof streams);
    sendmsg(server, &message, MSG_NOSIGNAL);
}

}

int main(int argc, char** argv) {
    if (argc < 2) return 2;
    const int server = Connect(argv[1]);
    if (server < 0) {
        execv(argv[1], argv + 1);
        std::perror(argv[1]);
        return 127;
    }
    std::string arguments;
    for (int i = 1; i < argc; ++i) arguments.append(argv[i]) += '\0';
    Ask(server, arguments);

    int status = 0;
    if (recv(server, &status, sizeof status, MSG_WAITALL) != sizeof status) {
        std::fprintf(stderr, "%s no longer stands by\n", argv[1]);
        return 1;
    }
    if (WIFSIGNALED(status)) {
        std::signal(WTERMSIG(status), SIG_DFL);
        std::raise(WTERMSIG(status));
    }
    return WEXITSTATUS(status);
}
