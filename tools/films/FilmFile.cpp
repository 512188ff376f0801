#include "FilmFile.h"

#include <stdexcept>

#include "engine/video/films/Codecs.h"

namespace codecs = engine::codecs;

namespace {

void Check(int result) {
    if (result >= 0) return;
    char reason[AV_ERROR_MAX_STRING_SIZE];
    av_strerror(result, reason, sizeof reason);
    throw std::runtime_error(reason);
}

struct Track {
    AVStream* stream = nullptr;
    codecs::Decoder encoder;
    codecs::Frame frame{av_frame_alloc()};

    /// `setUp` fills in what the encoder has to know.
    void Open(AVFormatContext& format, AVCodecID id, AVDictionary* options, auto&& setUp) {
        const AVCodec* codec = avcodec_find_encoder(id);
        if (!codec) throw std::runtime_error(std::string("There is no encoder for ") + avcodec_get_name(id));
        stream = avformat_new_stream(&format, nullptr);
        encoder.reset(avcodec_alloc_context3(codec));
        encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        setUp(*encoder);
        const int result = avcodec_open2(encoder.get(), codec, &options);
        av_dict_free(&options);
        Check(result);
        Check(avcodec_parameters_from_context(stream->codecpar, encoder.get()));
        stream->time_base = encoder->time_base;
        frame->pts = 0;
    }

    /// Nothing stands for the end.
    void Write(AVFormatContext& format, const AVFrame* next) {
        Check(avcodec_send_frame(encoder.get(), next));
        const codecs::Packet packet(av_packet_alloc());
        while (avcodec_receive_packet(encoder.get(), packet.get()) == 0) {
            av_packet_rescale_ts(packet.get(), encoder->time_base, stream->time_base);
            packet->stream_index = stream->index;
            Check(av_interleaved_write_frame(&format, packet.get()));
        }
    }
};

}

struct FilmFile::Tracks {
    AVFormatContext* format = nullptr;
    Track pictures;
    Track sound;
    codecs::Scaler scaler;

    ~Tracks() {
        if (format) avio_closep(&format->pb);
        avformat_free_context(format);
    }
};

FilmFile::FilmFile(const std::filesystem::path& file, engine::ivec2 size, int picturesPerSecond,
                   int soundRate)
    : tracks(std::make_unique<Tracks>()) {
    av_log_set_level(AV_LOG_ERROR);
    Check(avformat_alloc_output_context2(&tracks->format, nullptr, "mp4", file.c_str()));

    AVDictionary* options = nullptr;
    av_dict_set(&options, "preset", "faster", 0);
    av_dict_set(&options, "tune", "animation", 0);
    av_dict_set(&options, "crf", "23", 0);
    tracks->pictures.Open(*tracks->format, AV_CODEC_ID_H264, options, [&](AVCodecContext& encoder) {
        encoder.width = size.x;
        encoder.height = size.y;
        encoder.pix_fmt = AV_PIX_FMT_YUV420P;
        encoder.time_base = {1, picturesPerSecond};
        encoder.framerate = {picturesPerSecond, 1};
        encoder.thread_count = 2;
    });
    AVFrame& picture = *tracks->pictures.frame;
    picture.width = size.x;
    picture.height = size.y;
    picture.format = AV_PIX_FMT_YUV420P;
    Check(av_frame_get_buffer(&picture, 0));
    tracks->scaler.reset(sws_getContext(size.x, size.y, AV_PIX_FMT_RGBA, size.x, size.y, AV_PIX_FMT_YUV420P,
                                        SWS_BILINEAR, nullptr, nullptr, nullptr));

    tracks->sound.Open(*tracks->format, AV_CODEC_ID_AAC, nullptr, [&](AVCodecContext& encoder) {
        encoder.sample_fmt = AV_SAMPLE_FMT_FLTP;
        encoder.sample_rate = soundRate;
        encoder.ch_layout = AV_CHANNEL_LAYOUT_STEREO;
        encoder.time_base = {1, soundRate};
    });
    AVFrame& heard = *tracks->sound.frame;
    heard.format = AV_SAMPLE_FMT_FLTP;
    heard.ch_layout = AV_CHANNEL_LAYOUT_STEREO;
    heard.sample_rate = soundRate;
    heard.nb_samples = tracks->sound.encoder->frame_size;
    Check(av_frame_get_buffer(&heard, 0));

    Check(avio_open(&tracks->format->pb, file.c_str(), AVIO_FLAG_WRITE));
    Check(avformat_write_header(tracks->format, nullptr));
}

FilmFile::~FilmFile() = default;

void FilmFile::Add(const engine::Picture& picture) {
    AVFrame& frame = *tracks->pictures.frame;
    Check(av_frame_make_writable(&frame));
    const std::uint8_t* const rows[] = {picture.rgba.data()};
    const int rowLength[] = {4 * picture.size.x};
    sws_scale(tracks->scaler.get(), rows, rowLength, 0, picture.size.y, frame.data, frame.linesize);
    tracks->pictures.Write(*tracks->format, &frame);
    ++frame.pts;
}

void FilmFile::Add(std::span<const float> samples) {
    waiting.insert(waiting.end(), samples.begin(), samples.end());
    const auto piece = static_cast<std::size_t>(tracks->sound.encoder->frame_size);
    while (waiting.size() >= 2 * piece) WriteSound(piece);
}

void FilmFile::WriteSound(std::size_t count) {
    AVFrame& frame = *tracks->sound.frame;
    Check(av_frame_make_writable(&frame));
    frame.nb_samples = static_cast<int>(count);
    for (std::size_t side = 0; side < 2; ++side) {
        auto* samples = reinterpret_cast<float*>(frame.data[side]);
        for (std::size_t i = 0; i < count; ++i) samples[i] = waiting[2 * i + side];
    }
    waiting.erase(waiting.begin(), waiting.begin() + static_cast<std::ptrdiff_t>(2 * count));
    tracks->sound.Write(*tracks->format, &frame);
    frame.pts += static_cast<std::int64_t>(count);
}

void FilmFile::Finish() {
    if (!waiting.empty()) WriteSound(waiting.size() / 2);
    tracks->pictures.Write(*tracks->format, nullptr);
    tracks->sound.Write(*tracks->format, nullptr);
    Check(av_write_trailer(tracks->format));
}
