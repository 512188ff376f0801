/*
 * Gives access to a JSON value and writes it as text. The value lies in a variant whose index
 * decides its kind; the `As` methods return what it holds, converting between number types where
 * that is possible, or throw with the value's line. `operator[]` and `Add` first turn `Null` into
 * the container they need, then let an `As` method refuse other kinds. `Writer` walks the tree
 * recursively and collects the text in one string.
 */
#include "engine/files/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/text/Utf8.h"

namespace engine {

namespace {

std::string Place(int line, int column) {
    if (line == 0) return {};
    std::string place = " (line " + std::to_string(line);
    if (column > 0) place += ", column " + std::to_string(column);
    return place + ")";
}

std::string_view KindName(Json::Kind kind) {
    // In the order of `Kind`, whose value is the index. The words must fit into the sentence that
    // `FailAs` builds.
    constexpr std::string_view names[] = {"null",   "true or false", "a number",
                                          "a text", "a list",        "an object"};
    return names[static_cast<int>(kind)];
}

void WriteText(std::string& out, std::string_view text) {
    // Declared out here because `text` may point into it until the end of the method.
    std::string repaired;
    if (!IsUtf8(text)) {
        while (!text.empty()) AppendUtf8(repaired, TakeCharacter(text));
        text = repaired;
    }
    out += '"';
    for (const char c : text) {
        switch (c) {
            case '"':
                out += "\\\"";
                break;
            case '\\':
                out += "\\\\";
                break;
            case '\n':
                out += "\\n";
                break;
            case '\r':
                out += "\\r";
                break;
            case '\t':
                out += "\\t";
                break;
            case '\b':
                out += "\\b";
                break;
            case '\f':
                out += "\\f";
                break;
            default:
                if (static_cast<unsigned char>(c) < 0x20) {
                    constexpr char digits[] = "0123456789abcdef";
                    out += "\\u00";
                    out += digits[c >> 4];
                    out += digits[c & 15];
                } else {
                    out += c;
                }
        }
    }
    out += '"';
}

void WriteNumber(std::string& out, double number) {
    if (!std::isfinite(number)) {
        out += "null";
        return;
    }
    char digits[32];
    // Without a format or precision `to_chars` gives the shortest text that reads back as the same
    // double, at most 24 characters. 3.0 gives `3` and gets its `.0` below; 1e30 gives `1e+30` and
    // stays.
    const auto end = std::to_chars(std::begin(digits), std::end(digits), number).ptr;
    const std::string_view text(digits, end - digits);
    out += text;
    // So that it is read back as the kind of number that it was.
    if (text.find_first_of(".e") == text.npos) out += ".0";
}

// Builds the text of one value in `out`. `Write` and `WriteAll` call each other, once for each
// level of nesting, and `depth` follows them to set the indent.
class Writer {
public:
    explicit Writer(int indent) : indent(indent) {}

    void Write(const Json& json) {
        switch (json.Type()) {
            case Json::Kind::Null:
                out += "null";
                break;
            case Json::Kind::Bool:
                out += json.AsBool() ? "true" : "false";
                break;
            case Json::Kind::Number:
                // Whole numbers are not taken through `double`, which holds each of them only up
                // to 2^53: 9007199254740993 would end in 2.
                if (json.IsInteger()) {
                    out += std::to_string(json.AsInteger());
                } else {
                    WriteNumber(out, json.AsNumber());
                }
                break;
            case Json::Kind::Text:
                WriteText(out, json.AsText());
                break;
            case Json::Kind::List:
                WriteAll('[', json.AsList(), ']', [this](const Json& item) { Write(item); });
                break;
            case Json::Kind::Object:
                WriteAll('{', json.AsObject(), '}', [this](const auto& member) {
                    WriteText(out, member.first);
                    out += indent > 0 ? ": " : ":";
                    Write(member.second);
                });
                break;
        }
    }

    std::string out;

private:
    template <class Parts, class F>
    void WriteAll(char open, const Parts& parts, char close, F&& write) {
        out += open;
        // An empty list or object stays on one line, as `[]` or `{}`.
        if (!parts.empty()) {
            ++depth;
            const char* separator = "";
            for (const auto& part : parts) {
                out += separator;
                separator = ",";
                BreakLine();
                write(part);
            }
            // Lowered before the line break, so that the closing bracket stands below the line
            // that opened it.
            --depth;
            BreakLine();
        }
        out += close;
    }
    void BreakLine() {
        // With an indent of 2, an item at depth 2 gets four spaces. With 0 there are no line
        // breaks at all.
        if (indent > 0) out.append("\n").append(static_cast<std::size_t>(indent * depth), ' ');
    }

