#include "engine/video/films/FilmReader.h"

#include <algorithm>
#include <stdexcept>

#include "engine/drawing/PictureSize.h"

namespace engine {

namespace {

/// The mixer reads this much ahead of what is heard, and a little more.
constexpr double SoundAhead = 0.6;
/// As the largest cameras and screens make them. A small file can hold more than any memory.
constexpr std::int64_t MostPixels = std::int64_t{4096} * 2304;
/// A film is never shown with more.
constexpr int MostPixelsShown = 2048 * 1152;
/// Microseconds after which a silent server has gone.
constexpr const char* NetworkTimeout = "15000000";
/// Files that hold a film, not lists of where one might be.
constexpr const char* FilmFormats = "mov,matroska,webm,ogg,avi,mpegts";

void Check(int result) {
    if (result >= 0) return;
    char reason[AV_ERROR_MAX_STRING_SIZE];
    av_strerror(result, reason, sizeof reason);
    throw std::runtime_error(reason);
}

bool IsOnTheWeb(const std::string& address) {
    return address.starts_with("http://") || address.starts_with("https://");
}

}

void FilmReader::Open() {
    av_log_set_level(AV_LOG_QUIET);
    AVFormatContext* opened = avformat_alloc_context();
    opened->interrupt_callback = {
        [](void* reader) -> int { return static_cast<FilmReader*>(reader)->isCancelled; }, this};

    // A list of addresses in the place of a video must not reach from the web into the device's files.
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", IsOnTheWeb(address) ? "http,https,tls,tcp" : "file", 0);
    av_dict_set(&options, "format_whitelist", FilmFormats, 0);
    av_dict_set(&options, "tls_verify", "1", 0);
    av_dict_set(&options, "rw_timeout", NetworkTimeout, 0);
    const int result = avformat_open_input(&opened, address.c_str(), nullptr, &options);
    av_dict_free(&options);
    Check(result);
    format.reset(opened);

    FindStreams();
    if (format->start_time != AV_NOPTS_VALUE) startTime = format->start_time;
    pictureStream = av_find_best_stream(format.get(), AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0);
    if (pictureStream < 0) throw std::runtime_error("It holds no pictures");
    // The decoder says nothing of a size that it refuses.
    if (format->streams[pictureStream]->codecpar->width == 0)
        throw std::runtime_error("Its pictures have no size, or far too many pixels");
    pictureDecoder = OpenDecoder(pictureStream);
    soundStream = av_find_best_stream(format.get(), AVMEDIA_TYPE_AUDIO, -1, pictureStream, nullptr, 0);
    if (soundStream >= 0) soundDecoder = OpenDecoder(soundStream);
    frame.reset(av_frame_alloc());
}

void FilmReader::FindStreams() const {
    for (unsigned i = 0; i < format->nb_streams; ++i) {
        const AVCodecParameters& stream = *format->streams[i]->codecpar;
        if (std::int64_t{stream.width} * stream.height > MostPixels)
            throw std::runtime_error(std::to_string(stream.width) + " x " + std::to_string(stream.height) +
                                     " pixels are too many");
    }
    // Where the file does not tell, this decodes its beginning.
    std::vector<AVDictionary*> options(format->nb_streams);
    for (AVDictionary*& one : options) av_dict_set_int(&one, "max_pixels", MostPixels, 0);
    const int result = avformat_find_stream_info(format.get(), options.data());
    for (AVDictionary*& one : options) av_dict_free(&one);
    Check(result);
}

codecs::Decoder FilmReader::OpenDecoder(int stream) const {
    const AVCodecParameters* parameters = format->streams[stream]->codecpar;
    const AVCodec* codec = avcodec_find_decoder(parameters->codec_id);
    codecs::Decoder decoder(avcodec_alloc_context3(codec));
    Check(avcodec_parameters_to_context(decoder.get(), parameters));
    decoder->max_pixels = MostPixels;
    Check(avcodec_open2(decoder.get(), codec, nullptr));
    return decoder;
}

void FilmReader::Rewind() {
    Check(avformat_seek_file(format.get(), -1, INT64_MIN, startTime, startTime, 0));
    avcodec_flush_buffers(pictureDecoder.get());
    if (soundDecoder) avcodec_flush_buffers(soundDecoder.get());
    waiting.clear();
    sound->Clear();
    isReadToEnd = false;
    pictureEnd = 0;
}

std::shared_ptr<VideoPiece> FilmReader::Read(VideoRequest request) {
    if (!format) {
        Open();
    } else if (request.fromStart) {
        Rewind();
    }
    sound->ForgetBefore(request.time);

    auto piece = std::make_shared<VideoPiece>();
    piece->size = SizeWithin(MostPixelsShown, {pictureDecoder->width, pictureDecoder->height});
    piece->length = std::max(static_cast<double>(format->duration) / AV_TIME_BASE, 0.0);
    while (piece->pictures.size() < request.pictureCount && !piece->end) {
        if (DecodePicture()) {
            piece->pictures.push_back(ShownPicture(request));
        } else {
            piece->end = std::max(pictureEnd, sound->End());
        }
    }
    if (pictureEnd == 0) throw std::runtime_error("None of its pictures can be read");
    while (soundDecoder && !isReadToEnd && sound->End() < pictureEnd + SoundAhead) ReadPacket();
    return piece;
}

void FilmReader::ReadPacket() {
    codecs::Packet packet(av_packet_alloc());
    const int result = av_read_frame(format.get(), packet.get());
    if (result == AVERROR_EOF) {
        isReadToEnd = true;
        if (soundDecoder) DecodeSound(nullptr);
        return;
    }
    Check(result);
    if (packet->stream_index == pictureStream) {
        waiting.push_back(std::move(packet));
    } else if (packet->stream_index == soundStream) {
        DecodeSound(packet.get());
    }
}

// A damaged packet costs a moment of picture or sound, not the whole video.

bool FilmReader::DecodePicture() {
    while (true) {
        const int result = avcodec_receive_frame(pictureDecoder.get(), frame.get());
        if (result == 0) return true;
        if (result == AVERROR_EOF) return false;
        while (waiting.empty() && !isReadToEnd) ReadPacket();
        if (waiting.empty()) {
            avcodec_send_packet(pictureDecoder.get(), nullptr);
        } else {
            avcodec_send_packet(pictureDecoder.get(), waiting.front().get());
            waiting.pop_front();
        }
    }
}

void FilmReader::DecodeSound(const AVPacket* packet) {
    avcodec_send_packet(soundDecoder.get(), packet);
    while (avcodec_receive_frame(soundDecoder.get(), frame.get()) == 0) {
        const codecs::Frame heard(av_frame_alloc());
        heard->format = AV_SAMPLE_FMT_FLT;
        heard->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
        heard->sample_rate = VideoSound::RateOfVideos;
        if (!resampler) resampler.reset(swr_alloc());
        if (swr_convert_frame(resampler.get(), heard.get(), frame.get()) < 0) {
            swr_close(resampler.get());  // it has another format from here on, which the next frame sets up
            continue;
        }
        const std::int64_t timeStamp = frame->best_effort_timestamp;
        sound->Add(timeStamp == AV_NOPTS_VALUE ? sound->End() : Seconds(timeStamp, soundStream),
                   {reinterpret_cast<const float*>(heard->data[0]),
                    2 * static_cast<std::size_t>(heard->nb_samples)});
    }
}

VideoPicture FilmReader::ShownPicture(VideoRequest& request) {
    VideoPicture picture;
    if (!request.seen.empty()) {
        picture = std::move(request.seen.back());
        request.seen.pop_back();
    }
    const ivec2 size =
        request.size.x > 0 ? request.size : SizeWithin(MostPixelsShown, {frame->width, frame->height});
    picture.size = size;
    const std::int64_t timeStamp = frame->best_effort_timestamp;
    picture.time =
        timeStamp == AV_NOPTS_VALUE ? pictureEnd : std::max(Seconds(timeStamp, pictureStream), 0.0);
    const AVRational rate = format->streams[pictureStream]->avg_frame_rate;
    pictureEnd = picture.time + (rate.num > 0 ? av_q2d(av_inv_q(rate)) : 0.04);

    scaler.reset(sws_getCachedContext(scaler.release(), frame->width, frame->height,
                                      static_cast<AVPixelFormat>(frame->format), size.x, size.y,
                                      AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!scaler) throw std::runtime_error("Its colours are unknown");
    const int colors = frame->colorspace == AVCOL_SPC_BT709 ? SWS_CS_ITU709 : SWS_CS_DEFAULT;
    sws_setColorspaceDetails(scaler.get(), sws_getCoefficients(colors),
                             frame->color_range == AVCOL_RANGE_JPEG, sws_getCoefficients(SWS_CS_DEFAULT), 1,
                             0, 1 << 16, 1 << 16);
    picture.rgba.resize(std::size_t{4} * static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y));
    std::uint8_t* rows = picture.rgba.data();
    const int rowLength = 4 * size.x;
    sws_scale(scaler.get(), frame->data, frame->linesize, 0, frame->height, &rows, &rowLength);
    return picture;
}

double FilmReader::Seconds(std::int64_t timeStamp, int stream) const {
    return static_cast<double>(timeStamp) * av_q2d(format->streams[stream]->time_base) -
           static_cast<double>(startTime) / AV_TIME_BASE;
}

}

extern "C" engine::Film* OpenFilm(const std::string& address, const std::atomic<bool>& isCancelled) {
    return new engine::FilmReader(address, isCancelled);
}
