#pragma once
#include <charconv>
#include <optional>
#include <set>
#include <string>
#include <type_traits>

#include "engine/text/EnumNames.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// A text that is kept in two places: in the store that all apps of the publisher share on a device, which
/// counts, and in this app's saved data, which answers until the store has.
class AuthenticationDataStore {
public:
    AuthenticationDataStore(std::string savedDataKey, std::string defaultValue)
        : savedDataKey(std::move(savedDataKey)), defaultValue(std::move(defaultValue)) {}
    virtual ~AuthenticationDataStore() = default;
    AuthenticationDataStore(const AuthenticationDataStore&) = delete;

    /// Asks the shared store. What is written before it answers wins over its answer.
    void Load();
    /// The shared store has not answered for every value yet.
    static bool IsAnyValueLoading() { return !loadingValues.empty(); }

protected:
    const std::string& Text() const;
    /// The same text again changes nothing and tells nobody.
    void Write(const std::string& text);
    virtual void InvokeValueChangeEvent(const std::string& text) const = 0;

private:
    Task<> Loading();

    static inline std::set<std::string> loadingValues;
    const std::string savedDataKey;
    const std::string defaultValue;
    /// Nothing before the first use.
    mutable std::optional<std::string> cachedValue;
};

/// A remembered text, flag, number or enumeration: `signed_in = true`, `if (signed_in)`. What is stored is
/// "1" or "0" for flags and a decimal number for the last two; a text that is none reads as the default.
template <class T>
class AuthenticationDataValue : public AuthenticationDataStore {
public:
    AuthenticationDataValue(std::string savedDataKey, const T& defaultValue)
        : AuthenticationDataStore(std::move(savedDataKey), ToText(defaultValue)),
          defaultValue(defaultValue) {}

    Event<const T&> OnValueChanged;

    T Value() const { return FromText(Text()); }
    operator T() const { return Value(); }
    AuthenticationDataValue& operator=(const T& value) {
        Write(ToText(value));
        return *this;
    }
    void Reset() { *this = defaultValue; }

protected:
    void InvokeValueChangeEvent(const std::string& text) const override { OnValueChanged(FromText(text)); }

private:
    static std::string ToText(const T& value) {
        if constexpr (std::is_same_v<T, std::string>) {
            return value;
        } else if constexpr (std::is_enum_v<T>) {
            return std::to_string(static_cast<int>(value));
        } else {
            return std::to_string(value);
        }
    }
    T FromText(const std::string& text) const {
        if constexpr (std::is_same_v<T, std::string>) {
            return text;
        } else if constexpr (std::is_same_v<T, bool>) {
            return text == "1";
        } else {
            std::conditional_t<std::is_enum_v<T>, int, T> number{};
            const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
            const bool isNumber = error == std::errc() && end == text.data() + text.size();
            return isNumber ? static_cast<T>(number) : defaultValue;
        }
    }

    const T defaultValue;
};

using AuthenticationDataStringValue = AuthenticationDataValue<std::string>;
using AuthenticationDataBoolValue = AuthenticationDataValue<bool>;

}
