#include "engine/video/VideoFile.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libavutil/opt.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

template <class T, auto Free>
struct Freed {
    void operator()(T* pointer) const { Free(&pointer); }
};
template <class T, auto Free>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

struct FreeConverter {
    void operator()(SwsContext* converter) const { sws_freeContext(converter); }
};

// In units of its stream's time. FFmpeg 6 has renamed the field, and 7 knows only the new name.
template <class Frame>
std::int64_t Duration(const Frame& frame) {
    if constexpr (requires { frame.duration; }) {
        return frame.duration;
    } else {
        return frame.pkt_duration;
    }
}

// Playlists and the like could lead to any other file or address.
constexpr const char* formats = "mov,mp4,m4a,3gp,3g2,mj2,matroska,webm,ogg,avi";

// A small file can hold huge pictures, and sound that begins hours after them.
constexpr std::int64_t mostPixels = std::int64_t{Pixels::longestSide} * Pixels::longestSide;
constexpr double mostSilence = 600;  // seconds before the first sound
constexpr std::size_t mostSamples = std::size_t{3600} * 48'000;

}  // namespace

// The frames of one stream of a file, be it pictures or sound.
class VideoFile::Stream {
public:
    Stream(const std::string& path, AVMediaType kind, std::stop_token stop) : path_(path), stop_(std::move(stop)) {
        av_log_set_level(AV_LOG_QUIET);  // what matters comes out as errors
        AVFormatContext* opened = avformat_alloc_context();
        opened->format_whitelist = av_strdup(formats);
        opened->interrupt_callback = {
            [](void* self) -> int { return static_cast<Stream*>(self)->stop_.stop_requested(); }, this};
        AVDictionary* options = nullptr;  // for the web
        av_dict_set(&options, "tls_verify", "1", 0);
        av_dict_set(&options, "rw_timeout", "10000000", 0);                                // microseconds
        const int result = avformat_open_input(&opened, path.c_str(), nullptr, &options);  // frees it when it fails
        av_dict_free(&options);
        Check(result);
        file_.reset(opened);
        FindStreams();
        const AVCodec* codec = nullptr;
        index_ = av_find_best_stream(file_.get(), kind, -1, -1, &codec, 0);
        if (index_ < 0) return;
        decoder_.reset(avcodec_alloc_context3(codec));
        Check(avcodec_parameters_to_context(decoder_.get(), Info().codecpar));
        decoder_->pkt_timebase = Info().time_base;
        Check(av_opt_set_int(decoder_.get(), "max_pixels", mostPixels, 0));
        for (unsigned i = 0; i < file_->nb_streams; ++i) {
            if (static_cast<int>(i) != index_) file_->streams[i]->discard = AVDISCARD_ALL;
        }
        Check(avcodec_open2(decoder_.get(), codec, nullptr));
    }

    bool Exists() const { return index_ >= 0; }
    const AVCodecContext& Decoder() const { return *decoder_; }
    double Length() const { return std::max(static_cast<double>(file_->duration) / AV_TIME_BASE, 0.0); }

    const AVFrame* Next() {  // nothing at the end
        for (;;) {
            const int result = avcodec_receive_frame(decoder_.get(), frame_.get());
            if (result == 0) return frame_.get();
            if (result != AVERROR(EAGAIN)) return nullptr;
            do {
                av_packet_unref(packet_.get());
                if (av_read_frame(file_.get(), packet_.get()) < 0) {
                    avcodec_send_packet(decoder_.get(), nullptr);  // gives out the last frames
                    break;
                }
            } while (packet_->stream_index != index_);
            if (packet_->data) avcodec_send_packet(decoder_.get(), packet_.get());  // a broken one leaves a gap
        }
    }

    void Seek(double seconds) {  // to the last place before it from which decoding can start
        const auto time = static_cast<std::int64_t>((seconds + Start()) / av_q2d(Info().time_base));
        Check(av_seek_frame(file_.get(), index_, time, AVSEEK_FLAG_BACKWARD));
        avcodec_flush_buffers(decoder_.get());
    }

    double TimeOf(const AVFrame& frame) const {
        return static_cast<double>(frame.best_effort_timestamp) * av_q2d(Info().time_base) - Start();
    }
    double DurationOf(const AVFrame& frame) const {
        if (Duration(frame) > 0) return static_cast<double>(Duration(frame)) * av_q2d(Info().time_base);
        return Info().avg_frame_rate.num > 0 ? 1 / av_q2d(Info().avg_frame_rate) : 0;
    }

