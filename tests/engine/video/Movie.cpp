#include "Movie.h"

#include <cmath>
#include <stdexcept>

#include "engine/video/films/Codecs.h"

namespace engine {

namespace {

void Check(int result) {
    if (result < 0) throw std::runtime_error("The movie cannot be written");
}

struct Track {
    AVStream* stream;
    codecs::Decoder encoder;

    Track(AVFormatContext& format, AVCodecID id, auto&& setUp)
        : stream(avformat_new_stream(&format, nullptr)) {
        const AVCodec* codec = avcodec_find_encoder(id);
        encoder.reset(avcodec_alloc_context3(codec));
        encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        setUp(*encoder);
        Check(avcodec_open2(encoder.get(), codec, nullptr));
        Check(avcodec_parameters_from_context(stream->codecpar, encoder.get()));
        stream->time_base = encoder->time_base;
    }

    void Write(AVFormatContext& format, const AVFrame* frame) {
        Check(avcodec_send_frame(encoder.get(), frame));
        const codecs::Packet packet(av_packet_alloc());
        while (avcodec_receive_packet(encoder.get(), packet.get()) == 0) {
            av_packet_rescale_ts(packet.get(), encoder->time_base, stream->time_base);
            packet->stream_index = stream->index;
            Check(av_interleaved_write_frame(&format, packet.get()));
        }
    }
};

void Fill(AVFrame& picture, bool isBlue) {
    const int colors[3] = {isBlue ? 41 : 81, isBlue ? 240 : 90, isBlue ? 110 : 240};
    for (int plane = 0; plane < 3; ++plane) {
        const int rows = plane == 0 ? picture.height : picture.height / 2;
        std::fill_n(picture.data[plane], picture.linesize[plane] * rows,
                    static_cast<std::uint8_t>(colors[plane]));
    }
}

}

void Movie::Write(const std::filesystem::path& file) const {
    constexpr int Rate = 44100;
    av_log_set_level(AV_LOG_QUIET);
    AVFormatContext* format = nullptr;
    Check(avformat_alloc_output_context2(&format, nullptr, "mp4", file.c_str()));
    Track pictures(*format, AV_CODEC_ID_MPEG4, [&](AVCodecContext& encoder) {
        encoder.width = size.x;
        encoder.height = size.y;
        encoder.pix_fmt = AV_PIX_FMT_YUV420P;
        encoder.time_base = {1, picturesPerSecond};
        encoder.framerate = {picturesPerSecond, 1};
        encoder.bit_rate = 4'000'000;
    });
    pictures.stream->avg_frame_rate = {picturesPerSecond, 1};
    Track sound(*format, AV_CODEC_ID_AAC, [&](AVCodecContext& encoder) {
        encoder.sample_fmt = AV_SAMPLE_FMT_FLTP;
        encoder.sample_rate = Rate;
        encoder.ch_layout = AV_CHANNEL_LAYOUT_MONO;
        encoder.time_base = {1, Rate};
    });
    Check(avio_open(&format->pb, file.c_str(), AVIO_FLAG_WRITE));
    Check(avformat_write_header(format, nullptr));

    const codecs::Frame picture(av_frame_alloc());
    picture->format = AV_PIX_FMT_YUV420P;
    picture->width = size.x;
    picture->height = size.y;
    const codecs::Frame tone(av_frame_alloc());
    tone->format = AV_SAMPLE_FMT_FLTP;
    tone->ch_layout = AV_CHANNEL_LAYOUT_MONO;
    tone->sample_rate = Rate;
    tone->nb_samples = sound.encoder->frame_size;
    Check(av_frame_get_buffer(picture.get(), 0));
    Check(av_frame_get_buffer(tone.get(), 0));

    const auto count = std::lround(length * picturesPerSecond);
    std::int64_t played = 0;
    for (picture->pts = 0; picture->pts < count; ++picture->pts) {
        Check(av_frame_make_writable(picture.get()));
        Fill(*picture, picture->pts >= count / 2);
        pictures.Write(*format, picture.get());
        for (; played * picturesPerSecond < (picture->pts + 1) * Rate; played += tone->nb_samples) {
            Check(av_frame_make_writable(tone.get()));
            auto* samples = reinterpret_cast<float*>(tone->data[0]);
            for (int i = 0; i < tone->nb_samples; ++i)
                samples[i] = 0.3f * std::sin(static_cast<float>(played + i) * 440 * 6.2832f / Rate);
            tone->pts = played;
            sound.Write(*format, tone.get());
        }
    }
    pictures.Write(*format, nullptr);
    sound.Write(*format, nullptr);
    Check(av_write_trailer(format));
    avio_closep(&format->pb);
    avformat_free_context(format);
}

}
