#include "engine/authored/Record.h"

#include <limits>

namespace engine {

namespace {

using Kind = FieldType::Kind;

template <class T>
T& As(void* value) {
    return *static_cast<T*>(value);
}

class RecordReader final : public FieldVisitor {
public:
    explicit RecordReader(const Json& object) : object(object) { object.AsObject(); }

private:
    void Visit(const char* name, const FieldType& type, void* value) override {
        const Json* member = object.Find(name);
        if (!member || member->IsNull()) return;
        try {
            detail::ReadValue(*member, type, value);
        } catch (const JsonError& error) {
            throw JsonError("\"" + std::string(name) + "\": " + error.reason, error.line);
        }
    }
    const Json& object;
};

class RecordWriter final : public FieldVisitor {
public:
    Json::Members members;

private:
    void Visit(const char* name, const FieldType& type, void* value) override {
        if (type.kind == Kind::Optional && type.count(value) == 0) return;
        members.emplace_back(name, detail::WriteValue(type, value));
    }
};

int ReadInt(const Json& json) {
    const std::int64_t number = json.AsInteger();
    if (number < std::numeric_limits<int>::min() || number > std::numeric_limits<int>::max())
        throw JsonError("the number " + std::to_string(number) + " does not fit into 32 bits", json.line);
    return static_cast<int>(number);
}

float ReadFloat(const Json& json) {
    constexpr double Largest = std::numeric_limits<float>::max();
    return static_cast<float>(std::clamp(json.AsNumber(), -Largest, Largest));
}

int ReadMember(const Json& json, const FieldType& type) {
    const std::string& name = json.AsText();
    if (const auto member = type.names().ValueOf(name)) return *member;
    throw JsonError("\"" + name + "\" is no " + std::string(type.name), json.line);
}

void ReadList(const Json& json, const FieldType& type, void* value) {
    const Json::Items& items = json.AsList();
    type.resize(value, 0);
    type.resize(value, items.size());
    for (std::size_t i = 0; i < items.size(); ++i)
        if (!items[i].IsNull()) detail::ReadValue(items[i], type.element(), type.at(value, i));
}

void ReadMap(const Json& json, const FieldType& type, void* value) {
    const Json::Members& members = json.AsObject();
    type.resize(value, 0);
    type.resize(value, members.size());
    for (std::size_t i = 0; i < members.size(); ++i) {
        type.keyAt(value, i) = members[i].first;
        if (!members[i].second.IsNull())
            detail::ReadValue(members[i].second, type.element(), type.at(value, i));
    }
}

[[noreturn]] void FailUnsupported(const FieldType& type) {
    throw std::logic_error("A record cannot hold a " + std::string(type.name));
}

}

void detail::ReadValue(const Json& json, const FieldType& type, void* value) {
    switch (type.kind) {
        case Kind::Bool:
            As<bool>(value) = json.AsBool();
            break;
        case Kind::Int:
            As<int>(value) = ReadInt(json);
            break;
        case Kind::Int64:
            As<std::int64_t>(value) = json.AsInteger();
            break;
        case Kind::Float:
            As<float>(value) = ReadFloat(json);
            break;
        case Kind::Double:
            As<double>(value) = json.AsNumber();
            break;
        case Kind::Text:
            As<std::string>(value) = json.AsText();
            break;
        case Kind::Enum:
            type.setEnum(value, ReadMember(json, type));
            break;
        case Kind::Record: {
            RecordReader reader(json);
            type.visitRecord(value, reader);
            break;
        }
        case Kind::List:
            ReadList(json, type, value);
            break;
        case Kind::Map:
            ReadMap(json, type, value);
            break;
        case Kind::Optional:
            type.resize(value, 1);
            ReadValue(json, type.element(), type.at(value, 0));
            break;
        default:
            FailUnsupported(type);
    }
}

Json detail::WriteValue(const FieldType& type, const void* constant) {
    // Visitors and lists hand out what can be changed; nothing here does.
    void* value = const_cast<void*>(constant);
    switch (type.kind) {
        case Kind::Bool:
            return As<bool>(value);
        case Kind::Int:
            return As<int>(value);
        case Kind::Int64:
            return As<std::int64_t>(value);
        case Kind::Float:
            return As<float>(value);
        case Kind::Double:
            return As<double>(value);
        case Kind::Text:
            return As<std::string>(value);
        case Kind::Enum:
            return type.names().NameOf(type.getEnum(value));
        case Kind::Record: {
            RecordWriter writer;
            type.visitRecord(value, writer);
            return std::move(writer.members);
        }
        case Kind::List: {
            Json::Items items;
            for (std::size_t i = 0; i < type.count(value); ++i)
                items.push_back(WriteValue(type.element(), type.at(value, i)));
            return items;
        }
        case Kind::Map: {
            Json::Members members;
            for (std::size_t i = 0; i < type.count(value); ++i)
                members.emplace_back(type.keyAt(value, i), WriteValue(type.element(), type.at(value, i)));
            return members;
        }
        case Kind::Optional:
            return type.count(value) == 0 ? Json() : WriteValue(type.element(), type.at(value, 0));
        default:
            FailUnsupported(type);
    }
}

}
