#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class NativeObject;

/// A class, method or field that native code does not have, or one that takes or gives something else.
class NativeError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What crosses the boundary to native code. The first stands for no result, a null text and a null object.
using NativeValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, std::string,
                                 std::vector<std::string>, std::shared_ptr<NativeObject>>;

namespace detail {

template <class T>
NativeValue ToNative(const T& value) {
    if constexpr (std::is_same_v<T, std::nullptr_t> || std::is_same_v<T, std::nullopt_t>) {
        return {};
    } else if constexpr (requires {
                             *value;
                             value.has_value();
                         }) {
        return value ? ToNative(*value) : NativeValue();
    } else if constexpr (std::is_convertible_v<const T&, std::shared_ptr<NativeObject>>) {
        return value ? NativeValue(std::shared_ptr<NativeObject>(value)) : NativeValue();
    } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
        return std::string(std::string_view(value));
    } else {
        return value;
    }
}

/// Whose value it is: "The field" x, "Argument" 2 of x.
struct NativePlace {
    std::string_view what;
    std::string_view name;
    std::size_t argument = 0;

    [[noreturn]] void Refuse() const;
};

/// Only a text that may be null (`std::optional`) and objects take null. Numbers are not converted.
template <class T>
T FromNative(const NativeValue& value, const NativePlace& place) {
    if constexpr (requires(T text) { text.has_value(); }) {
        if (std::holds_alternative<std::monostate>(value)) return {};
        return FromNative<typename T::value_type>(value, place);
    } else if constexpr (requires { typename T::element_type; }) {
        if (std::holds_alternative<std::monostate>(value)) return {};
        if (auto* object = std::get_if<std::shared_ptr<NativeObject>>(&value))
            if (auto typed = std::dynamic_pointer_cast<typename T::element_type>(*object)) return typed;
    } else if (auto* found = std::get_if<T>(&value)) {
        return *found;
    }
    place.Refuse();
}

}

/// An object on the far side of the boundary: the stand-in for one of a native class, or a proxy through
/// which native code calls back. It is called by method name, from any thread.
class NativeObject {
public:
    virtual ~NativeObject() = default;
    NativeObject(const NativeObject&) = delete;
    NativeObject& operator=(const NativeObject&) = delete;

    /// `bridge->Call<std::optional<std::string>>("getValue", key, nullptr)`
    template <class Result = void, class... Args>
    Result Call(std::string_view method, const Args&... args) {
        const NativeValue values[sizeof...(Args) + 1] = {detail::ToNative(args)...};
        const NativeValue result = Invoke(method, std::span(values).first(sizeof...(Args)));
        if constexpr (!std::is_void_v<Result>)
            return detail::FromNative<Result>(result, {"The result of", method});
    }

    template <class T>
    T Get(std::string_view field) {
        return detail::FromNative<T>(FieldNamed(field).get(), {"The field", field});
    }
    template <class T>
    void Set(std::string_view field, const T& value) {
        FieldNamed(field).set(detail::ToNative(value));
    }

protected:
    NativeObject() = default;

    /// Stand-ins list what they have in their constructor. Any callable whose parameters and result can cross
    /// the boundary is a method.
    template <class F>
    void Method(std::string name, F callable) {
        Add(std::move(name), std::function(std::move(callable)));
    }
    template <class T>
    void Field(std::string name, T& member) {
        fields[name] = {[&member] { return detail::ToNative(member); },
                        [&member, name](const NativeValue& value) {
                            member = detail::FromNative<T>(value, {"The field", name});
                        }};
    }

private:
    friend class Native;
    struct FieldAccess {
        std::function<NativeValue()> get;
        std::function<void(const NativeValue&)> set;
    };

    using Values = std::span<const NativeValue>;
    struct MethodAccess {
        std::size_t argumentCount;
        std::function<NativeValue(std::string_view name, Values values)> call;
    };

    template <class Result, class... Args>
    void Add(std::string name, std::function<Result(Args...)> function) {
        Add(std::move(name),
            {sizeof...(Args), [function = std::move(function)](std::string_view name, Values values) {
                 return [&]<std::size_t... index>(std::index_sequence<index...>) -> NativeValue {
                     const auto call = [&] {
                         return function(detail::FromNative<std::decay_t<Args>>(
                             values[index], {"Argument", name, index + 1})...);
                     };
                     if constexpr (std::is_void_v<Result>) {
                         call();
                         return {};
                     } else {
                         return detail::ToNative(call());
                     }
                 }(std::index_sequence_for<Args...>());
             }});
    }
    void Add(std::string name, MethodAccess method);

    NativeValue Invoke(std::string_view method, Values values);
    const FieldAccess& FieldNamed(std::string_view name) const;

    std::string className;
    std::map<std::string, MethodAccess, std::less<>> methods;
    std::map<std::string, FieldAccess, std::less<>> fields;
};

/// Implements an interface that native code calls back:
/// `std::make_shared<NativeProxy>("com.example.IListener", "onClosed", [](std::string url) { ... })`.
/// Calls arrive on whatever thread native code makes them.
class NativeProxy final : public NativeObject {
public:
    template <class... MethodsByName>
    explicit NativeProxy(std::string interfaceName, MethodsByName... methods)
        : interfaceName(std::move(interfaceName)) {
        AddAll(std::move(methods)...);
    }
    const std::string interfaceName;

private:
    void AddAll() {}
    template <class F, class... Rest>
    void AddAll(std::string name, F callable, Rest... rest) {
        Method(std::move(name), std::move(callable));
        AddAll(std::move(rest)...);
    }
};

}
