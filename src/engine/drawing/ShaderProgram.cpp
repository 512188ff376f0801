#include "engine/drawing/ShaderProgram.h"

#include <glm/packing.hpp>

#include "engine/drawing/TextureUpload.h"
#include "engine/files/Content.h"
#include "engine/log/Log.h"

namespace engine {

namespace {

const PropertyId MainTexture("_MainTex");

constexpr const char* VertexSource = R"(#version 300 es
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec2 vertexLocal;
layout(location = 3) in vec4 vertexColor;
uniform mat4 toClip;
out vec2 uv;
out vec2 local;
out vec4 color;
void main() {
    gl_Position = toClip * vec4(vertexPosition, 1.0);
    uv = vertexUv;
    local = vertexLocal;
    color = vertexColor;
}
)";

/// What every shader file can use: `assets/shaders/README.md` explains it.
constexpr std::string_view FragmentStart = R"(#version 300 es
precision highp float;
precision highp sampler2D;
in vec2 uv;
in vec2 local;
in vec4 color;
uniform sampler2D _MainTex;
out vec4 result;
vec4 premultiplied(vec4 straight) { return vec4(straight.rgb * straight.a, straight.a); }
vec4 sprite() { return texture(_MainTex, uv) * premultiplied(color); }
vec2 atlasPlace() { return vec2(uv.x, 1.0 - uv.y); }
vec4 tile(sampler2D picture, vec4 area, vec2 place) {
    // Half a texel inside the edges, so that its neighbours in the atlas do not show.
    vec2 edge = 0.5 / (abs(area.zw) * vec2(textureSize(picture, 0)));
    vec2 inTile = clamp(fract(place), edge, 1.0 - edge);
    return textureGrad(picture, area.xy + inTile * area.zw, dFdx(place) * area.zw, dFdy(place) * area.zw);
}
#define main paint
#line 1
)";

constexpr std::string_view FragmentEnd = R"(
#undef main
uniform vec4 shade;
void main() {
    paint();
    result.rgb = mix(result.rgb, shade.rgb * result.a, shade.a);
}
)";

constexpr std::string_view PlainSource = "void main() { result = sprite(); }";

constexpr std::string_view MaskSource = R"(uniform float maskCutoff;
void main() {
    if (texture(_MainTex, uv).a < maskCutoff) discard;
    result = vec4(1);
}
)";

GLuint Compile(GLenum kind, std::initializer_list<std::string_view> parts, std::string& error) {
    const GLuint shader = glCreateShader(kind);
    std::vector<const char*> texts;
    std::vector<GLint> lengths;
    for (const std::string_view part : parts) {
        texts.push_back(part.data());
        lengths.push_back(static_cast<GLint>(part.size()));
    }
    glShaderSource(shader, static_cast<GLsizei>(texts.size()), texts.data(), lengths.data());
    glCompileShader(shader);
    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        char text[1000] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        error = text;
    }
    return shader;
}

/// The value of a property that nobody set.
vec4 DefaultVector(const std::string& name) {
    return name.ends_with("_ST") ? vec4(1, 1, 0, 0) : vec4(1);
}

vec4 ToVector(const Properties::Value* value, const std::string& name) {
    if (!value) return DefaultVector(name);
    if (const auto* color = std::get_if<Color>(value)) return {color->r, color->g, color->b, color->a};
    if (const auto* vector = std::get_if<vec4>(value)) return *vector;
    return DefaultVector(name);
}

}

std::vector<std::string> ShaderProgram::Names() {
    std::vector<std::string> names;
    const auto folder = AssetsFolder() / "shaders";
    std::error_code missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing))
        if (entry.path().extension() == ".glsl")
            names.push_back(entry.path().lexically_relative(folder).replace_extension().generic_string());
    return names;
}

