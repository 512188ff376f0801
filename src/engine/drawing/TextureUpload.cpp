#include "engine/drawing/TextureUpload.h"

#include <GLES3/gl3.h>

#include "engine/drawing/ShownPixels.h"
#include "engine/log/Log.h"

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

}

void TextureUpload::Notice(const DrawList& list, const DrawList::Batch& batch, const mat4& toClip) {
    auto* texture = const_cast<Texture*>(batch.state.texture);
    if (!texture || !texture->IsPicture() || texture->sceneOfAllPixels == sceneNumber) return;
    if (ShowsAllPixels(list, batch, toClip)) texture->sceneOfAllPixels = sceneNumber;
}

void TextureUpload::NoticeLaidOver(Texture& texture, const Texture& shown) {
    texture.sceneOfAllPixels = std::max(texture.sceneOfAllPixels, shown.sceneOfAllPixels);
}

bool TextureUpload::MayWait(const Texture* texture) {
    if (missing != Missing::LeftOut || !texture || !texture->IsPicture() || IsThere(*texture)) return false;
    const_cast<Texture*>(texture)->sceneNumber = sceneNumber;
    return true;
}

std::uint32_t TextureUpload::Handle(Texture& texture) {
    texture.sceneNumber = sceneNumber;
    if (!IsThere(texture)) {
        Parcel parcel(texture, texture.IsPicture() ? HalvingAtOnce(texture) : 0);
        parcel.Send();
        Show(parcel);
    } else if (texture.isStale) {
        Parcel::SendChangedRows(texture);
    }
    return texture.handle;
}

bool TextureUpload::Has(Texture& texture) {
    if (!IsThere(texture)) askedFor.emplace_back(&texture);
    return IsThere(texture);
}

int TextureUpload::RightHalving(const Texture& texture) const {
    const int scenesAgo = sceneNumber - texture.sceneOfAllPixels;
    const bool mayStayWhole = texture.halvings == 0 && memory <= RoomForUnseen;
    return scenesAgo == 0 || (scenesAgo <= Patience && mayStayWhole)
               ? 0
               : std::min(UsualHalving, texture.picture.LastHalving());
}

int TextureUpload::HalvingAtOnce(const Texture& texture) {
    const PackedPicture& picture = texture.picture;
    const auto bytes = [&](int halvings) { return ByteCount(picture.SizeOf(halvings)); };
    int halvings = RightHalving(texture);
    if (missing != Missing::SentWhole)
        while (halvings < picture.LastHalving() && bytesSent + bytes(halvings) > BytesAtOnce) ++halvings;
    bytesSent += bytes(halvings);
    return halvings;
}

bool TextureUpload::IsMissed(const Texture& texture) const {
    return texture.sceneNumber == sceneNumber && texture.halvings != Texture::Damaged &&
           (!IsThere(texture) || texture.halvings != RightHalving(texture));
}

void TextureUpload::EndFrame() {
    // What arrives now was missing in this frame.
    wasComplete = !shipment;
    if (shipment) {
        shipment->GoOn();
        Unload();
    }
    if (!shipment) Load();
    wasComplete &= !shipment;
    askedFor.clear();
    bytesSent = 0;
    const bool hasBegun = missing == Missing::LeftOut ? wasComplete : !isNextSeenAtOnce;
    if (hasBegun) missing = Missing::SentSmaller;
    if (memory > RoomForUnseen) ReleaseOldest();
}

void TextureUpload::Finish() {
    if (!shipment) Load();
    while (shipment) {
        shipment->WaitForNext();
        Unload();
    }
}

void TextureUpload::Load() {
    std::vector<Parcel> parcels;
    for (Texture* texture : Texture::fromFiles)
        if (IsMissed(*texture)) parcels.emplace_back(*texture, RightHalving(*texture));
    for (const Ref<Texture>& texture : askedFor)
        if (texture && !IsThere(*texture)) parcels.emplace_back(*texture, 0);
    if (!parcels.empty()) shipment = Shipment::Begin(std::move(parcels));
}

void TextureUpload::Unload() {
    while (const Parcel* parcel = shipment->TakeNext()) Show(*parcel);
    if (shipment->IsEmpty()) shipment.reset();
}

void TextureUpload::Show(const Parcel& parcel) {
    if (!parcel.texture) return glDeleteTextures(1, &parcel.handle);
    if (!parcel.fault.empty()) Log::Error(parcel.fault);
    Texture& texture = *parcel.texture;
    Drop(texture);
    texture.deviceNumber = deviceNumber;
    texture.handle = parcel.handle;
    texture.halvings = parcel.halvings;
    texture.bytes = parcel.bytes;
    memory += parcel.bytes;
}

void TextureUpload::Drop(Texture& texture) {
    if (!IsThere(texture)) return;
    glDeleteTextures(1, &texture.handle);
    memory -= texture.bytes;
    texture.deviceNumber = 0;
}

void TextureUpload::SendAhead(const DrawList& list, const mat4& toClip) {
    for (const DrawList::Batch& batch : list.Batches()) {
        Notice(list, batch, toClip);
        if (auto* texture = const_cast<Texture*>(batch.state.texture)) texture->sceneNumber = sceneNumber;
    }
    isNextSeenAtOnce = true;
    missing = Missing::SentWhole;
}

void TextureUpload::BeginScene() {
    ++sceneNumber;
    wasComplete = false;
    missing = std::exchange(isNextSeenAtOnce, false) ? Missing::SentWhole : Missing::LeftOut;
    for (Texture* texture : Texture::fromFiles)
        if (texture->sceneNumber < sceneNumber - Patience) Release(*texture);
}

void TextureUpload::ReleaseOldest() {
    Texture* oldest = nullptr;
    for (Texture* texture : Texture::fromFiles)
        if (IsThere(*texture) && texture->sceneNumber < (oldest ? oldest->sceneNumber : sceneNumber))
            oldest = texture;
    if (oldest) Release(*oldest);
}

void TextureUpload::Release(Texture& texture) {
    if (shipment) shipment->Release(texture);
    Drop(texture);
}

void TextureUpload::Forget() {
    if (shipment) std::exchange(shipment, nullptr)->Lose();
    ++deviceNumber;
    memory = 0;
    missing = Missing::SentWhole;
}

}
