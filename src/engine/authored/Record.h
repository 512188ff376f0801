#pragma once
#include <string_view>

#include "engine/authored/Fields.h"
#include "engine/files/Json.h"

namespace engine {

// Records are structures that list their fields once: `void Fields(engine::FieldVisitor& field) {
// field("url", url); }`. Fields can be flags, numbers, texts, enumerations by name, records, lists and
// `std::optional`s of these, and maps (lists of pairs of a text and a value).

namespace detail {
void ReadValue(const Json& json, const FieldType& type, void* value);
Json WriteValue(const FieldType& type, const void* value);
}

/// Keys are the fields' exact names; others are ignored. A field whose key is missing or `null` keeps what it
/// has, so an optional one tells whether it was there. Throws `JsonError` with the field's name when a value
/// is of the wrong kind.
template <class T>
void ReadRecord(const Json& json, T& record) {
    detail::ReadValue(json, FieldTypeOf<T>(), &record);
}
template <class T>
T ReadRecord(std::string_view text) {
    T record{};
    ReadRecord(Json::Parse(text), record);
    return record;
}

/// Members in the order of the fields; optional fields without a value are left out.
template <class T>
Json WriteRecord(const T& record) {
    return detail::WriteValue(FieldTypeOf<T>(), &record);
}

}
