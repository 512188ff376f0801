#include "engine/objects/ClassInfo.h"

#include <cassert>
#include <cstring>
#include <map>

#include "engine/authored/Fields.h"
#include "engine/objects/Component.h"

namespace engine {

namespace {

std::map<std::string_view, ClassInfo*>& Registry() {
    // Classes register themselves before `main`.
    static auto* registry = new std::map<std::string_view, ClassInfo*>;
    return *registry;
}

class FieldLister final : public FieldVisitor {
public:
    FieldLister(const Component& object, std::vector<FieldSlot>& fields) : fields(fields) {
        base = static_cast<const char*>(dynamic_cast<const void*>(&object));
    }

private:
    void Visit(const char* name, const FieldType& type, void* value) override {
        fields.push_back({name, &type, static_cast<std::size_t>(static_cast<const char*>(value) - base)});
    }

    const char* base;
    std::vector<FieldSlot>& fields;
};

}

ClassInfo::ClassInfo(std::string_view name, Component* (*create)(), bool (*isInstance)(const Component&),
                     Overridden overridden)
    : name(name), create(create), isInstance(isInstance), overridden(overridden) {}

ClassInfo::~ClassInfo() = default;

std::span<const FieldSlot> ClassInfo::Fields() const {
    if (!hasFields) {
        hasFields = true;
        const std::unique_ptr<Component> example(create());
        FieldLister lister(*example, fields);
        example->Fields(lister);
    }
    return fields;
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
    const auto found = Registry().find(name);
    return found != Registry().end() && found->second->create ? found->second : nullptr;
}

void ClassInfo::Register(std::string_view name, ClassInfo& info) {
    info.name = name;
    [[maybe_unused]] const bool isNew = Registry().emplace(name, &info).second;
    assert(isNew && "Two classes have the same name");
}

void ClassInfo::AddOperation(std::string_view name, const void* member,
                             void (*call)(Component&, std::string_view, const Operation&)) {
    Operation& operation = operations.emplace_back(Operation{std::string(name), call, {}});
    std::memcpy(operation.member, member, sizeof operation.member);
}

std::span<const ClassInfo* const> ClassInfo::All() {
    static std::vector<const ClassInfo*> all;
    if (all.size() != Registry().size()) {
        all.clear();
        for (const auto& [name, info] : Registry()) all.push_back(info);
    }
    return all;
}

}
