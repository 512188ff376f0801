#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

struct JsonOptions {
    /// `// ...` and `/* ... */`, as authored files have them.
    bool allowComments = false;
    /// Otherwise the last of them counts, in the place of the first.
    bool refuseRepeatedKeys = false;
    int maximumDepth = 200;
};

/// What is wrong with a text, or with a value that was read as something else. Lines and columns count from
/// 1, in bytes; a value that was made by code has line 0.
class JsonError : public std::runtime_error {
public:
    JsonError(const std::string& reason, int line, int column = 0);

    std::string reason;
    int line;
    int column;
};

/// A JSON value. Members keep their order, whole numbers keep 64 bits.
class Json {
public:
    enum class Kind { Null, Bool, Number, Text, List, Object };
    using Items = std::vector<Json>;
    using Members = std::vector<std::pair<std::string, Json>>;

    Json() = default;
    Json(std::nullptr_t) {}
    Json(bool value) : value(value) {}
    Json(int value) : value(std::int64_t{value}) {}
    Json(std::int64_t value) : value(value) {}
    Json(double value) : value(value) {}
    /// Written with as few digits as tell it from other floats.
    Json(float value);
    Json(std::string text) : value(std::move(text)) {}
    Json(std::string_view text) : value(std::string(text)) {}
    Json(const char* text) : value(std::string(text)) {}
    Json(const void*) = delete;  // or any pointer would be `true`
    Json(Items items) : value(std::move(items)) {}
    Json(Members members) : value(std::move(members)) {}

    /// Strict, UTF-8, with nothing but blanks after the value. Throws `JsonError`.
    static Json Parse(std::string_view text, const JsonOptions& options = {});
    /// Compact with an indent of 0. Only what has to be escaped is escaped. What JSON cannot hold is
    /// replaced: NaN and infinity by `null`, bytes that are not UTF-8 by U+FFFD.
    std::string Write(int indent = 0) const;

    Kind Type() const;
    bool IsNull() const { return Type() == Kind::Null; }
    bool IsObject() const { return Type() == Kind::Object; }
    bool IsList() const { return Type() == Kind::List; }
    bool IsText() const { return Type() == Kind::Text; }
    bool IsNumber() const { return Type() == Kind::Number; }
    /// A number written without a fraction or exponent that fits into 64 bits.
    bool IsInteger() const { return std::holds_alternative<std::int64_t>(value); }

    // Each throws `JsonError` with the value's line when it is of another kind.
    bool AsBool() const;
    double AsNumber() const;
    /// Also a number with a fraction of zero.
    std::int64_t AsInteger() const;
    const std::string& AsText() const&;
    const Items& AsList() const&;
    const Members& AsObject() const&;
    // A value that is about to go hands its contents over, so that loops over `Json::Parse(text).AsList()`
    // are safe.
    std::string AsText() &&;
    Items AsList() &&;
    Members AsObject() &&;

    /// Nothing when the key is missing or this is no object.
    const Json* Find(std::string_view key) const;
    Json* Find(std::string_view key);
    /// The member of this object, added at the end when it is missing. `Null` becomes an object.
    Json& operator[](std::string_view key);
    /// Adds an item to this list. `Null` becomes a list.
    Json& Add(Json item);
    bool Remove(std::string_view key);

    /// Where the value, or else its key, begins in the text.
    int line = 0;

private:
    [[noreturn]] void FailAs(std::string_view expected) const;

    std::variant<std::monostate, bool, std::int64_t, double, std::string, Items, Members> value;
};

}
