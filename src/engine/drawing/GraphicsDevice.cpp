#include "engine/drawing/GraphicsDevice.h"

#include <GLES3/gl3.h>

#include <cstddef>
#include <unordered_map>

#include "engine/drawing/DeviceAccess.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/ShaderProgram.h"
#include "engine/drawing/TextureUpload.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"

namespace engine {

namespace {

/// Where the frame is drawn when somebody is to look at it who does not sit before the window. It has the
/// screen's size at once.
struct FrameInMemory {
    ivec2 size{0};
    GLuint frameBuffer = 0;
    GLuint color = 0;
    GLuint stencil = 0;

    void Make(ivec2 newSize) {
        if (!frameBuffer) {
            glGenFramebuffers(1, &frameBuffer);
            glGenRenderbuffers(1, &color);
            glGenRenderbuffers(1, &stencil);
        }
        size = newSize;
        glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, color);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.x, size.y);
        glBindRenderbuffer(GL_RENDERBUFFER, stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    }
};

constexpr GLuint TheWindow = 0;

struct Device {
    FrameInMemory memory;
    /// Where the present frame goes.
    GLuint target = TheWindow;
    bool hasFrame = false;
    /// Passed once the last frame is drawn.
    GLsync lastFrame = nullptr;
    GLuint vertexArray = 0;
    GLuint vertexBuffer = 0;
    GLuint indexBuffer = 0;
    std::unordered_map<std::string, std::unique_ptr<ShaderProgram>> programs;
    /// Most shaders were never used.
    bool isFresh = true;
    /// The first one that was drawn.
    const Texture* picture = nullptr;

    Device() {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(1, &vertexBuffer);
        glGenBuffers(1, &indexBuffer);
        glBindVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        const auto attribute = [](GLuint index, GLint count, GLenum type, GLboolean isShare,
                                  std::size_t offset) {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, count, type, isShare, sizeof(Vertex),
                                  reinterpret_cast<const void*>(offset));
        };
        attribute(0, 3, GL_FLOAT, GL_FALSE, offsetof(Vertex, position));
        attribute(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, uv));
        attribute(2, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, local));
        attribute(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
    }

    const ShaderProgram& Program(const DrawState& state) {
        static const std::string mask = "mask";
        static const std::string plain;
        const std::string& name = state.isMask ? mask : state.material ? state.material->ShaderName() : plain;
        auto& program = programs[name];
        if (!program) program = ShaderProgram::Load(name);
        return *program;
    }
};
std::unique_ptr<Device> device;
TextureUpload textures;

bool isResting = false;
bool isDrawnForReading = false;

Device* GetDevice() {
    if (isResting) return nullptr;
    if (!device && Window::IsOpen()) {
        device = std::make_unique<Device>();
        DeviceAccess::Open();
        [[maybe_unused]] static const HandlerToken token =
            Scenes::SceneChanged.Add(Forever, [] { textures.BeginScene(); });
    }
    return device.get();
}

void SetStencil(const DrawState& state) {
    glColorMask(!state.isMask, !state.isMask, !state.isMask, !state.isMask);
    if (state.isMask) {
        glStencilFunc(GL_ALWAYS, state.maskLevel, 0xff);
        glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
        return;
    }
    const GLenum test = state.mask == MaskTest::VisibleInside    ? GL_EQUAL
                        : state.mask == MaskTest::VisibleOutside ? GL_NOTEQUAL
                                                                 : GL_ALWAYS;
    glStencilFunc(test, state.maskLevel, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void SetClip(const DrawList& list, int clip) {
    if (clip < 0) return glDisable(GL_SCISSOR_TEST);
    const Rectangle& pixels = list.Clip(clip);
    const ivec2 min(glm::round(pixels.min));
    const ivec2 size = glm::max(ivec2(glm::round(pixels.Max())) - min, ivec2(0));
    glEnable(GL_SCISSOR_TEST);
    glScissor(min.x, min.y, size.x, size.y);
}

void ClearMasks() {
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_STENCIL_BUFFER_BIT);
}

/// Drivers take some milliseconds to compile a shader, and again when something is first drawn with it. That
/// is over before anything moves: each draws a shape that nobody sees.
void TryShaders(const Texture& picture) {
    DrawList list;
    const auto add = [&](DrawState state) {
        state.texture = &picture;
        list.AddQuad(state, {}, {}, {}, 0);
    };
    std::vector<Asset<Material>> materials;
    for (const std::string& name : ShaderProgram::Names()) {
        materials.push_back(Material::WithShader(name));
        add({.material = materials.back().Get()});
    }
    add({.isMask = true});
    GraphicsDevice::Draw(list, mat4(1));
}

/// Devices draw later. Where no window shows the frames, dozens would wait with all that they are made of.
void WaitForFrameBefore(Device& device) {
    constexpr GLuint64 Second = 1'000'000'000;
    const GLsync before = std::exchange(device.lastFrame, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    glFlush();
    if (!before) return;
    glClientWaitSync(before, 0, Second);
    glDeleteSync(before);
}

void DrawForReading() {
    isDrawnForReading = true;
    DrawFrame();
    isDrawnForReading = false;
}

/// Others may have drawn since the last list, so nothing is taken for granted.
void Prepare(const Device& device, const DrawList& list) {
    glBindFramebuffer(GL_FRAMEBUFFER, device.target);
    glViewport(0, 0, Screen::Size().x, Screen::Size().y);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_STENCIL_TEST);
    glEnable(GL_BLEND);
    glBlendEquation(GL_FUNC_ADD);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    glBindVertexArray(device.vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, device.vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Vertices().size_bytes()),
                 list.Vertices().data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Indices().size_bytes()),
                 list.Indices().data(), GL_STREAM_DRAW);
}

}

