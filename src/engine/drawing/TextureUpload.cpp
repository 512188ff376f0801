#include "engine/drawing/TextureUpload.h"

#include <GLES3/gl3.h>

#include <atomic>

#include "engine/drawing/DeviceAccess.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/time/Threads.h"

namespace engine {

namespace {

/// So much goes to the device in the midst of drawing. What does not fit comes smaller first.
constexpr std::size_t BytesAtOnce = 1 << 19;
/// Pictures are made for the largest screens. Half of that is enough unless a screen shows more of them.
constexpr int UsualHalving = 1;
/// A picture stays for this many scenes after it was drawn, so that going back and forth costs nothing ...
constexpr int Patience = 2;
/// ... as long as all of them take no more than this. So does one that was shown whole.
constexpr std::size_t RoomForUnseen = 85'000'000;

/// Counts the windows, since textures have to be sent anew to each.
std::uint32_t windowNumber = 1;
/// Another thread can send to it.
bool hasOtherThread = false;
int sceneNumber = 0;
std::size_t bytesLeft = BytesAtOnce;
/// Up to the first frame of this scene all pictures are sent whole as they are drawn: it is seen at once,
/// while others come behind a loading screen.
int lastSceneAtOnce = 1;
constexpr int NoScene = -1;
/// The last frame had all its pictures in their right size.
bool wasComplete = false;
/// By a loading screen, until that is so.
bool isCovered = false;
/// In this frame, and not there.
std::vector<Ref<Texture>> askedFor;

std::size_t BytesOf(ivec2 size) {
    return std::size_t{4} * static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y);
}

GLuint MakeRoom(GLsizei sizes, ivec2 size) {
    GLuint handle = 0;
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexStorage2D(GL_TEXTURE_2D, sizes, GL_RGBA8, size.x, size.y);
    return handle;
}

void SendRows(int halvings, int top, int width, std::span<const std::uint8_t> rows) {
    glTexSubImage2D(GL_TEXTURE_2D, halvings, 0, top, width, static_cast<int>(rows.size()) / (4 * width),
                    GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
}

void SetLook(GLint enlarge, GLint reduce, GLint wrap) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, enlarge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, reduce);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

GLuint MakeRoomForPixels(ivec2 size, Texture::Filter filter) {
    const GLuint handle = MakeRoom(1, size);
    const GLint look = filter == Texture::Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    SetLook(look, look, GL_CLAMP_TO_EDGE);
    return handle;
}

/// Whether a triangle shows so much of a picture that the device would take its whole size and not the halved
/// one. `places` are pixels of the screen, `texels` those of the picture.
bool ShowsAll(const std::array<vec2, 3>& places, const std::array<vec2, 3>& texels) {
    const vec2 a = places[1] - places[0], b = places[2] - places[0];
    const vec2 u = texels[1] - texels[0], v = texels[2] - texels[0];
    const float area = std::abs(a.x * b.y - a.y * b.x);
    // Texels for each pixel along a row of the screen, and along a column.
    const float along = glm::length(u * b.y - v * a.y) / area, down = glm::length(v * a.x - u * b.x) / area;
    const float more = std::max(along, down), less = std::min(along, down);
    // A stretched panel and a strip of changing colour have no detail to lose.
    const float texelsAcross = std::abs(u.x * v.y - u.y * v.x) / std::max(glm::length(u), glm::length(v));
    if (more > 1.5f * less || texelsAcross < 16) return false;
    // There is a margin, since devices reckon only roughly when to take the halved size.
    return more < 1.5f;
}

}

/// On its way: a picture from one of its sizes down to the smallest, or pixels.
struct TextureUpload::Parcel {
    /// Nothing once it was released.
    Texture* texture;
    PackedPicture picture;
    int halvings;
    std::shared_ptr<const std::vector<std::uint8_t>> pixels;
    ivec2 size;
    Texture::Filter filter;

