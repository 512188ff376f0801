#include "engine/drawing/TextureUpload.h"

#include <GLES3/gl3.h>

#include <atomic>
#include <chrono>

#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/time/Threads.h"

namespace engine {

namespace {

using Clock = std::chrono::steady_clock;

/// Of each frame, while pictures are on their way.
constexpr std::chrono::microseconds TimeToSend(2000);
/// So many pictures are unpacked by other threads while one is sent.
constexpr std::size_t PicturesAhead = 3;
/// A further picture begins only so early, since the device may take long to make room for it.
constexpr std::chrono::microseconds TimeToBegin(1000);
/// So much goes to the device in the midst of drawing. What does not fit comes smaller first.
constexpr std::size_t BytesAtOnce = 1 << 20;
/// Pictures are made for the largest screens. Half of that is enough unless a screen shows more of them.
constexpr int UsualHalving = 1;
/// A picture stays for this many scenes after it was drawn, so that going back and forth costs nothing ...
constexpr int Patience = 2;
/// ... as long as all of them take no more than this. So does one that was shown whole.
constexpr std::size_t RoomForUnseen = 85'000'000;

/// Counts the windows, since textures have to be sent anew to each.
std::uint32_t windowNumber = 1;
int sceneNumber = 0;
std::size_t bytesLeft = BytesAtOnce;
/// Up to the first frame of this scene all pictures are sent whole as they are drawn: it is seen at once,
/// while others come behind a loading screen.
int lastSceneAtOnce = 1;
constexpr int NoScene = -1;
/// The last frame had all its pictures in their right size.
bool wasComplete = false;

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

std::vector<std::unique_ptr<TextureUpload::Transfer>> TextureUpload::transfers;
std::size_t TextureUpload::memory = 0;

namespace {

/// All rows of a picture, from one of its sizes down to the smallest.
class RowsOfAllSizes {
public:
    RowsOfAllSizes(const PackedPicture& picture, int largest)
        : picture(picture), halvings(largest), rows(picture, largest) {}

    /// Nothing when there are no more.
    std::span<const std::uint8_t> Next() {
        if (sent == BytesOf(picture.SizeOf(halvings))) {
            if (halvings == picture.LastHalving()) return {};
            rows = PackedRows(picture, ++halvings);
            sent = 0;
        }
        const auto next = rows.Next();
        sent += next.size();
        return next;
    }

private:
    const PackedPicture& picture;
    int halvings;
    PackedRows rows;
    std::size_t sent = 0;
};

/// The same, unpacked by another thread.
struct UnpackedRows {
    /// In one piece, which leaves no holes in the heap.
    std::vector<std::uint8_t> pixels;
    /// Of what is sent at a time.
    std::vector<std::size_t> lengths;
    std::exception_ptr fault;
    std::atomic<bool> isComplete = false;

    void Unpack(const PackedPicture& picture, int largest) {
        try {
            RowsOfAllSizes rows(picture, largest);
            pixels.reserve(2 * BytesOf(picture.SizeOf(largest)));
            for (auto next = rows.Next(); !next.empty(); next = rows.Next()) {
                pixels.insert(pixels.end(), next.begin(), next.end());
                lengths.push_back(next.size());
            }
        } catch (const std::exception&) {
            fault = std::current_exception();
        }
        isComplete = true;
    }
};

}

/// A picture on its way, from one of its sizes down to the smallest. It is seen when all are there.
class TextureUpload::Transfer {
public:
    Transfer(Texture& texture, int largest)
        : texture(texture), picture(texture.picture), largest(largest), halvings(largest) {}
    ~Transfer() { glDeleteTextures(1, &handle); }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    void UnpackInBackground() {
        unpacked = std::make_shared<UnpackedRows>();
        RunInBackground(
            [to = unpacked, picture = picture, largest = largest] { to->Unpack(picture, largest); });
    }
    bool HasBegun() const { return handle != 0; }
    bool IsUnpacked() const { return unpacked->isComplete; }

    /// Some unpacked rows more. False when all are there, and the texture shows them.
    bool Continue() {
        if (unpacked->fault) std::rethrow_exception(unpacked->fault);
        const std::size_t length = unpacked->lengths[piecesSent++];
        return Send(std::span(unpacked->pixels).subspan(std::exchange(sent, sent + length), length));
    }

    bool Send(std::span<const std::uint8_t> rows) {
        if (!handle) {
            handle = MakeRoom(picture.LastHalving() - largest + 1, picture.SizeOf(largest));
            SetLook(GL_LINEAR, GL_LINEAR_MIPMAP_NEAREST, GL_REPEAT);
        }
        const ivec2 size = picture.SizeOf(halvings);
        glBindTexture(GL_TEXTURE_2D, handle);
        SendRows(halvings - largest, top, size.x, rows);
        top += static_cast<int>(rows.size()) / (4 * size.x);
        if (top < size.y) return true;

        top = 0;
        bytes += BytesOf(size);
        if (halvings++ < picture.LastHalving()) return true;
        Show(texture, std::exchange(handle, 0), bytes);
        texture.halvings = largest;
        return false;
    }

