#include "sound/encode.h"
#include "platform/host/ImaWav.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include <vorbis/vorbisenc.h>

namespace bundle {
namespace {

constexpr std::size_t blockBytes = 4 + (blockSamples - 1) / 2;

/// Writes the first `count` samples of a block that starts with the step `index`; returns how far it strays.
double encodeBlock(const short* in, std::size_t count, int index, unsigned char* out) {
    platform::ImaChannel now{in[0], index};
    const unsigned char head[] = {static_cast<unsigned char>(in[0]), static_cast<unsigned char>(in[0] >> 8),
                                  static_cast<unsigned char>(index), 0};
    std::copy_n(head, 4, out);
    double error = 0;
    for (std::size_t i = 1; i < count; ++i) {
        const int gap = in[i] - now.value;
        const int code = std::min(7, std::abs(gap) * 4 / now.step()) | (gap < 0 ? 8 : 0);
        const double stray = in[i] - now.next(code);
        unsigned char& byte = out[4 + (i - 1) / 2];
        byte = static_cast<unsigned char>(i % 2 ? code : byte | code << 4);
        error += stray * stray;
    }
    return error;
}

void put(std::string& out, std::uint32_t number, int bytes) {
    for (int i = 0; i < bytes; ++i) out += char(number >> (8 * i));
}

} // namespace

std::string encodeWav(const Wave& wave) {
    const std::size_t blocks = std::max<std::size_t>(1, (wave.size() + blockSamples - 1) / blockSamples);
    std::vector<short> pcm(blocks * blockSamples);
    std::ranges::transform(wave, pcm.begin(),
                           [](float x) { return short(std::lround(std::clamp(x, -1.0f, 1.0f) * 32767)); });

    std::string out = "RIFF";
    const std::uint32_t size = std::uint32_t(blocks * blockBytes);
    put(out, 4 + 8 + 20 + 8 + 4 + 8 + size, 4);
    out += "WAVEfmt ";
    put(out, 20, 4);
    put(out, 17, 2);
    put(out, 1, 2);
    put(out, rate, 4);
    put(out, std::uint32_t(rate * blockBytes / blockSamples), 4);
    put(out, blockBytes, 2);
    put(out, 4, 2);
    put(out, 2, 2);
    put(out, blockSamples, 2);
    out += "fact";
    put(out, 4, 4);
    put(out, std::uint32_t(wave.size()), 4);
    out += "data";
    put(out, size, 4);
    for (std::size_t b = 0; b < blocks; ++b) {
        // A block may start with any step: take the one that follows its first samples best.
        const short* in = &pcm[b * blockSamples];
        std::array<unsigned char, blockBytes> block{};
        int best = 0;
        double least = HUGE_VAL;
        for (int index = 0; index < int(platform::ImaChannel::STEPS.size()); ++index) {
            const double error = encodeBlock(in, 48, index, block.data());
            if (error < least) best = index;
            least = std::min(least, error);
        }
        encodeBlock(in, blockSamples, best, block.data());
        out.append(block.begin(), block.end());
    }
    return out;
}

std::string encodeVorbis(const Wave& left, const Wave& right) {
    std::string out;
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, rate, 0.3f)) throw std::runtime_error("the Vorbis encoder refuses");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    const auto write = [&](const ogg_page& page) {
        out.append(reinterpret_cast<char*>(page.header), std::size_t(page.header_len));
        out.append(reinterpret_cast<char*>(page.body), std::size_t(page.body_len));
    };
    ogg_page page;
    ogg_packet heads[3];
    vorbis_analysis_headerout(&state, &comment, &heads[0], &heads[1], &heads[2]);
    for (ogg_packet& head : heads) ogg_stream_packetin(&stream, &head);
    while (ogg_stream_flush(&stream, &page)) write(page);

    for (std::size_t at = 0, count = 1; count; at += count) {
        count = std::min<std::size_t>(4096, left.size() - at);
        float** to = vorbis_analysis_buffer(&state, int(count));
        std::copy_n(left.begin() + std::ptrdiff_t(at), count, to[0]);
        std::copy_n(right.begin() + std::ptrdiff_t(at), count, to[1]);
        vorbis_analysis_wrote(&state, int(count)); // a count of 0 marks the end
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) write(page);
            }
        }
    }
    while (ogg_stream_flush(&stream, &page)) write(page);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return out;
}

} // namespace bundle