    Pixels ToPixels(const AVFrame& frame, Pixels pixels) {
        PrepareFor(frame);
        sws_scale_frame(converter_.get(), converted_.get(), &frame);
        pixels.width = frame.width;
        pixels.height = frame.height;
        pixels.rgba.resize(static_cast<std::size_t>(frame.width) * static_cast<std::size_t>(frame.height) * 4);
        av_image_copy_to_buffer(pixels.rgba.data(), static_cast<int>(pixels.rgba.size()), converted_->data,
                                converted_->linesize, AV_PIX_FMT_RGBA, frame.width, frame.height, 1);
        return pixels;
    }

private:
    void FindStreams() {  // which may already decode some of them
        std::vector<AVDictionary*> options(file_->nb_streams);
        for (AVDictionary*& each : options) av_dict_set_int(&each, "max_pixels", mostPixels, 0);
        const int result = avformat_find_stream_info(file_.get(), options.data());
        for (AVDictionary*& each : options) av_dict_free(&each);
        Check(result);
    }
    const AVStream& Info() const { return *file_->streams[index_]; }
    double Start() const {
        return file_->start_time == AV_NOPTS_VALUE ? 0 : static_cast<double>(file_->start_time) / AV_TIME_BASE;
    }
    void PrepareFor(const AVFrame& frame) {
        const bool isAsBefore = converter_ && converted_->width == frame.width && converted_->height == frame.height &&
                                convertedFrom_ == frame.format;
        if (isAsBefore) return;
        if (std::max(frame.width, frame.height) > Pixels::longestSide) {
            throw std::runtime_error(path_ + ": its pictures are too large");
        }
        convertedFrom_ = frame.format;
        converter_.reset(sws_getContext(frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                                        frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr,
                                        nullptr));
        if (!converter_) throw std::runtime_error(path_ + ": its pictures are of an unknown kind");
        sws_setColorspaceDetails(converter_.get(), sws_getCoefficients(frame.colorspace),
                                 frame.color_range == AVCOL_RANGE_JPEG, sws_getCoefficients(SWS_CS_DEFAULT), 1, 0,
                                 1 << 16, 1 << 16);
        av_frame_unref(converted_.get());  // the converter makes one that fits
    }
    void Check(int result) const {
        if (result >= 0) return;
        char reason[AV_ERROR_MAX_STRING_SIZE];
        av_strerror(result, reason, sizeof reason);
        throw std::runtime_error(path_ + ": " + reason);
    }

    std::string path_;
    std::stop_token stop_;
    int index_ = -1;
    Owned<AVFormatContext, avformat_close_input> file_;
    Owned<AVCodecContext, avcodec_free_context> decoder_;
    Owned<AVFrame, av_frame_free> frame_{av_frame_alloc()};
    Owned<AVPacket, av_packet_free> packet_{av_packet_alloc()};
    std::unique_ptr<SwsContext, FreeConverter> converter_;
    Owned<AVFrame, av_frame_free> converted_{av_frame_alloc()};  // its rows have room for the converter's long strides
    int convertedFrom_ = AV_PIX_FMT_NONE;
};

VideoFile::VideoFile(const std::string& path, std::stop_token stop)
    : pictures_(std::make_unique<Stream>(path, AVMEDIA_TYPE_VIDEO, std::move(stop))) {
    if (!pictures_->Exists()) throw std::runtime_error(path + ": has no pictures");
    if (Length() == 0) throw std::runtime_error(path + ": doesn't tell its length, and would be over at once");
}
VideoFile::~VideoFile() = default;

double VideoFile::Length() const { return pictures_->Length(); }

std::optional<VideoFrame> VideoFile::Read(Pixels memory) {
    while (const AVFrame* frame = pictures_->Next()) {
        const double time = pictures_->TimeOf(*frame);
        if (time + pictures_->DurationOf(*frame) > seekedTo_) {
            return VideoFrame{time, pictures_->ToPixels(*frame, std::move(memory))};
        }
    }
    return {};
}

void VideoFile::Seek(double seconds) {
    pictures_->Seek(seconds);
    seekedTo_ = seconds;
}

std::optional<VideoSound> VideoFile::ReadSound(const std::string& path, std::stop_token stop) {
    Stream stream(path, AVMEDIA_TYPE_AUDIO, std::move(stop));
    if (!stream.Exists()) return {};
    VideoSound sound;
    sound.sampleRate = stream.Decoder().sample_rate;
    const Owned<SwrContext, swr_free> converter(swr_alloc());
    const Owned<AVFrame, av_frame_free> converted(av_frame_alloc());
    while (const AVFrame* frame = stream.Next()) {
        if (sound.samples.empty()) {  // it may start later than the pictures
            const double silence = std::max(stream.TimeOf(*frame), 0.0);
            if (silence > mostSilence) throw std::runtime_error(path + ": its sound begins too late");
            sound.samples.resize(static_cast<std::size_t>(silence * sound.sampleRate) * 2);
        }
        if (sound.samples.size() > mostSamples * 2)
            throw std::runtime_error(path + ": its sound is longer than an hour");
        av_frame_unref(converted.get());
        converted->format = AV_SAMPLE_FMT_S16;
        converted->sample_rate = sound.sampleRate;
        converted->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
        int result = swr_convert_frame(converter.get(), converted.get(), frame);
        if (result == AVERROR_INPUT_CHANGED) {  // as from stereo to mono, in the middle of a file
            swr_close(converter.get());
            result = swr_convert_frame(converter.get(), converted.get(), frame);
        }
        if (result < 0) throw std::runtime_error(path + ": its sound is of an unknown kind");
        const auto* samples = reinterpret_cast<const std::int16_t*>(converted->data[0]);
        sound.samples.insert(sound.samples.end(), samples, samples + 2 * converted->nb_samples);
    }
    return sound;
}

}  // namespace engine
