// Copies trees of objects: the fields as they are now and nothing else.
#include "engine/authored/Fields.h"
#include "engine/objects/Builder.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"

namespace engine {

/// Copies one tree; references inside it point into the copy.
class Copier {
public:
    SceneObject& Copy(const SceneObject& original) {
        SceneObject& copy = CopyObject(original, nullptr);
        for (const Open& open : references) Redirect(*open.type, open.value);
        return copy;
    }

private:
    struct Open {
        const FieldType* type;
        void* value;
    };
    struct Pair {
        LifeNumber original;
        Referable* copy;
    };

    SceneObject& CopyObject(const SceneObject& original, SceneObject* parent) {
        SceneObject& copy = Builder::New(original.name);
        copies.push_back({original.Life(), &copy});
        copy.tag = original.tag;
        copy.parent = parent;
        copy.localPosition = original.localPosition;
        copy.localScale = original.localScale;
        copy.localRotation = original.localRotation;
        copy.layer = original.layer;
        copy.isActive = original.isActive;
        if (original.rect) copy.rect = std::make_unique<SceneObject::RectState>(*original.rect);

        copy.components.reserve(original.components.size());
        for (const Component* component : original.components)
            if (!component->isDoomed) CopyComponent(*component, copy);
        copy.children.reserve(original.children.size());
        for (const SceneObject* child : original.children)
            if (!child->IsDoomed()) copy.children.push_back(&CopyObject(*child, &copy));
        return copy;
    }

    void CopyComponent(const Component& original, SceneObject& object) {
        const ClassInfo& type = *original.classInfo;
        Component& copy = *type.create();
        copy.object = &object;
        copy.classInfo = &type;
        copy.isEnabled = original.isEnabled;
        object.components.push_back(&copy);
        copies.push_back({original.Life(), &copy});

        const auto* from = static_cast<const char*>(dynamic_cast<const void*>(&original));
        auto* to = static_cast<char*>(dynamic_cast<void*>(&copy));
        for (const FieldSlot& field : type.Fields()) {
            field.type->copy(to + field.offset, from + field.offset);
            Remember(*field.type, to + field.offset);
        }
    }

    /// Notes the references inside a field: they can be redirected when all copies exist.
    void Remember(const FieldType& type, void* value) {
        if (type.kind == FieldType::Kind::Reference) {
            if (type.getReference(value) != 0) references.push_back({&type, value});
        } else if (type.element) {
            const FieldType& element = type.element();
            if (!HoldsReferences(element)) return;
            for (std::size_t i = 0; i < type.count(value); ++i) Remember(element, type.at(value, i));
        } else if (type.kind == FieldType::Kind::Record) {
            struct Inner final : FieldVisitor {
                explicit Inner(Copier& copier) : copier(copier) {}
                void Visit(const char*, const FieldType& type, void* value) override {
                    copier.Remember(type, value);
                }
                Copier& copier;
            } inner(*this);
            type.visitRecord(value, inner);
        }
    }

    static bool HoldsReferences(const FieldType& type) {
        return type.kind == FieldType::Kind::Reference || type.kind == FieldType::Kind::Record ||
               type.element;
    }

    void Redirect(const FieldType& type, void* value) const {
        const LifeNumber target = type.getReference(value);
        for (const Pair& pair : copies) {
            if (pair.original != target) continue;
            type.setReference(value, pair.copy);
            return;
        }
    }

    std::vector<Pair> copies;
    std::vector<Open> references;
};

SceneObject& Builder::New(std::string name) {
    return *new SceneObject(std::move(name));
}

void Builder::Adopt(SceneObject& parent, SceneObject& child) {
    child.parent = &parent;
    parent.children.push_back(&child);
}

SceneObject& Builder::Copy(const SceneObject& original) {
    return Copier().Copy(original);
}

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent) {
    SceneObject& copy = Builder::Copy(original);
    Lifecycle::Enter(copy, parent, Scenes::ForNewObjects());
    return copy;
}

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent, const Pose& pose) {
    SceneObject& copy = Builder::Copy(original);
    Lifecycle::Enter(copy, parent, Scenes::ForNewObjects(), &pose);
    return copy;
}

}
