/*
 * Reads a JSON text in one pass by recursive descent. `at` is the next byte to read, and `line`
 * and `lineStart` follow it so that errors and values know their place. `ParseAny` chooses by the
 * first character; lists and objects come back to `ParseValue` for their parts and collect them on
 * two stacks shared by all levels. The first error throws and ends the parse, so a parser is used
 * for one text only.
 */
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <unordered_map>

#include "engine/files/Json.h"
#include "engine/text/Utf8.h"

namespace engine {

namespace {

class Parser {
public:
    Parser(std::string_view text, const JsonOptions& options) : text(text), options(options) {}

    Json ParseAll() {
        // Moving `lineStart` as well makes the first character after the mark column 1.
        if (text.starts_with("\xEF\xBB\xBF")) at = lineStart = 3;
        SkipBlanks();
        Json value = ParseValue();
        SkipBlanks();
        if (at < text.size()) Fail("nothing more is expected after the value");
        return value;
    }

private:
    [[noreturn]] void Fail(std::string_view reason) const { FailAt(reason, at); }
    [[noreturn]] void FailAt(std::string_view reason, std::size_t place) const {
        // The line is the current one, so `place` must lie on it. Texts and numbers can't contain
        // a raw line break, which is why their start can be given later.
        throw JsonError(std::string(reason), line, static_cast<int>(place - lineStart) + 1);
    }
    [[noreturn]] void FailWithout(char expected) const {
        Fail(std::string("'") + expected + "' is expected" + (at < text.size() ? "" : ", not the end"));
    }

    // The zero at the end matches no character that the callers look for, so they need no test of
    // their own for the end.
    char Next() const { return at < text.size() ? text[at] : '\0'; }
    bool Take(char c) {
        if (at >= text.size() || text[at] != c) return false;
        ++at;
        return true;
    }
    void Expect(char c) {
        if (!Take(c)) FailWithout(c);
    }

    void SkipBlanks() {
        for (; at < text.size(); ++at) {
            switch (text[at]) {
                case '\n':
                    ++line;
                    // Columns are counted from here: the byte right after the line break has
                    // column 1.
                    lineStart = at + 1;
                    break;
                case ' ':
                case '\t':
                case '\r':
                    break;
                case '/':
                    if (!options.allowComments) return;
                    SkipComment();
                    break;
                default:
                    return;
            }
        }
    }
    /// Ends on the comment's last character, or before the line's end.
    void SkipComment() {
        // Stops before the line break, so that `SkipBlanks` sees it and counts the line.
        if (text.substr(at, 2) == "//") {
            while (at + 1 < text.size() && text[at + 1] != '\n') ++at;
        } else if (text.substr(at, 2) == "/*") {
            const std::size_t start = at;
            const std::size_t end = text.find("*/", at + 2);
            if (end == text.npos) Fail("this comment has no end");
            // Walks through the comment only to count its lines, and ends on the closing slash,
            // which the loop in `SkipBlanks` steps over.
            for (at = start; at < end + 1; ++at) {
                if (text[at] != '\n') continue;
                ++line;
                lineStart = at + 1;
            }
        } else {
            Fail("a value or a comment is expected");
        }
    }

    Json ParseValue() {
        // Kept from before the parse, which may end many lines further down.
        const int startLine = line;
        Json value = ParseAny();
        value.line = startLine;
        return value;
    }

    Json ParseAny() {
        switch (Next()) {
            case '{':
                return Nested([this] { return ParseObject(); });
            case '[':
                return Nested([this] { return ParseList(); });
            case '"':
                return ParseText();
            case 't':
                return ParseWord("true", true);
            case 'f':
                return ParseWord("false", false);
            case 'n':
                return ParseWord("null", nullptr);
            default:
                // Whatever begins no other value lands here too, even the end of the text, and is
                // refused there with `a value is expected`.
                return ParseNumber();
        }
    }

    template <class F>
    Json Nested(F&& parse) {
        // Bounds the recursion, and so the use of the call stack. With a maximum of 200, the 201st
        // open bracket fails.
        if (++depth > options.maximumDepth) Fail("this is nested too deeply");
        Json value = parse();
        --depth;
        return value;
    }

