#pragma once
#include <deque>
#include <memory>
#include <string>

#include "engine/video/Film.h"
#include "engine/video/films/Codecs.h"
#include "engine/video/films/VideoSound.h"

namespace engine {

/// Reads and decodes a video with the film libraries.
class FilmReader final : public Film {
public:
    /// Nothing is opened yet.
    FilmReader(std::string address, const std::atomic<bool>& isCancelled)
        : address(std::move(address)), isCancelled(isCancelled) {}

    std::shared_ptr<VideoPiece> Read(VideoRequest request) override;
    std::shared_ptr<const SampleSource> Sound() const override { return sound; }

private:
    void Open();
    void FindStreams() const;
    codecs::Decoder OpenDecoder(int stream) const;
    void Rewind();
    void ReadPacket();
    /// Without a packet, what the decoder has kept back.
    void DecodeSound(const AVPacket* packet);
    /// False after the last one.
    bool DecodePicture();
    /// The decoded one, in the size and memory that the request gives.
    VideoPicture ShownPicture(VideoRequest& request);
    double Seconds(std::int64_t timeStamp, int stream) const;

    std::string address;
    const std::atomic<bool>& isCancelled;
    std::shared_ptr<VideoSound> sound = std::make_shared<VideoSound>();

    codecs::Format format;
    std::int64_t startTime = 0;
    int pictureStream = -1;
    int soundStream = -1;
    codecs::Decoder pictureDecoder;
    codecs::Decoder soundDecoder;
    codecs::Frame frame;
    codecs::Resampler resampler;
    codecs::Scaler scaler;

    /// Packets with pictures that lay between those with sound.
    std::deque<codecs::Packet> waiting;
    bool isReadToEnd = false;
    double pictureEnd = 0;
};

}