    // What has arrived.
    GLuint handle = 0;
    std::size_t bytes = 0;
    std::string fault;

    Parcel(Texture& texture, int halvings)
        : texture(&texture),
          picture(texture.picture),
          halvings(halvings),
          pixels(texture.pixels),
          size(texture.size),
          filter(texture.filter) {}

    /// Any thread can do it that has the device.
    void Send() { pixels ? SendPixels() : SendPicture(); }

private:
    void SendPixels() {
        handle = MakeRoomForPixels(size, filter);
        // The main thread may have to wait for each piece.
        constexpr std::size_t Piece = 1 << 18;
        const std::size_t row = BytesOf({size.x, 1});
        const std::size_t most = std::max(Piece / row, std::size_t{1}) * row;
        for (std::size_t first = 0; first < pixels->size(); first += most)
            SendRows(0, static_cast<int>(first / row), size.x,
                     std::span(*pixels).subspan(first, std::min(most, pixels->size() - first)));
        bytes = pixels->size();
        // Nobody else may want them any more, and so much memory takes a while to give back.
        pixels.reset();
    }

    void SendPicture() {
        handle = MakeRoom(picture.LastHalving() - halvings + 1, picture.SizeOf(halvings));
        SetLook(GL_LINEAR, GL_LINEAR_MIPMAP_NEAREST, GL_REPEAT);
        try {
            for (int size = halvings; size <= picture.LastHalving(); ++size) SendSize(size);
        } catch (const std::exception& thrown) {
            fault = thrown.what();
        }
    }

    void SendSize(int number) {
        const ivec2 size = picture.SizeOf(number);
        PackedRows packed(picture, number);
        for (int top = 0; top < size.y;) {
            const auto rows = packed.Next();
            SendRows(number - halvings, top, size.x, rows);
            top += static_cast<int>(rows.size()) / (4 * size.x);
        }
        bytes += BytesOf(size);
    }
};

/// Pictures that another thread sends, one after the other.
struct TextureUpload::Shipment {
    std::vector<Parcel> parcels;
    std::atomic<std::size_t> sent = 0;
    /// Of those, the main thread has seen so many.
    std::size_t unloaded = 0;
    /// The window is gone.
    std::atomic<bool> isLost = false;

    void SendNext() {
        parcels[sent].Send();
        // Other threads see no more than what is finished.
        glFinish();
        ++sent;
        sent.notify_one();
    }

    void SendAll() {
        while (sent < parcels.size()) {
            const DeviceAccess device;
            if (isLost) return;
            SendNext();
        }
    }
};

std::shared_ptr<TextureUpload::Shipment> TextureUpload::shipment;
std::size_t TextureUpload::memory = 0;

int TextureUpload::RightHalving(const Texture& texture) {
    const int scenesAgo = sceneNumber - texture.sceneOfAllPixels;
    const bool mayStayWhole = texture.halvings == 0 && memory <= RoomForUnseen;
    return scenesAgo == 0 || (scenesAgo <= Patience && mayStayWhole)
               ? 0
               : std::min(UsualHalving, texture.picture.LastHalving());
}

std::uint32_t TextureUpload::Handle(Texture& texture) {
    if (!Window::IsOpen()) return 0;
    texture.sceneNumber = sceneNumber;
    const bool isThere = texture.windowNumber == windowNumber;
    if (!texture.picture.file.empty()) {
        if (!isThere) SendAtOnce(texture);
    } else if (!isThere || texture.isStale) {
        SendPixels(texture);
    }
    return texture.handle;
}

bool TextureUpload::MayWait(const Texture* texture) {
    if (!isCovered || !texture || texture->picture.file.empty() || texture->windowNumber == windowNumber)
        return false;
    const_cast<Texture*>(texture)->sceneNumber = sceneNumber;
    return true;
}

