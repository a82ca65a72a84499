extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "tools/sound/Tune.h"

namespace tools {

static int check(int result, const char* what)
{
    if (result < 0) throw std::runtime_error(std::string("sound: cannot ") + what);
    return result;
}

void writeM4a(const std::filesystem::path& file, const std::vector<float>& samples)
{
    av_log_set_level(AV_LOG_ERROR);
    std::filesystem::create_directories(file.parent_path());
    const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_AAC);
    const auto freeCodec = [](AVCodecContext* c) { avcodec_free_context(&c); };
    const std::unique_ptr<AVCodecContext, decltype(freeCodec)> encoder(avcodec_alloc_context3(codec));
    encoder->sample_fmt = AV_SAMPLE_FMT_FLTP;
    encoder->sample_rate = kSampleRate;
    encoder->time_base = {1, kSampleRate};
    encoder->bit_rate = 80000;
    encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER | AV_CODEC_FLAG_BITEXACT;
    av_channel_layout_default(&encoder->ch_layout, 1);
    check(avcodec_open2(encoder.get(), codec, nullptr), "open the AAC encoder");

    AVFormatContext* opened = nullptr;
    check(avformat_alloc_output_context2(&opened, nullptr, "ipod", file.c_str()), "write .m4a");
    const auto freeFormat = [](AVFormatContext* c) { avio_closep(&c->pb), avformat_free_context(c); };
    const std::unique_ptr<AVFormatContext, decltype(freeFormat)> out(opened);
    out->flags |= AVFMT_FLAG_BITEXACT;
    AVStream* stream = avformat_new_stream(out.get(), nullptr);
    stream->time_base = encoder->time_base;
    check(avcodec_parameters_from_context(stream->codecpar, encoder.get()), "describe the sound");
    check(avio_open(&out->pb, file.c_str(), AVIO_FLAG_WRITE), "open the file");
    check(avformat_write_header(out.get(), nullptr), "write the header");

    const auto freePacket = [](AVPacket* p) { av_packet_free(&p); };
    const std::unique_ptr<AVPacket, decltype(freePacket)> packet(av_packet_alloc());
    const auto writeReady = [&] {
        while (avcodec_receive_packet(encoder.get(), packet.get()) == 0) {
            av_packet_rescale_ts(packet.get(), encoder->time_base, stream->time_base);
            check(av_interleaved_write_frame(out.get(), packet.get()), "write the sound");
        }
    };
    const auto freeFrame = [](AVFrame* f) { av_frame_free(&f); };
    for (size_t at = 0; at < samples.size(); at += size_t(encoder->frame_size)) {
        const std::unique_ptr<AVFrame, decltype(freeFrame)> frame(av_frame_alloc());
        frame->nb_samples = int(std::min(samples.size() - at, size_t(encoder->frame_size)));
        frame->format = encoder->sample_fmt;
        frame->sample_rate = kSampleRate;
        frame->pts = int64_t(at);
        check(av_channel_layout_copy(&frame->ch_layout, &encoder->ch_layout), "lay out the sound");
        check(av_frame_get_buffer(frame.get(), 0), "hold the sound");
        std::copy_n(samples.data() + at, frame->nb_samples, reinterpret_cast<float*>(frame->data[0]));
        check(avcodec_send_frame(encoder.get(), frame.get()), "encode");
        writeReady();
    }
    check(avcodec_send_frame(encoder.get(), nullptr), "end the sound");
    writeReady();
    check(av_write_trailer(out.get()), "end the file");
}

}  // namespace tools
