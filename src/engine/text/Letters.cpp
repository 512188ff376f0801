/*
 * Lowers ASCII letters independently of the locale; other bytes, UTF-8 sequences included, stay
 * unchanged.
 */
#include "engine/text/Letters.h"

namespace engine {

std::string InSmallLetters(std::string_view text) {
    std::string small(text);
    for (char& letter : small)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return small;
}

}
