#include "engine/drawing/Material.h"

#include <filesystem>
#include <map>

#include "engine/authored/FieldReader.h"
#include "engine/files/Content.h"

namespace engine {

namespace {

struct PropertyNames {
    std::map<std::string, int, std::less<>> numbers;
    std::vector<const std::string*> names;
};
PropertyNames& Names() {
    static auto* names = new PropertyNames;  // ids are made before `main`
    return *names;
}

bool HasShader(std::string_view name) {
    return !name.empty() &&
           std::filesystem::exists(AssetsFolder() / "shaders" / (std::string(name) + ".glsl"));
}

/// A number, a colour ("#ff8a2b"), up to four numbers, or a sprite.
Properties::Value ReadValue(const Json& json) {
    if (json.IsNumber()) return static_cast<float>(json.AsNumber());
    if (json.IsList()) {
        vec4 vector(0);
        if (json.AsList().size() > 4) throw JsonError("a property has at most four numbers", json.line);
        for (int i = 0; const Json& part : json.AsList()) vector[i++] = static_cast<float>(part.AsNumber());
        return vector;
    }
    const std::string& text = json.AsText();
    if (!text.starts_with('#')) return Asset<Sprite>::Load(text);
    Color color;
    if (!Color::FromHex(text, color)) throw JsonError("\"" + text + "\" is no colour", json.line);
    return color;
}

}

std::shared_ptr<AssetBase> LoadMaterial(const std::string& path, std::string& error) {
    const std::string file = "materials/" + path + ".json";
    AuthoringErrors errors;
    const auto json = ReadAuthoredFile(file, errors);
    if (!json) {
        error = errors.front();
        return nullptr;
    }
    try {
        const Json* shader = json->Find("shader");
        if (!shader) throw JsonError("a material names its \"shader\"", json->line);
        const auto source = ReadPackagedText("shaders/" + shader->AsText() + ".glsl");
        if (!source) throw JsonError("there is no shader \"" + shader->AsText() + "\"", shader->line);

        auto material = std::make_shared<Material>();
        material->shader = shader->AsText();
        for (const auto& [key, value] : json->AsObject()) {
            if (key == "shader") continue;
            if (source->find(" " + key + ";") == source->npos)
                throw JsonError("the shader " + material->shader + " has no \"" + key + "\"", value.line);
            material->properties.Set(PropertyId(key), ReadValue(value));
        }
        return material;
    } catch (const JsonError& fault) {
        error = "assets/" + file + ":" + std::to_string(fault.line) + ": " + fault.reason;
        return nullptr;
    }
}

namespace {
const RegisteredAsset<Material> registered{&LoadMaterial};
}

PropertyId::PropertyId(std::string_view name) {
    auto& [numbers, names] = Names();
    const auto [entry, isNew] = numbers.try_emplace(std::string(name), static_cast<int>(names.size()));
    if (isNew) names.push_back(&entry->first);
    number = entry->second;
}

const std::string& PropertyId::Name() const {
    return *Names().names[static_cast<std::size_t>(number)];
}

void Properties::Set(PropertyId id, Value value) {
    for (auto& [known, old] : values) {
        if (known != id) continue;
        old = std::move(value);
        return;
    }
    values.emplace_back(id, std::move(value));
}

const Properties::Value* Properties::Find(PropertyId id) const {
    for (const auto& [known, value] : values)
        if (known == id) return &value;
    return nullptr;
}

vec4 Properties::GetVector(PropertyId id, vec4 otherwise) const {
    const auto* vector = std::get_if<vec4>(Find(id));
    return vector ? *vector : otherwise;
}

Asset<Material> Material::WithShader(std::string_view shader) {
    if (!HasShader(shader)) return nullptr;
    auto material = std::make_shared<Material>();
    material->shader = shader;
    return material;
}

Asset<Material> Material::Copy() const {
    return std::make_shared<Material>(*this);
}

}
