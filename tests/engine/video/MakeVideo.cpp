#include "tests/engine/video/MakeVideo.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

constexpr int height = 38;                   // as the width, no round numbers: decoders like to write beyond such rows
constexpr int firstGrey = 20, greyStep = 4;  // of the video's luminance, which goes from 16 to 235

void Check(int result) {
    if (result < 0) throw std::runtime_error("the test can't write its video");
}

struct Track {
    AVCodecContext* encoder;
    AVStream* stream;

    Track(AVFormatContext* file, AVCodecID id, AVRational timeBase, const auto& configure) {
        const AVCodec* codec = avcodec_find_encoder(id);
        encoder = avcodec_alloc_context3(codec);
        encoder->time_base = timeBase;
        encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        configure(*encoder);
        Check(avcodec_open2(encoder, codec, nullptr));
        stream = avformat_new_stream(file, codec);
        stream->time_base = timeBase;
        Check(avcodec_parameters_from_context(stream->codecpar, encoder));
    }
    ~Track() { avcodec_free_context(&encoder); }

    void Write(AVFormatContext* file, AVFrame* frame) const {
        AVPacket* packet = av_packet_alloc();
        Check(avcodec_send_frame(encoder, frame));
        while (avcodec_receive_packet(encoder, packet) == 0) {
            packet->stream_index = stream->index;
            if (packet->duration == 0) packet->duration = 1;
            av_packet_rescale_ts(packet, encoder->time_base, stream->time_base);
            Check(av_interleaved_write_frame(file, packet));
        }
        av_packet_free(&packet);
    }
};

void WriteTone(AVFormatContext* file, const Track& track, int length, int begins) {
    AVFrame* tone = av_frame_alloc();
    tone->format = AV_SAMPLE_FMT_S16;
    tone->sample_rate = 48000;
    tone->ch_layout = AV_CHANNEL_LAYOUT_MONO;
    tone->nb_samples = length;
    Check(av_frame_get_buffer(tone, 0));
    auto* samples = reinterpret_cast<std::int16_t*>(tone->data[0]);
    for (int i = 0; i < length; ++i) samples[i] = static_cast<std::int16_t>(10000 * std::sin(i * 0.06));
    tone->pts = begins * 48000L;
    track.Write(file, tone);
    track.Write(file, nullptr);
    av_frame_free(&tone);
}

}  // namespace

void MakeVideo(const std::string& path, int pictures, bool withSound, int width, int soundBegins) {
    AVFormatContext* file = nullptr;
    Check(avformat_alloc_output_context2(&file, nullptr, nullptr, path.c_str()));
    {
        const Track video(file, AV_CODEC_ID_MPEG4, {1, 25}, [&](AVCodecContext& encoder) {
            encoder.width = width;
            encoder.height = height;
            encoder.pix_fmt = AV_PIX_FMT_YUV420P;
            encoder.gop_size = 12;
            encoder.qmin = encoder.qmax = 1;
        });
        std::optional<Track> audio;
        if (withSound) {
            audio.emplace(file, AV_CODEC_ID_PCM_S16LE, AVRational{1, 48000}, [](AVCodecContext& encoder) {
                encoder.sample_rate = 48000;
                encoder.sample_fmt = AV_SAMPLE_FMT_S16;
                encoder.ch_layout = AV_CHANNEL_LAYOUT_MONO;
            });
        }
        Check(avio_open(&file->pb, path.c_str(), AVIO_FLAG_WRITE));
        Check(avformat_write_header(file, nullptr));
        if (audio) WriteTone(file, *audio, pictures * 48000 / 25, soundBegins);
        AVFrame* picture = av_frame_alloc();
        picture->format = AV_PIX_FMT_YUV420P;
        picture->width = width;
        picture->height = height;
        Check(av_frame_get_buffer(picture, 0));
        for (int i = 0; i < pictures; ++i) {
            Check(av_frame_make_writable(picture));
            std::fill_n(picture->data[0], picture->linesize[0] * height, firstGrey + greyStep * i);
            std::fill_n(picture->data[1], picture->linesize[1] * height / 2, 128);
            std::fill_n(picture->data[2], picture->linesize[2] * height / 2, 128);
            picture->pts = i;
            video.Write(file, picture);
        }
        video.Write(file, nullptr);
        av_frame_free(&picture);
        Check(av_write_trailer(file));
    }
    avio_closep(&file->pb);
    avformat_free_context(file);
}

int PictureNumber(const engine::Pixels& pixels) {
    const float luminance = 16 + pixels.At(pixels.width - 1, height - 1).g * 219;
    return static_cast<int>(std::lround((luminance - firstGrey) / greyStep));
}
