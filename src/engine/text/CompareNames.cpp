#include "engine/text/Culture.h"
#include "engine/text/Utf8.h"

namespace engine {

namespace {

// The plain letters behind U+00C0 to U+017F.
constexpr std::string_view plainLetters =
    "aaaaaaaceeeeiiiidnooooo*ouuuuyts"
    "aaaaaaaceeeeiiiidnooooo/ouuuuyty"
    "aaaaaaccccccccddddeeeeeeeeeegggggggghhhhiiiiiiiiiiiijjkkklllllll"
    "lllnnnnnnnnnoooooooorrrrrrssssssssttttttuuuuuuuuuuuuwwyyyzzzzzzs";
static_assert(plainLetters.size() == 0x180 - 0xC0);

char32_t PlainLetter(char32_t character) {
    if (character >= 'A' && character <= 'Z') return character + ('a' - 'A');
    if (character >= 0xC0 && character < 0x180) return static_cast<char32_t>(plainLetters[character - 0xC0]);
    return character;
}

int Compare(char32_t left, char32_t right) {
    return left < right ? -1 : left > right;
}

}

int CompareNames(std::string_view left, std::string_view right) {
    int byAccents = 0;
    int byCase = 0;
    while (!left.empty() && !right.empty()) {
        const char32_t a = TakeCharacter(left);
        const char32_t b = TakeCharacter(right);
        if (const int byLetters = Compare(PlainLetter(a), PlainLetter(b))) return byLetters;
        if (byAccents == 0) byAccents = (a >= 0xC0) - (b >= 0xC0);
        if (byCase == 0) byCase = Compare(b, a);  // small letters first
    }
    if (left.empty() != right.empty()) return left.empty() ? -1 : 1;
    return byAccents != 0 ? byAccents : byCase;
}

}