    Json ParseWord(std::string_view word, Json value) {
        // Only the word itself is compared. In `truex` the `x` is left over, and the caller
        // refuses it.
        if (text.substr(at, word.size()) != word) Fail("a value is expected");
        at += word.size();
        return value;
    }

    Json ParseObject() {
        Expect('{');
        SkipBlanks();
        if (Take('}')) return Json::Members();
        // An index and not an iterator, since the stack may be moved as it grows. Objects inside
        // put their members above this place and take them off again before they return, so from
        // here on there are only this object's own.
        const std::size_t first = openMembers.size();
        do {
            SkipBlanks();
            const int keyLine = line;
            // Also refuses a comma before the closing brace, as in `{"a":1,}`.
            if (Next() != '"') Fail("a key in double quotes is expected");
            std::string key = ParseText();
            SkipBlanks();
            Expect(':');
            SkipBlanks();
            Json value = ParseValue();
            // Replaces the line set by `ParseValue`: a member's value tells where its key stands.
            value.line = keyLine;
            openMembers.emplace_back(std::move(key), std::move(value));
            SkipBlanks();
        } while (Take(','));
        Expect('}');
        Json::Members members = TakeFrom(openMembers, first);
        JoinRepeated(members);
        return members;
    }

    void JoinRepeated(Json::Members& members) const {
        constexpr std::size_t ComparedOneByOne = 12;
        // Small objects are compared pair by pair, at most 66 times for 12 members, and need no
        // hash table. Larger ones, and those with a repeated key, go on below.
        if (members.size() <= ComparedOneByOne) {
            bool isRepeated = false;
            for (std::size_t i = 1; i < members.size(); ++i)
                for (std::size_t k = 0; k < i; ++k) isRepeated |= members[i].first == members[k].first;
            if (!isRepeated) return;
        }
        // The keys in it are views into `members`, so nothing may be erased before the loop is
        // done. Only values are moved meanwhile.
        std::unordered_map<std::string_view, std::size_t> firsts;
        std::vector<std::size_t> repeated;
        for (std::size_t i = 0; i < members.size(); ++i) {
            const auto [first, isNew] = firsts.emplace(members[i].first, i);
            if (isNew) continue;
            if (options.refuseRepeatedKeys)
                throw JsonError("the key \"" + members[i].first + "\" is repeated", members[i].second.line);
            // The last value moves to the place of the first, along with its line: `a:1, b:2, a:3`
            // becomes `a:3, b:2`, and index 2 is noted for erasing.
            members[first->second].second = std::move(members[i].second);
            repeated.push_back(i);
        }
        // From the back, so that the smaller indexes still fit.
        for (auto i = repeated.rbegin(); i != repeated.rend(); ++i)
            members.erase(members.begin() + static_cast<long>(*i));
    }

    Json ParseList() {
        Expect('[');
        SkipBlanks();
        if (Take(']')) return Json::Items();
        const std::size_t first = openItems.size();
        do {
            SkipBlanks();
            openItems.push_back(ParseValue());
            SkipBlanks();
        } while (Take(','));
        Expect(']');
        return TakeFrom(openItems, first);
    }

    template <class T>
    static std::vector<T> TakeFrom(std::vector<T>& open, std::size_t first) {
        const auto begin = open.begin() + static_cast<std::ptrdiff_t>(first);
        // The length is known from the iterators, so memory is taken once. The stack keeps its own
        // for the next list or object.
        std::vector<T> taken(std::move_iterator(begin), std::move_iterator(open.end()));
        open.erase(begin, open.end());
        return taken;
    }