void GraphicsDevice::SetResting(bool resting) {
    isResting = resting;
}

void GraphicsDevice::BeginFrame() {
    Device* device = GetDevice();
    if (!device) return;
    device->hasFrame = true;
    device->target = TheWindow;
    if (Window::IsOffscreen() || isDrawnForReading) {
        if (device->memory.size != Screen::Size()) device->memory.Make(Screen::Size());
        device->target = device->memory.frameBuffer;
    }
    // What no camera clears is black.
    Clear(ClearMode::Color, {0, 0, 0, 1});
}

void GraphicsDevice::Clear(ClearMode mode, const Color& background) {
    // Nothing is drawn by depth, so there is no depth to clear.
    if (!GetDevice() || mode != ClearMode::Color) return;
    glBindFramebuffer(GL_FRAMEBUFFER, device->target);
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GraphicsDevice::Draw(const DrawList& list, const mat4& toClip) {
    Device* device = GetDevice();
    if (!device || list.Batches().empty()) return;
    Prepare(*device, list);
    ClearMasks();
    for (const DrawList::Batch& batch : list.Batches()) {
        if (batch.indexCount == 0) {
            if (batch.state.isMask) ClearMasks();
            continue;
        }
        textures.Notice(list, batch, toClip);
        if (textures.MayWait(batch.state.texture)) continue;
        if (device->isFresh && !device->picture) device->picture = batch.state.texture;
        device->Program(batch.state).Use(batch.state, toClip, textures);
        SetStencil(batch.state);
        SetClip(list, batch.state.clip);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.firstIndex * sizeof(std::uint32_t)));
    }
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glBindVertexArray(0);
}

void GraphicsDevice::EndFrame() {
    if (!GetDevice()) return;
    if (device->picture && std::exchange(device->isFresh, false)) TryShaders(*device->picture);
    textures.EndFrame();
    WaitForFrameBefore(*device);
}

void GraphicsDevice::SendAhead(const DrawList& list, const mat4& toClip) {
    if (GetDevice()) textures.SendAhead(list, toClip);
}

bool GraphicsDevice::Has(Texture& texture) {
    return !GetDevice() || textures.Has(texture);
}

bool GraphicsDevice::HasEveryPicture() {
    return !GetDevice() || textures.IsDone();
}

Picture GraphicsDevice::ReadFrame() {
    if (!device || !device->hasFrame) return {};
    // What a window shows cannot be read back, and who looks at a single frame sees no sharper one later.
    if (device->target == TheWindow) DrawForReading();
    while (!HasEveryPicture()) {
        textures.Finish();
        DrawForReading();
    }
    Picture picture{device->memory.size, {}};
    const std::size_t row = 4 * static_cast<std::size_t>(picture.size.x);
    const auto height = static_cast<std::size_t>(picture.size.y);
    std::vector<std::uint8_t> fromBottom(row * height);
    glBindFramebuffer(GL_FRAMEBUFFER, device->memory.frameBuffer);
    glReadPixels(0, 0, picture.size.x, picture.size.y, GL_RGBA, GL_UNSIGNED_BYTE, fromBottom.data());

    picture.rgba.reserve(fromBottom.size());
    for (std::size_t y = height; y-- > 0;)
        picture.rgba.insert(picture.rgba.end(), fromBottom.begin() + static_cast<std::ptrdiff_t>(y * row),
                            fromBottom.begin() + static_cast<std::ptrdiff_t>((y + 1) * row));
    // The window shows no transparency.
    for (std::size_t i = 3; i < picture.rgba.size(); i += 4) picture.rgba[i] = 255;
    return picture;
}

TextureUpload& GraphicsDevice::Textures() {
    return textures;
}

void GraphicsDevice::Forget() {
    device.reset();
    textures.Forget();
    DeviceAccess::Close();
}

}