std::unique_ptr<ShaderProgram> ShaderProgram::Load(const std::string& name) {
    std::string error;
    const auto make = [&](std::string_view source) {
        return std::unique_ptr<ShaderProgram>(new ShaderProgram(source, error));
    };
    if (name.empty()) return make(PlainSource);
    if (name == "mask") return make(MaskSource);

    if (const auto source = ReadPackagedText("shaders/" + name + ".glsl")) {
        auto program = make(*source);
        if (error.empty()) return program;
    } else {
        error = "there is no such file";
    }
    Log::Error("The shader \"" + name + "\" cannot be used: " + error);
    return make(PlainSource);
}

ShaderProgram::ShaderProgram(std::string_view fragmentSource, std::string& error)
    : program(glCreateProgram()) {
    error.clear();
    const GLuint vertex = Compile(GL_VERTEX_SHADER, {VertexSource}, error);
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, {FragmentStart, fragmentSource, FragmentEnd}, error);
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    clipLocation = glGetUniformLocation(program, "toClip");
    cutoffLocation = glGetUniformLocation(program, "maskCutoff");
    shadeLocation = glGetUniformLocation(program, "shade");
    FindProperties();
}

void ShaderProgram::FindProperties() {
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    GLint unit = 0;
    for (GLint i = 0; i < count; ++i) {
        char name[100] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, static_cast<GLuint>(i), sizeof name, nullptr, &size, &type, name);
        if (name[0] != '_' || std::string_view(name).ends_with("_Area")) continue;
        const GLint areaLocation = glGetUniformLocation(program, (std::string(name) + "_Area").c_str());
        properties.push_back({PropertyId(name), glGetUniformLocation(program, name), type,
                              type == GL_SAMPLER_2D ? unit++ : 0, areaLocation});
    }
}

void ShaderProgram::SetTexture(const Property& property, const Properties::Value* value,
                               const DrawState& state, TextureUpload& textures) const {
    static Texture& white =
        Texture::FromPixels("white", {1, 1}, std::array<std::uint8_t, 4>{255, 255, 255, 255});
    Texture* texture = nullptr;
    vec4 area(0, 1, 1, -1);
    if (const auto* named = value ? std::get_if<Ref<Texture>>(value) : nullptr) texture = named->Get();
    if (const auto* sprite = value ? std::get_if<Asset<Sprite>>(value) : nullptr; sprite && *sprite) {
        texture = (*sprite)->GetTexture();
        area = {(*sprite)->uvMin, (*sprite)->uvMax - (*sprite)->uvMin};
        if (texture && state.texture) textures.NoticeLaidOver(*texture, *state.texture);
    }
    // What the renderer shows comes before the material's picture, but not before its own override.
    const bool isOverride = state.overrides && state.overrides->Find(property.id);
    if (property.id == MainTexture && state.texture && !isOverride)
        texture = const_cast<Texture*>(state.texture);

    if (property.areaLocation >= 0) glUniform4fv(property.areaLocation, 1, &area[0]);
    glUniform1i(property.location, property.unit);
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(property.unit));
    glBindTexture(GL_TEXTURE_2D, textures.Handle(texture ? *texture : white));
}

void ShaderProgram::Use(const DrawState& state, const mat4& toClip, TextureUpload& textures) const {
    glUseProgram(program);
    glUniformMatrix4fv(clipLocation, 1, GL_FALSE, &toClip[0][0]);
    if (cutoffLocation >= 0) glUniform1f(cutoffLocation, state.maskCutoff);
    const vec4 shade = glm::unpackUnorm4x8(state.shade);
    glUniform4fv(shadeLocation, 1, &shade[0]);

    for (const Property& property : properties) {
        const Properties::Value* value = state.overrides ? state.overrides->Find(property.id) : nullptr;
        if (!value && state.material) value = state.material->properties.Find(property.id);
        if (property.type == GL_SAMPLER_2D) {
            SetTexture(property, value, state, textures);
        } else if (property.type == GL_FLOAT) {
            const auto* number = value ? std::get_if<float>(value) : nullptr;
            glUniform1f(property.location, number ? *number : 0);
        } else if (property.type == GL_FLOAT_VEC4) {
            const vec4 vector = ToVector(value, property.id.Name());
            glUniform4fv(property.location, 1, &vector[0]);
        }
    }
}

}
