#include "engine/io/Sound.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>
#include <string>
#include <utility>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
}

namespace engine {

namespace {
constexpr int kRate = 44100;
constexpr size_t kMost = size_t(kRate) * 2 * 300;  // samples; a small file can hold hours of silence

template <class T, void (*release)(T**)>
struct Releaser {
    void operator()(T* object) const { release(&object); }
};
template <class T, void (*release)(T**)>
using Handle = std::unique_ptr<T, Releaser<T, release>>;

// The whole file in memory, for a reader that also jumps back and forth.
struct Bytes {
    std::string all;
    size_t at = 0;

    static int read(void* self, uint8_t* to, int most)
    {
        auto& bytes = *static_cast<Bytes*>(self);
        size_t count = std::min(size_t(most), bytes.all.size() - bytes.at);
        std::memcpy(to, bytes.all.data() + bytes.at, count);
        bytes.at += count;
        return count ? int(count) : AVERROR_EOF;
    }
    static int64_t seek(void* self, int64_t offset, int from)
    {
        auto& bytes = *static_cast<Bytes*>(self);
        auto size = int64_t(bytes.all.size());
        if (from == AVSEEK_SIZE) return size;
        if (from == SEEK_CUR) offset += int64_t(bytes.at);
        if (from == SEEK_END) offset += size;
        if (offset < 0 || offset > size) return -1;
        bytes.at = size_t(offset);
        return offset;
    }
};

void freeReader(AVIOContext** reader)
{
    av_freep(&(*reader)->buffer);  // the library may have replaced the one it was given
    avio_context_free(reader);
}

class Decoder {
public:
    explicit Decoder(std::string bytes) : bytes_{std::move(bytes)} {}

    Samples run()
    {
        int stream = open();
        if (stream < 0) return {};
        Handle<AVPacket, av_packet_free> packet(av_packet_alloc());
        while (samples_.size() < kMost && av_read_frame(file_.get(), packet.get()) >= 0) {
            if (packet->stream_index == stream && avcodec_send_packet(codec_.get(), packet.get()) >= 0) takeFrames();
            av_packet_unref(packet.get());
        }
        avcodec_send_packet(codec_.get(), nullptr);
        takeFrames();
        if (resampler_) convert(nullptr);  // what it still holds
        return std::move(samples_);
    }

private:
    int open()  // the number of the sound's stream, negative when there is none
    {
        constexpr int kBuffer = 1 << 14;
        reader_.reset(avio_alloc_context(static_cast<uint8_t*>(av_malloc(kBuffer)), kBuffer, 0, &bytes_, Bytes::read, nullptr,
                                         Bytes::seek));
        AVFormatContext* file = avformat_alloc_context();
        file->pb = reader_.get();
        file->protocol_whitelist = av_strdup("none");  // a playlist would make the phone ask any address, and wait for it
        if (avformat_open_input(&file, nullptr, nullptr, nullptr) < 0) return -1;  // frees it, too
        file_.reset(file);
        if (avformat_find_stream_info(file, nullptr) < 0) return -1;
        const AVCodec* kind = nullptr;
        int stream = av_find_best_stream(file, AVMEDIA_TYPE_AUDIO, -1, -1, &kind, 0);
        if (stream < 0) return -1;
        codec_.reset(avcodec_alloc_context3(kind));
        avcodec_parameters_to_context(codec_.get(), file->streams[stream]->codecpar);
        codec_->pkt_timebase = file->streams[stream]->time_base;  // lets it cut the silence that encoders put in front
        return avcodec_open2(codec_.get(), kind, nullptr) < 0 ? -1 : stream;
    }

    void takeFrames()
    {
        while (avcodec_receive_frame(codec_.get(), frame_.get()) >= 0) {
            const std::array kind{frame_->sample_rate, frame_->ch_layout.nb_channels, frame_->format};
            if (std::exchange(kind_, kind) != kind) resampler_.reset();  // of joined files each goes on in its own
            if (!resampler_ && !startResampler()) return;
            convert(frame_.get());
        }
    }

    bool startResampler()
    {
        if (frame_->sample_rate < 1000 || frame_->sample_rate > 200'000) return false;  // the resampler would take all memory
        AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO, from;
        av_channel_layout_default(&from, frame_->ch_layout.nb_channels);  // .wav files name no order
        SwrContext* made = nullptr;
        swr_alloc_set_opts2(&made, &stereo, AV_SAMPLE_FMT_S16, kRate, &from, AVSampleFormat(frame_->format),
                            frame_->sample_rate, 0, nullptr);
        resampler_.reset(made);
        constexpr double whole[] = {1, 1};  // one channel sounds on both sides as loud as it is
        if (made && from.nb_channels == 1) swr_set_matrix(made, whole, 1);
        return made && swr_init(made) >= 0;
    }

    void convert(const AVFrame* frame)
    {
        int count = frame ? frame->nb_samples : 0;
        size_t before = samples_.size();
        int room = std::clamp(swr_get_out_samples(resampler_.get(), count), 0, int((kMost - before) / 2));
        samples_.resize(before + size_t(room) * 2);
        auto* to = reinterpret_cast<uint8_t*>(samples_.data() + before);
        const uint8_t** from = frame ? const_cast<const uint8_t**>(frame->extended_data) : nullptr;
        int made = std::max(0, swr_convert(resampler_.get(), &to, room, from, count));
        samples_.resize(before + size_t(made) * 2);
    }

    Bytes bytes_;
    Handle<AVIOContext, freeReader> reader_;
    Handle<AVFormatContext, avformat_close_input> file_;
    Handle<AVCodecContext, avcodec_free_context> codec_;
    Handle<AVFrame, av_frame_free> frame_{av_frame_alloc()};
    Handle<SwrContext, swr_free> resampler_;
    std::array<int, 3> kind_{};  // what it was made for
    Samples samples_;
};
}  // namespace

Samples decodeSound(std::string_view file)
{
    av_log_set_level(AV_LOG_QUIET);
    auto bytes = files().read(file);
    Samples samples = bytes ? Decoder(std::move(*bytes)).run() : Samples();
    if (samples.empty()) log("the sound %s %s", std::string(file).c_str(), bytes ? "cannot be read" : "is missing");
    return samples;
}

Samples changeRate(const Samples& from, float rate)
{
    size_t frames = size_t(double(from.size() / 2) / rate);
    Samples to(frames * 2);
    for (size_t i = 0; i < frames; ++i) {
        double place = i * double(rate);
        size_t left = size_t(place), right = std::min(left + 1, from.size() / 2 - 1);
        for (size_t side : {0, 1}) {
            double a = from[left * 2 + side], b = from[right * 2 + side];
            to[i * 2 + side] = int16_t(std::lround(a + (b - a) * (place - double(left))));
        }
    }
    return to;
}

}  // namespace engine
