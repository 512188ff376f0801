#pragma once
#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/events/Callback.h"
#include "engine/objects/Ref.h"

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
    ClassInfo(std::string_view name, Component* (*create)(), bool hasStart, bool hasUpdate)
        : name(name), create(create), hasStart(hasStart), hasUpdate(hasUpdate) {}

    std::string_view name;
    Component* (*create)();
    /// Whether the class overrides these callbacks.
    bool hasStart;
    bool hasUpdate;
    std::vector<Operation> operations;

    /// The fields lie at the same places in every object of the class, so the list is made once.
    std::span<const FieldSlot> Fields() const;

    /// Nothing for an unknown name.
    static const ClassInfo* Find(std::string_view name);
    static void Register(std::string_view name, ClassInfo& info);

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
};

template <class T>
ClassInfo& MutableClassOf() {
    static ClassInfo info{TypeName<T>(), []() -> Component* { return new T; }, Overrides<T>::Start,
                          Overrides<T>::Update};
    return info;
}
}

template <class T>
const ClassInfo& ClassOf() {
    return detail::MutableClassOf<T>();
}

template <class Value>
Value ReadArgument(std::string_view text);

/// Makes a class known to authored files under a name. One stands in each component's `.cpp`:
/// `const engine::Registered<Blob> registered{"Blob"};`
template <class T>
struct Registered {
    explicit Registered(std::string_view name) { ClassInfo::Register(name, detail::MutableClassOf<T>()); }

    /// An operation that clips, buttons and native code may call by name. It takes nothing, a text, a number or an
    /// enumeration: `registered{Registered<Cannon>("Cannon").Calls("Shoot", &Cannon::Shoot)}`.
    Registered&& Calls(std::string name, void (T::*member)()) && {
        return std::move(*this).Store(std::move(name), member, [](Component& target, std::string_view, const Operation& operation) {
            (static_cast<T&>(target).*Load<void (T::*)()>(operation))();
        });
    }
    template <class Argument>
    Registered&& Calls(std::string name, void (T::*member)(Argument)) && {
        return std::move(*this).Store(std::move(name), member, [](Component& target, std::string_view text, const Operation& operation) {
            (static_cast<T&>(target).*Load<void (T::*)(Argument)>(operation))(ReadArgument<std::decay_t<Argument>>(text));
        });
    }

private:
    template <class Member>
    static Member Load(const Operation& operation) {
        Member member;
        static_assert(sizeof member == sizeof operation.member);
        __builtin_memcpy(&member, operation.member, sizeof member);
        return member;
    }
    template <class Member>
    Registered&& Store(std::string name, Member member, void (*call)(Component&, std::string_view, const Operation&)) && {
        Operation operation{std::move(name), call, {}};
        __builtin_memcpy(operation.member, &member, sizeof member);
        detail::MutableClassOf<T>().operations.push_back(std::move(operation));
        return std::move(*this);
    }
};

}
