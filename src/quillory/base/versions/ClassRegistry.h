#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Quillory {

/// The classes behind an interface that can be made by their full name, "Quillory.QuilAdsTest".
template <class Interface>
class ClassRegistry {
public:
    struct Entry {
        std::string name;
        std::unique_ptr<Interface> (*create)();
    };

    static const std::vector<Entry>& All() { return Entries(); }
    /// Nothing for an unknown name.
    static std::unique_ptr<Interface> Create(std::string_view name) {
        for (const Entry& entry : Entries())
            if (entry.name == name) return entry.create();
        return nullptr;
    }

private:
    template <class, class>
    friend struct RegisteredClass;
    static std::vector<Entry>& Entries() {
        static std::vector<Entry> entries;
        return entries;
    }
};

/// Stands in the class's own `.cpp`.
template <class Interface, class T>
struct RegisteredClass {
    explicit RegisteredClass(std::string name) {
        ClassRegistry<Interface>::Entries().push_back(
            {std::move(name), []() -> std::unique_ptr<Interface> { return std::make_unique<T>(); }});
    }
};

}
