#include "engine/drawing/Shipment.h"

#include <GLES3/gl3.h>

#include "engine/drawing/DeviceAccess.h"
#include "engine/time/Threads.h"

namespace engine {

namespace {

GLuint MakeRoom(GLsizei sizes, ivec2 size, GLint enlarge, GLint reduce, GLint wrap) {
    GLuint handle = 0;
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexStorage2D(GL_TEXTURE_2D, sizes, GL_RGBA8, size.x, size.y);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, enlarge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, reduce);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    return handle;
}

void SendRows(int halvings, int top, int width, std::span<const std::uint8_t> rows) {
    glTexSubImage2D(GL_TEXTURE_2D, halvings, 0, top, width, static_cast<int>(rows.size()) / (4 * width),
                    GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
}

}

Parcel::Parcel(Texture& texture, int halvings)
    : texture(&texture),
      halvings(halvings),
      picture(texture.picture),
      pixels(texture.pixels),
      size(texture.size),
      filter(texture.filter),
      standIn(Texture::Missing()) {
    if (!texture.pixels) return;
    texture.pixels->resize(ByteCount(size));
    texture.changedRows = Texture::NoRows;
    texture.isStale = false;
}

void Parcel::Send() {
    if (pixels) return SendPixels();
    try {
        SendPicture();
    } catch (const std::exception& thrown) {
        fault = thrown.what();
        SendStandIn();
    }
}

void Parcel::SendPixels() {
    const GLint look = filter == Texture::Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    handle = MakeRoom(1, size, look, look, GL_CLAMP_TO_EDGE);
    // The main thread may have to wait for each piece.
    constexpr std::size_t Piece = 1 << 18;
    const std::size_t row = ByteCount({size.x, 1});
    const std::size_t most = std::max(Piece / row, std::size_t{1}) * row;
    for (std::size_t first = 0; first < pixels->size(); first += most)
        SendRows(0, static_cast<int>(first / row), size.x,
                 std::span(*pixels).subspan(first, std::min(most, pixels->size() - first)));
    bytes = pixels->size();
    // Nobody else may want them any more, and so much memory takes a while to give back.
    pixels.reset();
}

void Parcel::SendPicture() {
    handle = MakeRoom(picture.LastHalving() - halvings + 1, picture.SizeOf(halvings), GL_LINEAR,
                      GL_LINEAR_MIPMAP_NEAREST, GL_REPEAT);
    for (int number = halvings; number <= picture.LastHalving(); ++number) SendSize(number);
}

void Parcel::SendSize(int number) {
    const ivec2 sent = picture.SizeOf(number);
    PackedRows packed(picture, number);
    for (int top = 0; top < sent.y;) {
        const auto rows = packed.Next();
        SendRows(number - halvings, top, sent.x, rows);
        top += static_cast<int>(rows.size()) / (4 * sent.x);
    }
    bytes += ByteCount(sent);
}

void Parcel::SendStandIn() {
    glDeleteTextures(1, &handle);
    handle = MakeRoom(1, standIn.size, GL_NEAREST, GL_NEAREST, GL_REPEAT);
    SendRows(0, 0, standIn.size.x, *standIn.pixels);
    bytes = standIn.pixels->size();
    halvings = Texture::Damaged;
}

void Parcel::SendChangedRows(Texture& texture) {
    const ivec2 changed = std::exchange(texture.changedRows, Texture::NoRows);
    texture.isStale = false;
    const int top = changed.x, bottom = changed.y, width = texture.size.x;
    if (top >= bottom) return;
    glBindTexture(GL_TEXTURE_2D, texture.handle);
    SendRows(0, top, width,
             std::span(*texture.pixels).subspan(ByteCount({width, top}), ByteCount({width, bottom - top})));
}

std::shared_ptr<Shipment> Shipment::Begin(std::vector<Parcel> parcels) {
    auto shipment = std::make_shared<Shipment>();
    shipment->parcels = std::move(parcels);
    if (DeviceAccess::IsOpen()) RunInBackground([shipment] { shipment->SendAll(); });
    return shipment;
}

void Shipment::SendAll() {
    while (sent < parcels.size()) {
        const DeviceAccess device;
        if (isLost) return;
        SendNext();
    }
}

void Shipment::SendNext() {
    parcels[sent].Send();
    // Other threads see no more than what is finished.
    glFinish();
    ++sent;
    sent.notify_one();
}

void Shipment::GoOn() {
    if (!DeviceAccess::IsOpen()) SendNext();
}

void Shipment::WaitForNext() {
    GoOn();
    sent.wait(taken);
}

void Shipment::Release(const Texture& texture) {
    for (Parcel& parcel : parcels)
        if (parcel.texture == &texture) parcel.texture = nullptr;
}

}
