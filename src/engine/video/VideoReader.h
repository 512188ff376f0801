#pragma once
#include <atomic>
#include <deque>
#include <memory>
#include <string>

#include "engine/maths/Maths.h"
#include "engine/video/Codecs.h"
#include "engine/video/VideoPicture.h"
#include "engine/video/VideoSound.h"

namespace engine {

/// Reads and decodes a video piece by piece, on any thread but one piece at a time. What cannot be read
/// throws `std::runtime_error`.
class VideoReader {
public:
    /// A file, or an http or https address. Nothing is opened yet.
    explicit VideoReader(std::string address) : address(std::move(address)) {}

    struct Request {
        bool fromStart = false;
        /// What was heard before is no longer needed.
        double time = 0;
        /// Of the pictures; 0 for their own.
        ivec2 size{0};
        std::size_t pictureCount = 1;
        /// Pictures that are no longer needed: new ones take their memory.
        std::vector<VideoPicture> seen;
    };
    std::shared_ptr<VideoPiece> Read(Request request);
    /// Ends a `Read` under way with an error, from any thread.
    void Cancel() { isCancelled = true; }

    /// Grows with every piece.
    const std::shared_ptr<VideoSound>& Sound() const { return sound; }

private:
    void Open();
    codecs::Decoder OpenDecoder(int stream) const;
    void Rewind();
    void ReadPacket();
    /// Without a packet, what the decoder has kept back.
    void DecodeSound(const AVPacket* packet);
    /// False after the last one.
    bool DecodePicture();
    /// The decoded one, in the size and memory that the request gives.
    VideoPicture ShownPicture(Request& request);
    double Seconds(std::int64_t timeStamp, int stream) const;

    std::string address;
    std::atomic<bool> isCancelled = false;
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
