#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/authored/Asset.h"
#include "engine/events/Ref.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Maths.h"
#include "engine/text/EnumNames.h"

namespace engine {

class FieldVisitor;
struct FieldType;

/// How the engine reads, writes and copies a field without knowing its C++ type.
struct FieldType {
    enum class Kind {
        Bool,
        Int,
        Int64,
        Float,
        Double,
        Text,
        Enum,
        Vector2,
        Vector3,
        Vector4,
        Color,
        Curve,
        Gradient,
        Record,
        List,
        Optional,
        Map,
        Reference,
        Asset
    };

    Kind kind;
    std::string_view name;
    std::size_t size;
    void (*copy)(void* to, const void* from);

    // Enum
    const EnumNames& (*names)() = nullptr;
    int (*getEnum)(const void*) = nullptr;
    void (*setEnum)(void*, int) = nullptr;
    // Record
    void (*visitRecord)(void*, FieldVisitor&) = nullptr;
    // List, Optional (a list of nothing or one), Map (texts to anything, in order)
    const FieldType& (*element)() = nullptr;
    std::size_t (*count)(const void*) = nullptr;
    void (*resize)(void*, std::size_t) = nullptr;
    void* (*at)(void*, std::size_t) = nullptr;
    std::string& (*keyAt)(void*, std::size_t) = nullptr;
    // Reference to an object or component
    LifeNumber (*getReference)(const void*) = nullptr;
    /// False when the object is of another class.
    bool (*setReference)(void*, Referable*) = nullptr;
    // Asset
    bool (*setAsset)(void*, const std::shared_ptr<AssetBase>&) = nullptr;
    std::string_view assetKind = {};
};

template <class T>
const FieldType& FieldTypeOf();

/// Meets every authored field of a component, record or data asset once.
class FieldVisitor {
public:
    template <class T>
    void operator()(const char* name, T& value) {
        Visit(name, FieldTypeOf<T>(), &value);
    }

protected:
    ~FieldVisitor() = default;
    virtual void Visit(const char* name, const FieldType& type, void* value) = 0;
};

namespace detail {

template <class T>
concept RecordOfFields = requires(T& record, FieldVisitor& visitor) { record.Fields(visitor); };

template <class T>
struct FieldTypeMaker {
    static_assert(std::is_enum_v<T> || RecordOfFields<T>, "This type cannot be an authored field");
    static constexpr FieldType Make(FieldType type) {
        if constexpr (std::is_enum_v<T>) {
            type.kind = FieldType::Kind::Enum;
            type.names = []() -> const EnumNames& { return NamesOf<T>(); };
            type.getEnum = [](const void* value) { return static_cast<int>(*static_cast<const T*>(value)); };
            type.setEnum = [](void* value, int number) { *static_cast<T*>(value) = static_cast<T>(number); };
        } else {
            type.kind = FieldType::Kind::Record;
            type.visitRecord = [](void* value, FieldVisitor& visitor) {
                static_cast<T*>(value)->Fields(visitor);
            };
        }
        return type;
    }
};

template <FieldType::Kind kind>
struct PlainField {
    static constexpr FieldType Make(FieldType type) {
        type.kind = kind;
        return type;
    }
};
// clang-format off
template <> struct FieldTypeMaker<bool> : PlainField<FieldType::Kind::Bool> {};
template <> struct FieldTypeMaker<int> : PlainField<FieldType::Kind::Int> {};
template <> struct FieldTypeMaker<std::int64_t> : PlainField<FieldType::Kind::Int64> {};
template <> struct FieldTypeMaker<float> : PlainField<FieldType::Kind::Float> {};
template <> struct FieldTypeMaker<double> : PlainField<FieldType::Kind::Double> {};
template <> struct FieldTypeMaker<std::string> : PlainField<FieldType::Kind::Text> {};
template <> struct FieldTypeMaker<vec2> : PlainField<FieldType::Kind::Vector2> {};
template <> struct FieldTypeMaker<vec3> : PlainField<FieldType::Kind::Vector3> {};
template <> struct FieldTypeMaker<vec4> : PlainField<FieldType::Kind::Vector4> {};
template <> struct FieldTypeMaker<Color> : PlainField<FieldType::Kind::Color> {};
template <> struct FieldTypeMaker<Curve> : PlainField<FieldType::Kind::Curve> {};
template <> struct FieldTypeMaker<Gradient> : PlainField<FieldType::Kind::Gradient> {};
// clang-format on

template <class T>
struct FieldTypeMaker<std::vector<T>> {
    static constexpr FieldType Make(FieldType type) {
        using List = std::vector<T>;
        type.kind = FieldType::Kind::List;
        type.element = []() -> const FieldType& { return FieldTypeOf<T>(); };
        type.count = [](const void* list) { return static_cast<const List*>(list)->size(); };
        type.resize = [](void* list, std::size_t count) { static_cast<List*>(list)->resize(count); };
        type.at = [](void* list, std::size_t index) -> void* { return &(*static_cast<List*>(list))[index]; };
        return type;
    }
};

template <class T>
struct FieldTypeMaker<std::optional<T>> {
    static constexpr FieldType Make(FieldType type) {
        using Optional = std::optional<T>;
        type.kind = FieldType::Kind::Optional;
        type.element = []() -> const FieldType& { return FieldTypeOf<T>(); };
        type.count = [](const void* optional) {
            return std::size_t{static_cast<const Optional*>(optional)->has_value()};
        };
        type.resize = [](void* optional, std::size_t count) {
            auto& value = *static_cast<Optional*>(optional);
            if (count == 0) value.reset();
            if (count > 0 && !value) value.emplace();
        };
        type.at = [](void* optional, std::size_t) -> void* { return &**static_cast<Optional*>(optional); };
        return type;
    }
};

template <class T>
struct FieldTypeMaker<std::vector<std::pair<std::string, T>>> {
    static constexpr FieldType Make(FieldType type) {
        using Map = std::vector<std::pair<std::string, T>>;
        type.kind = FieldType::Kind::Map;
        type.element = []() -> const FieldType& { return FieldTypeOf<T>(); };
        type.count = [](const void* map) { return static_cast<const Map*>(map)->size(); };
        type.resize = [](void* map, std::size_t count) { static_cast<Map*>(map)->resize(count); };
        type.at = [](void* map, std::size_t index) -> void* {
            return &(*static_cast<Map*>(map))[index].second;
        };
        type.keyAt = [](void* map, std::size_t index) -> std::string& {
            return (*static_cast<Map*>(map))[index].first;
        };
        return type;
    }
};

template <class T>
struct FieldTypeMaker<Ref<T>> {
    static constexpr FieldType Make(FieldType type) {
        type.kind = FieldType::Kind::Reference;
        type.getReference = [](const void* ref) { return static_cast<const Ref<T>*>(ref)->Life(); };
        type.setReference = [](void* ref, Referable* object) {
            T* typed = dynamic_cast<T*>(object);
            *static_cast<Ref<T>*>(ref) = Ref<T>(typed);
            return typed || !object;
        };
        return type;
    }
};

template <class T>
struct FieldTypeMaker<Asset<T>> {
    static constexpr FieldType Make(FieldType type) {
        type.kind = FieldType::Kind::Asset;
        type.assetKind = TypeName<T>();
        type.setAsset = [](void* asset, const std::shared_ptr<AssetBase>& loaded) {
            auto typed = std::dynamic_pointer_cast<T>(loaded);
            const bool isRight = typed || !loaded;
            *static_cast<Asset<T>*>(asset) = Asset<T>(std::move(typed));
            return isRight;
        };
        return type;
    }
};

}

/// A constant: whoever lists a field adds no code but the list's own.
template <class T>
inline constexpr FieldType typeOfField = detail::FieldTypeMaker<T>::Make(
    {FieldType::Kind::Record, TypeName<T>(), sizeof(T),
     [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }});

template <class T>
const FieldType& FieldTypeOf() {
    return typeOfField<T>;
}

}
