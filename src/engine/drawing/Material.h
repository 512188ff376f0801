#pragma once
#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "engine/authored/Asset.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"

namespace engine {

/// A property's name as a number, for quick access: `static const PropertyId Cutoff("_Cutoff");`
class PropertyId {
public:
    explicit PropertyId(std::string_view name);
    bool operator==(const PropertyId&) const = default;
    const std::string& Name() const;

private:
    int number;
};

/// Named values for a shader.
class Properties {
public:
    using Value = std::variant<float, vec4, Color, Ref<Texture>, Asset<Sprite>>;

    void Set(PropertyId id, Value value);
    const Value* Find(PropertyId id) const;
    vec4 GetVector(PropertyId id, vec4 otherwise = vec4(0)) const;
    void Clear() { values.clear(); }
    bool IsEmpty() const { return values.empty(); }
    bool operator==(const Properties&) const = default;

private:
    friend class GraphicsDevice;
    std::vector<std::pair<PropertyId, Value>> values;
};

/// A shader and its values, loaded by name from `assets/materials`. Many renderers share one; a copy is its
/// own.
///
/// Shaders are the files below `assets/shaders`, known by their path without the ending. A property that
/// nobody set is white if it is a colour or a texture, 0 if it is a number; a texture's scale and offset
/// (`_Name_ST`) are 1 and 0.
class Material final : public AssetBase {
public:
    /// Nothing when there is no such shader.
    static Asset<Material> WithShader(std::string_view shader);
    Asset<Material> Copy() const;

    const std::string& ShaderName() const { return shader; }
    Properties properties;

private:
    friend std::shared_ptr<AssetBase> LoadMaterial(const std::string& path, std::string& error);
    std::string shader;
};

}