void TextureUpload::Notice(const DrawList& list, const DrawList::Batch& batch, const mat4& toClip) {
    auto* texture = const_cast<Texture*>(batch.state.texture);
    if (!texture || texture->picture.file.empty() || texture->sceneOfAllPixels == sceneNumber) return;
    const vec2 halfScreen = vec2(Screen::Size()) * 0.5f, size(texture->size);
    std::array<vec2, 3> places, texels;
    // Every second triangle, since those of a rectangle are alike.
    const auto indices = list.Indices().subspan(batch.firstIndex, batch.indexCount);
    for (std::size_t first = 0; first < indices.size(); first += 6) {
        bool isBehind = false;
        for (std::size_t corner = 0; corner < 3; ++corner) {
            const Vertex& vertex = list.Vertices()[indices[first + corner]];
            const vec4 clip = toClip * vec4(vertex.position, 1);
            isBehind |= clip.w <= 0;
            places[corner] = vec2(clip) / clip.w * halfScreen;
            texels[corner] = vertex.uv * size;
        }
        if (isBehind || !ShowsAll(places, texels)) continue;
        texture->sceneOfAllPixels = sceneNumber;
        return;
    }
}

void TextureUpload::NoticeLaidOver(Texture& texture, const Texture& shown) {
    texture.sceneOfAllPixels = std::max(texture.sceneOfAllPixels, shown.sceneOfAllPixels);
}

void TextureUpload::SendAhead(const DrawList& list, const mat4& toClip) {
    for (const DrawList::Batch& batch : list.Batches()) {
        Notice(list, batch, toClip);
        if (auto* texture = const_cast<Texture*>(batch.state.texture)) texture->sceneNumber = sceneNumber;
    }
    lastSceneAtOnce = sceneNumber + 1;
}

void TextureUpload::SendAtOnce(Texture& texture) {
    const PackedPicture& picture = texture.picture;
    int halvings = RightHalving(texture);
    while (sceneNumber > lastSceneAtOnce && halvings < picture.LastHalving() &&
           BytesOf(picture.SizeOf(halvings)) > bytesLeft)
        ++halvings;
    bytesLeft -= std::min(bytesLeft, BytesOf(picture.SizeOf(halvings)));
    SendWhole(texture, halvings);
}

void TextureUpload::SendWhole(Texture& texture, int halvings) {
    Parcel parcel(texture, halvings);
    parcel.Send();
    Unpack(parcel);
}

void TextureUpload::SendPixels(Texture& texture) {
    const ivec2 size = texture.size;
    if (texture.windowNumber != windowNumber) {
        Show(texture, MakeRoomForPixels(size, texture.filter), BytesOf(size));
        texture.changedRows = {0, size.y};
    }
    const ivec2 changed = std::exchange(texture.changedRows, Texture::NoRows);
    const int top = changed.x, bottom = changed.y;
    texture.isStale = false;
    if (top >= bottom) return;
    texture.pixels->resize(BytesOf(size));
    glBindTexture(GL_TEXTURE_2D, texture.handle);
    SendRows(0, top, size.x,
             std::span(*texture.pixels).subspan(BytesOf({size.x, top}), BytesOf({size.x, bottom - top})));
}

void TextureUpload::Show(Texture& texture, std::uint32_t handle, std::size_t bytes) {
    Drop(texture);
    texture.handle = handle;
    texture.bytes = bytes;
    texture.windowNumber = windowNumber;
    memory += bytes;
}

void TextureUpload::ShowStandIn(Texture& texture, const std::string& fault) {
    Log::Error(fault);
    const Texture& missing = Texture::Missing();
    Show(texture, MakeRoom(1, missing.size), missing.pixels->size());
    SetLook(GL_NEAREST, GL_NEAREST, GL_REPEAT);
    SendRows(0, 0, missing.size.x, *missing.pixels);
    texture.halvings = Texture::Damaged;
}

bool TextureUpload::IsMissed(const Texture& texture) {
    return texture.sceneNumber == sceneNumber && texture.halvings != Texture::Damaged &&
           (texture.windowNumber != windowNumber || texture.halvings != RightHalving(texture));
}

