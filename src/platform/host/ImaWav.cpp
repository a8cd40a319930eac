#include "platform/host/ImaWav.h"

namespace platform {

std::optional<ImaWav> ImaWav::read(std::string_view file) {
    const auto number = [&](size_t at, int bytes) {
        uint32_t value = 0;
        for (int i = 0; i < bytes; i++) value |= uint32_t{static_cast<uint8_t>(file[at + i])} << (8 * i);
        return value;
    };
    constexpr uint32_t FORMAT = 17, FORMAT_SIZE = 16;
    if (file.size() < 20 + FORMAT_SIZE || file.substr(12, 4) != "fmt " || number(20, 2) != FORMAT) return {};

    const int channels = number(22, 2), blockAlign = number(32, 2);
    const uint32_t sampleRate = number(24, 4);
    if (channels < 1 || channels > 2 || blockAlign <= 4 * channels || sampleRate == 0 ||
        sampleRate > 192000) {
        return {};
    }
    for (uint64_t at = 12; at + 8 <= file.size();) {
        const uint64_t size = number(at + 4, 4);
        if (file.substr(at, 4) == "data") {
            if (size == 0 || size % blockAlign != 0 || at + 8 + size > file.size()) return {};
            return ImaWav{channels, static_cast<int>(sampleRate), blockAlign,
                          (blockAlign / channels - 4) / 4 * 8 + 1, file.substr(at + 8, size)};
        }
        at += 8 + size + size % 2;
    }
    return {};
}

std::vector<int16_t> ImaWav::decode() const {
    std::vector<int16_t> samples(data.size() / blockSize * samplesPerBlock * channels);
    int16_t* out = samples.data();
    for (size_t start = 0; start < data.size(); start += blockSize, out += samplesPerBlock * channels) {
        const auto byte = [&](int at) { return static_cast<uint8_t>(data[start + at]); };
        for (int channel = 0; channel < channels; channel++) {
            const int head = 4 * channel;
            ImaChannel now{static_cast<int16_t>(byte(head) | byte(head + 1) << 8),
                           std::min<int>(byte(head + 2), ImaChannel::STEPS.size() - 1)};
            out[channel] = static_cast<int16_t>(now.value);
            for (int i = 0; i < samplesPerBlock - 1; i++) { // the channels take turns, eight samples each
                const int pair = byte(4 * channels * (i / 8 + 1) + head + i % 8 / 2);
                out[(i + 1) * channels + channel] = static_cast<int16_t>(now.next(pair >> i % 2 * 4 & 15));
            }
        }
    }
    return samples;
}

} // namespace platform
