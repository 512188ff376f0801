#pragma once
#include <charconv>
#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/events/Callback.h"
#include "engine/events/Ref.h"
#include "engine/text/EnumNames.h"

namespace engine {

class Component;
struct FieldType;

/// One authored field of a class: where it lies in the object and what it is.
struct FieldSlot {
    const char* name;
    const FieldType* type;
    std::size_t offset;
};

/// An operation that can be called by name, with a text that the operation reads as it needs.
struct Operation {
    std::string name;
    void (*call)(Component&, std::string_view argument, const Operation&);
    /// The bytes of a member function pointer.
    alignas(void*) unsigned char member[2 * sizeof(void*)];
};

/// What the engine knows of a component class.
struct ClassInfo {
    /// Those callbacks that are only called where a class overrides them.
    struct Overridden {
        bool onStart;
        bool onUpdate;
        bool onRectChanged;
    };
    ClassInfo(std::string_view name, Component* (*create)(), bool (*isInstance)(const Component&),
              Overridden overridden);
    ~ClassInfo();

    std::string_view name;
    /// Nothing for an abstract class.
    Component* (*create)();
    /// True for objects of derived classes, too.
    bool (*isInstance)(const Component&);
    Overridden overridden;
    std::vector<Operation> operations;

    /// The fields lie at the same places in every object of the class, so the list is made once.
    std::span<const FieldSlot> Fields() const;

    /// Nothing for an unknown name, nor for an abstract class, which files can't ask for.
    static const ClassInfo* Find(std::string_view name);
    static void Register(std::string_view name, ClassInfo& info);
    /// `member` points to a member function pointer.
    void AddOperation(std::string_view name, const void* member,
                      void (*call)(Component&, std::string_view, const Operation&));
    /// By name.
    static std::span<const ClassInfo* const> All();

private:
    mutable std::vector<FieldSlot> fields;
    mutable bool hasFields = false;
};

namespace detail {
/// Sees the protected callbacks of a class and tells which of them it overrides.
template <class T>
struct Overrides : T {
    static constexpr bool Update = !std::is_same_v<decltype(&Overrides::OnUpdate), void (Component::*)()>;
    static constexpr bool Start = !std::is_same_v<decltype(&Overrides::OnStart), void (Component::*)()>;
    static constexpr bool RectChanged =
        !std::is_same_v<decltype(&Overrides::OnRectChanged), void (Component::*)()>;
};

template <class T>
Component* Make() {
    if constexpr (std::is_abstract_v<T>) {
        return nullptr;
    } else {
        return new T;
    }
}

template <class T>
ClassInfo& MutableClassOf() {
    static ClassInfo info(
        TypeName<T>(), std::is_abstract_v<T> ? nullptr : &Make<T>,
        [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; },
        {Overrides<T>::Start, Overrides<T>::Update, Overrides<T>::RectChanged});
    return info;
}
}

template <class T>
const ClassInfo& ClassOf() {
    return detail::MutableClassOf<T>();
}

/// A text as the argument of an operation: itself, a number, "true", or the name of a member.
template <class Value>
Value ReadArgument(std::string_view text) {
    if constexpr (std::is_enum_v<Value>) {
        if (const auto member = ValueOf<Value>(text)) return *member;
    } else if constexpr (std::is_same_v<Value, bool>) {
        return text == "true" || text == "True" || text == "1";
    } else if constexpr (std::is_arithmetic_v<Value>) {
        Value number{};
        if (std::from_chars(text.data(), text.data() + text.size(), number).ec == std::errc()) return number;
    } else {
        return Value(text);
    }
    throw std::invalid_argument("\"" + std::string(text) + "\" is no " + std::string(TypeName<Value>()));
}

/// Makes a class known to authored files under a name. One stands in each component's `.cpp`:
/// `const engine::Registered<Blob> registered{"Blob"};`
template <class T>
struct Registered {
    explicit Registered(std::string_view name) { ClassInfo::Register(name, detail::MutableClassOf<T>()); }

    /// An operation that clips, buttons and native code may call by name, also on objects of derived classes.
    /// It takes nothing, a text, a number or an enumeration:
    /// `registered{Registered<Cannon>("Cannon").Calls("Shoot", &Cannon::Shoot)}`.
    Registered&& Calls(std::string_view name, void (T::*member)()) && {
        Add(name, &member, [](Component& target, std::string_view, const Operation& operation) {
            (static_cast<T&>(target).*Load<void (T::*)()>(operation))();
        });
        return std::move(*this);
    }
    template <class Argument>
    Registered&& Calls(std::string_view name, void (T::*member)(Argument)) && {
        Add(name, &member, [](Component& target, std::string_view text, const Operation& operation) {
            (static_cast<T&>(target).*
             Load<void (T::*)(Argument)>(operation))(ReadArgument<std::decay_t<Argument>>(text));
        });
        return std::move(*this);
    }

private:
    template <class Member>
    static Member Load(const Operation& operation) {
        Member member;
        static_assert(sizeof member == sizeof operation.member);
        __builtin_memcpy(&member, operation.member, sizeof member);
        return member;
    }
    static void Add(std::string_view name, const void* member,
                    void (*call)(Component&, std::string_view, const Operation&)) {
        detail::MutableClassOf<T>().AddOperation(name, member, call);
    }
};

}