    int indent;
    int depth = 0;
};

}

// `what()` includes the place, while the member `reason` is kept without it.
JsonError::JsonError(const std::string& reason, int line, int column)
    : std::runtime_error(reason + Place(line, column)), reason(reason), line(line), column(column) {}

Json::Json(float number) : value(double{number}) {
    // Widening alone would turn 0.1f into 0.10000000149011612. The detour through the float's
    // shortest text, `0.1`, stores the double nearest to that. NaN and infinity keep the widened
    // value.
    char digits[32];
    const auto end = std::to_chars(std::begin(digits), std::end(digits), number).ptr;
    if (std::isfinite(number)) std::from_chars(digits, end, std::get<double>(value));
}

std::string Json::Write(int indent) const {
    Writer writer(indent);
    writer.Write(*this);
    return std::move(writer.out);
}

Json::Kind Json::Type() const {
    // One entry for each alternative of the variant, in its order. `Number` stands twice, for
    // `std::int64_t` and for `double`, so both tables change when the variant does.
    constexpr Kind kinds[] = {Kind::Null, Kind::Bool, Kind::Number, Kind::Number,
                              Kind::Text, Kind::List, Kind::Object};
    return kinds[value.index()];
}

void Json::FailAs(std::string_view expected) const {
    throw JsonError(std::string(expected) + " is expected, not " + std::string(KindName(Type())), line);
}

bool Json::AsBool() const {
    if (auto* found = std::get_if<bool>(&value)) return *found;
    FailAs(KindName(Kind::Bool));
}

double Json::AsNumber() const {
    if (auto* found = std::get_if<double>(&value)) return *found;
    if (auto* found = std::get_if<std::int64_t>(&value)) return static_cast<double>(*found);
    FailAs(KindName(Kind::Number));
}

std::int64_t Json::AsInteger() const {
    if (auto* found = std::get_if<std::int64_t>(&value)) return *found;
    const auto* number = std::get_if<double>(&value);
    // The range is tested before the cast, which is undefined for a double that does not fit. 3.0
    // gives 3; 3.5, NaN and infinity end in the error below.
    if (number && std::trunc(*number) == *number && std::abs(*number) < 0x1p63)
        return static_cast<std::int64_t>(*number);
    if (number) throw JsonError("a whole number is expected", line);
    FailAs("a whole number");
}

const std::string& Json::AsText() const& {
    if (auto* found = std::get_if<std::string>(&value)) return *found;
    FailAs(KindName(Kind::Text));
}

const Json::Items& Json::AsList() const& {
    if (auto* found = std::get_if<Items>(&value)) return *found;
    FailAs(KindName(Kind::List));
}

const Json::Members& Json::AsObject() const& {
    if (auto* found = std::get_if<Members>(&value)) return *found;
    FailAs(KindName(Kind::Object));
}

std::string Json::AsText() && {
    // The const overload does the check and throws for another kind. Casting const away is allowed
    // because this object itself is not const.
    return std::move(const_cast<std::string&>(std::as_const(*this).AsText()));
}

Json::Items Json::AsList() && {
    return std::move(const_cast<Items&>(std::as_const(*this).AsList()));
}

Json::Members Json::AsObject() && {
    return std::move(const_cast<Members&>(std::as_const(*this).AsObject()));
}

const Json* Json::Find(std::string_view key) const {
    const auto* members = std::get_if<Members>(&value);
    if (!members) return nullptr;
    // Compares one key after the other, so the time grows with the number of members.
    const auto found = std::ranges::find(*members, key, &Members::value_type::first);
    return found == members->end() ? nullptr : &found->second;
}

Json* Json::Find(std::string_view key) {
    return const_cast<Json*>(std::as_const(*this).Find(key));
}

Json& Json::operator[](std::string_view key) {
    if (auto* found = Find(key)) return *found;
    if (IsNull()) value = Members();
    // Called only for its check: anything but an object throws here, before `std::get`.
    AsObject();
    // The new member is `Null` until the caller assigns to it. Adding one may move the others in
    // memory, so references from earlier calls must not be kept.
    return std::get<Members>(value).emplace_back(key, Json()).second;
}

Json& Json::Add(Json item) {
    if (IsNull()) value = Items();
    AsList();
    // `item` is a copy of its own, so an item of this same list can be added even when the list
    // has to grow. References to earlier items may end here.
    return std::get<Items>(value).emplace_back(std::move(item));
}

bool Json::Remove(std::string_view key) {
    auto* members = std::get_if<Members>(&value);
    // Erases each member with this key, since an object made from `Members` may hold it more than
    // once.
    return members && std::erase_if(*members, [&](const auto& member) { return member.first == key; }) > 0;
}

}
