#include "engine/objects/authored/Preparation.h"

#include "engine/authored/FieldReader.h"
#include "engine/objects/authored/DataAsset.h"
#include "engine/objects/ClassInfo.h"
#include "engine/objects/Scenes.h"

namespace engine {

void Preparation::AddNeeds(const Json& object) {
    if (!object.IsObject()) return;
    for (const auto& [key, value] : object.AsObject()) {
        if (key == "template" && value.IsText()) Add({}, value.AsText());
        if (key == "children" && value.IsList())
            for (const Json& child : value.AsList()) AddNeeds(child);
        if (const ClassInfo* type = ClassInfo::Find(key))
            for (const FieldSlot& field : type->Fields())
                if (const Json* own = value.Find(field.name)) AddNeeds(*field.type, *own);
    }
}

void Preparation::AddNeeds(const FieldType& type, const Json& value) {
    if (type.kind == FieldType::Kind::Asset && value.IsText()) Add(type.assetKind, value.AsText());
    if (type.kind == FieldType::Kind::Reference && value.IsText() && !value.AsText().starts_with('#'))
        Add({}, value.AsText());
    if (type.kind == FieldType::Kind::List && value.IsList())
        for (const Json& item : value.AsList()) AddNeeds(type.element(), item);
}

void Preparation::AddNeedsOfData(const std::string& path) {
    struct Lister final : FieldVisitor {
        Lister(Preparation& preparation, const Json& fields) : preparation(preparation), fields(fields) {}
        void Visit(const char* name, const FieldType& type, void*) override {
            if (const Json* own = fields.Find(name)) preparation.AddNeeds(type, *own);
        }
        Preparation& preparation;
        const Json& fields;
    };
    AuthoringErrors errors;
    const auto json = ReadAuthoredFile("data/" + path + ".json", errors);
    if (!json || !json->IsObject()) return;
    for (const auto& [name, fields] : json->AsObject()) {
        Lister lister(*this, fields);
        if (const DataClass* type = DataClass::Find(name)) type->create()->Fields(lister);
    }
}

void Preparation::Add(std::string_view assetKind, const std::string& path) {
    if (assetKind.empty() && Templates::IsLoaded(path)) return;
    const auto isSame = [&](const File& file) { return file.assetKind == assetKind && file.path == path; };
    if (std::ranges::none_of(files, isSame)) files.push_back({assetKind, path});
}

bool Preparation::LoadNext() {
    if (files.empty()) return false;
    const File file = files.back();
    const std::size_t count = files.size();
    if (!std::exchange(files.back().areNeedsKnown, true)) {
        AuthoringErrors errors;
        if (!file.assetKind.empty()) {
            if (DataClass::IsKind(file.assetKind)) AddNeedsOfData(file.path);
        } else if (const auto json = ReadAuthoredFile("templates/" + file.path + ".json", errors)) {
            AddNeeds(*json);
        }
        if (files.size() > count) return true;
    }
    files.pop_back();
    Load(file);
    return true;
}

/// What is missing is reported with the place where it is asked for.
void Preparation::Load(const File& file) {
    if (file.assetKind.empty()) {
        AuthoringErrors errors;
        if (Templates::TryLoad(file.path, errors)) LogFaults(errors);
    } else {
        std::string error;
        assets.push_back(Assets::TryLoad(file.assetKind, file.path, error));
    }
}

}
