#pragma once
#include "engine/authored/Fields.h"
#include "engine/objects/Component.h"

/// Calls `take` with every record of a type in the fields of a component, however deep it lies.
template <class Record, class F>
void ForEachRecord(engine::Component& component, F take) {
    struct Search : engine::FieldVisitor {
        explicit Search(F take) : take(take) {}
        void Visit(const char*, const engine::FieldType& type, void* value) override { Enter(type, value); }
        void Enter(const engine::FieldType& type, void* value) {
            if (&type == &engine::FieldTypeOf<Record>()) return take(*static_cast<const Record*>(value));
            if (type.visitRecord) type.visitRecord(value, *this);
            if (!type.at) return;
            for (std::size_t i = 0; i < type.count(value); ++i) Enter(type.element(), type.at(value, i));
        }
        F take;
    } search(take);
    component.Fields(search);
}
