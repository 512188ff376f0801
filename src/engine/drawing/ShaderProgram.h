#pragma once
#include <GLES3/gl3.h>

#include "engine/drawing/DrawList.h"

namespace engine {

class TextureUpload;

/// A compiled file of `assets/shaders` and the properties that it asks for.
class ShaderProgram {
public:
    /// All that lie below `assets/shaders`.
    static std::vector<std::string> Names();
    /// A shader that does not compile is logged and draws plain sprites.
    static std::unique_ptr<ShaderProgram> Load(const std::string& name);
    ~ShaderProgram() { glDeleteProgram(program); }
    ShaderProgram(const ShaderProgram&) = delete;
    ShaderProgram& operator=(const ShaderProgram&) = delete;

    /// Makes it the current one, with the values of a batch and the textures that they name.
    void Use(const DrawState& state, const mat4& toClip, TextureUpload& textures) const;

private:
    struct Property {
        PropertyId id;
        GLint location;
        GLenum type;
        /// Of a texture's own slot at the device.
        GLint unit;
        /// Of the uniform that takes a texture's part of its atlas, if the shader has one.
        GLint areaLocation;
    };

    ShaderProgram(std::string_view fragmentSource, std::string& error);
    void FindProperties();
    void SetTexture(const Property& property, const Properties::Value* value, const DrawState& state,
                    TextureUpload& textures) const;

    GLuint program = 0;
    GLint clipLocation = -1;
    GLint cutoffLocation = -1;
    GLint shadeLocation = -1;
    std::vector<Property> properties;
};

}
