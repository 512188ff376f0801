#pragma once
#include <sys/types.h>

#include <string>
#include <vector>

namespace BrowserPlugin {

/// A program in a process of its own that reads its orders from file 3 and answers on file 4. It gets nothing
/// else of the game's.
class PipedProgram {
public:
    /// The first argument is looked for on the PATH. Throws `std::system_error` when it cannot be started.
    explicit PipedProgram(const std::vector<std::string>& arguments);
    /// Closes the pipes, which ends a program in good order, and soon ends one that goes on.
    ~PipedProgram();
    PipedProgram(const PipedProgram&) = delete;
    PipedProgram& operator=(const PipedProgram&) = delete;

    /// Neither blocks.
    int Orders() const { return orders; }
    int Answers() const { return answers; }

private:
    int orders = -1;
    int answers = -1;
    pid_t process = 0;
};

}
