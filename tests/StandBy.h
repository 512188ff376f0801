#pragma once
#include <string>
#include <vector>

/// Waits at this socket for `run-test` and returns in a copy of the process for each test it asks for, with
/// the arguments for Google Test. So a program is loaded once for all its tests, and each still has
/// everything to itself.
std::vector<std::string> StandBy(const char* socket);
