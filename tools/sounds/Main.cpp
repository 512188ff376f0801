#include <exception>
#include <iostream>

#include "Workshop.h"

// Turns the written sounds into sound files: sounds SOURCES RESULTS
int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: sounds SOURCES RESULTS" << std::endl;
        return 2;
    }
    try {
        sounds::MakeSounds(argv[1], argv[2]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}