    Json ParseNumber() {
        const std::size_t start = at;
        Take('-');
        // After a leading zero no further digit is taken, so in `012` the `1` is left over and
        // refused by the caller. `start == at` tells whether a minus was read.
        if (!Take('0')) SkipDigits(start == at ? "a value is expected" : "a digit is expected");
        bool isWhole = true;
        if (Take('.')) {
            isWhole = false;
            SkipDigits("a digit is expected");
        }
        if (Take('e') || Take('E')) {
            isWhole = false;
            if (!Take('+')) Take('-');
            SkipDigits("a digit is expected");
        }
        const std::string_view digits = text.substr(start, at - start);
        const char* end = digits.data() + digits.size();

        std::int64_t whole = 0;
        // A whole number beyond 64 bits does not fail but goes on as a double, as
        // 9223372036854775808 does. `1e2` and `1.0` are doubles from the start.
        if (isWhole && std::from_chars(digits.data(), end, whole).ec == std::errc()) return whole;
        double number = 0;
        if (std::from_chars(digits.data(), end, number).ec != std::errc()) {
            // `from_chars` reports both cases alike and leaves `number` unchanged. `strtod` gives
            // infinity for `1e999`, which is refused, and 0 for `1e-999`, which is kept. It needs
            // a text that ends with a zero, hence the copy.
            number = std::strtod(std::string(digits).c_str(), nullptr);  // tells too small from too large
            if (std::isinf(number)) FailAt("this number is too large", start);
        }
        return number;
    }
    void SkipDigits(const char* reason) {
        const std::size_t start = at;
        while (Next() >= '0' && Next() <= '9') ++at;
        // At least one digit is required, so `1.` and `1e` fail.
        if (at == start) Fail(reason);
    }

    std::string ParseText() {
        const std::size_t start = at;
        Expect('"');
        std::string result;
        while (true) {
            // Characters that need no change are appended in one run, up to the next quote,
            // backslash or control character.
            const std::size_t plain = at;
            while (at < text.size() && text[at] != '"' && text[at] != '\\' &&
                   static_cast<unsigned char>(text[at]) >= 0x20)
                ++at;
            result += text.substr(plain, at - plain);
            // Must come first, as `text[at]` is read below. The error names the opening quote.
            if (at >= text.size()) FailAt("this text has no end", start);
            if (Take('"')) break;
            if (text[at] != '\\') Fail("line breaks and control characters in a text must be escaped");
            ++at;
            ParseEscape(result);
        }
        // Tested once for the whole text, after the escapes have been replaced.
        if (!IsUtf8(result)) FailAt("this text is not UTF-8", start);
        return result;
    }

    void ParseEscape(std::string& result) {
        constexpr std::string_view letters = "\"\\/bfnrt";
        // Position by position the meaning of `letters`: `n` is at index 5, and so is the line
        // break.
        constexpr std::string_view meanings = "\"\\/\b\f\n\r\t";
        const char letter = Next();
        if (Take('u')) {
            AppendUtf8(result, ParseCodePoint());
        } else if (const auto index = letters.find(letter); letter != '\0' && index != letters.npos) {
            ++at;
            result += meanings[index];
        } else {
            Fail("after a backslash one of \"\\/bfnrtu is expected");
        }
    }

    /// Halves of a pair that stand alone become the replacement character.
    char32_t ParseCodePoint() {
        const char32_t first = ParseHex();
        if (first < 0xD800 || first > 0xDFFF) return first;
        // A low half can't come first, and a high half needs another escape right behind it.
        if (first > 0xDBFF || text.substr(at, 2) != "\\u") return ReplacementCharacter;
        const std::size_t second = at;
        at += 2;
        const char32_t low = ParseHex();
        // Each half carries 10 bits: D83D and DE00 give 0x10000 + 0xF400 + 0x200, which is
        // 0x1F600.
        if (low >= 0xDC00 && low <= 0xDFFF) return 0x10000 + ((first - 0xD800) << 10) + (low - 0xDC00);
        at = second;
        return ReplacementCharacter;
    }
    char32_t ParseHex() {
        std::uint32_t value = 0;
        const std::string_view digits = text.substr(at, 4);
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
        // `from_chars` stops without an error at the first character that is no digit, as in
        // `12G4`, so its end is compared too.
        if (digits.size() < 4 || error != std::errc() || end != digits.data() + 4)
            Fail("four hexadecimal digits are expected");
        at += 4;
        return value;
    }

    std::string_view text;
    // Only a reference: the caller's options must outlive the parser, which `Parse` ensures by
    // finishing within one expression.
    const JsonOptions& options;
    std::size_t at = 0;
    std::size_t lineStart = 0;
    int line = 1;
    int depth = 0;
    /// What the lists and objects around hold so far. When one is complete its size is known, and it needs
    /// memory once.
    Json::Items openItems;
    Json::Members openMembers;
};

}

Json Json::Parse(std::string_view text, const JsonOptions& options) {
    return Parser(text, options).ParseAll();
}

}