bool TextureUpload::Has(Texture& texture) {
    const bool isThere = texture.windowNumber == windowNumber;
    if (!isThere) askedFor.emplace_back(&texture);
    return isThere;
}

void TextureUpload::Load() {
    auto loaded = std::make_shared<Shipment>();
    for (Texture* texture : Texture::fromFiles)
        if (IsMissed(*texture)) loaded->parcels.emplace_back(*texture, RightHalving(*texture));
    for (const Ref<Texture>& texture : askedFor)
        if (texture && texture->windowNumber != windowNumber) loaded->parcels.emplace_back(*texture, 0);
    if (loaded->parcels.empty()) return;
    shipment = loaded;
    if (hasOtherThread) RunInBackground([loaded] { loaded->SendAll(); });
}

void TextureUpload::Unload() {
    while (shipment->unloaded < shipment->sent) Unpack(shipment->parcels[shipment->unloaded++]);
    if (shipment->unloaded == shipment->parcels.size()) shipment.reset();
}

void TextureUpload::Unpack(const Parcel& parcel) {
    if (!parcel.texture || !parcel.fault.empty()) glDeleteTextures(1, &parcel.handle);
    if (!parcel.texture) return;
    if (!parcel.fault.empty()) return ShowStandIn(*parcel.texture, parcel.fault);
    Show(*parcel.texture, parcel.handle, parcel.bytes);
    parcel.texture->halvings = parcel.halvings;
}

void TextureUpload::Advance() {
    // What arrives now was missing in this frame.
    wasComplete = !shipment;
    if (shipment && !hasOtherThread) shipment->SendNext();
    if (shipment) Unload();
    if (!shipment) Load();
    askedFor.clear();
    wasComplete &= !shipment;
    isCovered &= !wasComplete;
    if (sceneNumber >= lastSceneAtOnce) lastSceneAtOnce = NoScene;
    bytesLeft = BytesAtOnce;
    if (memory > RoomForUnseen) ReleaseOldest();
}

void TextureUpload::ReleaseOldest() {
    Texture* oldest = nullptr;
    for (Texture* texture : Texture::fromFiles)
        if (texture->windowNumber == windowNumber &&
            texture->sceneNumber < (oldest ? oldest->sceneNumber : sceneNumber))
            oldest = texture;
    if (oldest) Release(*oldest);
}

bool TextureUpload::IsDone() {
    return wasComplete;
}

void TextureUpload::Finish() {
    if (!shipment) Load();
    while (shipment) {
        if (!hasOtherThread) shipment->SendNext();
        shipment->sent.wait(shipment->unloaded);
        Unload();
    }
}

void TextureUpload::Drop(Texture& texture) {
    if (texture.windowNumber == windowNumber && Window::IsOpen()) {
        glDeleteTextures(1, &texture.handle);
        memory -= texture.bytes;
    }
    texture.windowNumber = 0;
}

void TextureUpload::Release(Texture& texture) {
    if (shipment)
        for (Parcel& parcel : shipment->parcels)
            if (parcel.texture == &texture) parcel.texture = nullptr;
    Drop(texture);
}

void TextureUpload::ReleaseUnused() {
    ++sceneNumber;
    wasComplete = false;
    isCovered = sceneNumber > lastSceneAtOnce;
    for (Texture* texture : Texture::fromFiles)
        if (texture->sceneNumber < sceneNumber - Patience) Release(*texture);
}

void TextureUpload::Begin() {
    hasOtherThread = DeviceAccess::Open();
}

void TextureUpload::Forget() {
    if (shipment) std::exchange(shipment, nullptr)->isLost = true;
    DeviceAccess::Close();
    isCovered = false;
    memory = 0;
    ++windowNumber;
    lastSceneAtOnce = std::max(1, sceneNumber);
}

}
