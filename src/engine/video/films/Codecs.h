#pragma once
#include <memory>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

/// Owners for what the video library gives out.
namespace engine::codecs {

template <auto Free>
struct Freeing {
    template <class T>
    void operator()(T* thing) const {
        Free(&thing);
    }
};
using Format = std::unique_ptr<AVFormatContext, Freeing<avformat_close_input>>;
using Decoder = std::unique_ptr<AVCodecContext, Freeing<avcodec_free_context>>;
using Frame = std::unique_ptr<AVFrame, Freeing<av_frame_free>>;
using Packet = std::unique_ptr<AVPacket, Freeing<av_packet_free>>;
using Resampler = std::unique_ptr<SwrContext, Freeing<swr_free>>;

struct FreeingScaler {
    void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
};
using Scaler = std::unique_ptr<SwsContext, FreeingScaler>;

}