    Texture& texture;

private:
    const PackedPicture& picture;
    int largest;
    int halvings;
    int top = 0;
    std::size_t bytes = 0;
    GLuint handle = 0;
    std::shared_ptr<UnpackedRows> unpacked;
    std::size_t piecesSent = 0;
    std::size_t sent = 0;
};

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
    try {
        Transfer whole(texture, halvings);
        RowsOfAllSizes rows(texture.picture, halvings);
        while (whole.Send(rows.Next())) {
        }
    } catch (const std::exception& fault) {
        ShowStandIn(texture, fault.what());
    }
}

void TextureUpload::SendPixels(Texture& texture) {
    const ivec2 size = texture.size;
    if (texture.windowNumber != windowNumber) {
        Show(texture, MakeRoom(1, size), BytesOf(size));
        const GLint filter = texture.filter == Texture::Filter::Smooth ? GL_LINEAR : GL_NEAREST;
        SetLook(filter, filter, GL_CLAMP_TO_EDGE);
        texture.changedRows = {0, size.y};
    }
    const ivec2 changed = std::exchange(texture.changedRows, Texture::NoRows);
    const int top = changed.x, bottom = changed.y;
    texture.isStale = false;
    if (top >= bottom) return;
    glBindTexture(GL_TEXTURE_2D, texture.handle);
    SendRows(0, top, size.x,
             std::span(texture.pixels).subspan(BytesOf({size.x, top}), BytesOf({size.x, bottom - top})));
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
    Show(texture, MakeRoom(1, missing.size), missing.pixels.size());
    SetLook(GL_NEAREST, GL_NEAREST, GL_REPEAT);
    SendRows(0, 0, missing.size.x, missing.pixels);
    texture.halvings = Texture::Damaged;
}

Texture* TextureUpload::NextMissed() {
    for (Texture* texture : Texture::fromFiles)
        if (texture->sceneNumber == sceneNumber && texture->halvings != Texture::Damaged &&
            (texture->windowNumber != windowNumber || texture->halvings != RightHalving(*texture)) &&
            std::ranges::none_of(transfers, [&](const auto& other) { return &other->texture == texture; }))
            return texture;
    return nullptr;
}

void TextureUpload::StartTransfers() {
    while (transfers.size() < PicturesAhead) {
        Texture* texture = NextMissed();
        if (!texture) return;
        transfers.push_back(std::make_unique<Transfer>(*texture, RightHalving(*texture)));
        transfers.back()->UnpackInBackground();
    }
}

TextureUpload::Transfer* TextureUpload::NextTransfer() {
    auto next = std::ranges::find_if(transfers, &Transfer::HasBegun);
    if (next == transfers.end()) next = std::ranges::find_if(transfers, &Transfer::IsUnpacked);
    return next == transfers.end() ? nullptr : next->get();
}

void TextureUpload::SendSome(Transfer& transfer) {
    Texture& texture = transfer.texture;
    std::string fault;
    try {
        if (transfer.Continue()) return;
    } catch (const std::exception& thrown) {
        fault = thrown.what();
    }
    std::erase_if(transfers, [&](const auto& other) { return other.get() == &transfer; });
    if (!fault.empty()) ShowStandIn(texture, fault);
}

void TextureUpload::Advance() {
    const auto start = Clock::now();
    StartTransfers();
    wasComplete = transfers.empty();
    if (sceneNumber >= lastSceneAtOnce) lastSceneAtOnce = NoScene;
    // A frame that had enough to send while it was drawn, or a new scene to wake, leaves the rest to the next
    // one.
    if (std::exchange(bytesLeft, BytesAtOnce) > 0) {
        const auto hasTimeFor = [&](const Transfer& transfer) {
            return Clock::now() - start < (transfer.HasBegun() ? TimeToSend : TimeToBegin);
        };
        for (Transfer* next = NextTransfer(); next && hasTimeFor(*next); next = NextTransfer())
            SendSome(*next);
    }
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
    transfers.clear();
    while (Texture* texture = NextMissed()) SendWhole(*texture, RightHalving(*texture));
}

void TextureUpload::Drop(Texture& texture) {
    if (texture.windowNumber == windowNumber && Window::IsOpen()) {
        glDeleteTextures(1, &texture.handle);
        memory -= texture.bytes;
    }
    texture.windowNumber = 0;
}

void TextureUpload::Release(Texture& texture) {
    std::erase_if(transfers, [&](const auto& transfer) { return &transfer->texture == &texture; });
    Drop(texture);
}

void TextureUpload::ReleaseUnused() {
    ++sceneNumber;
    wasComplete = false;
    bytesLeft = 0;
    for (Texture* texture : Texture::fromFiles)
        if (texture->sceneNumber < sceneNumber - Patience) Release(*texture);
}

void TextureUpload::Forget() {
    transfers.clear();
    memory = 0;
    ++windowNumber;
    lastSceneAtOnce = std::max(1, sceneNumber);
}

}
