#include "platform/host/ImaWav.h"

#include <cstdint>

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
            return ImaWav{channels, static_cast<int>(sampleRate), (blockAlign / channels - 4) / 4 * 8 + 1,
                          file.substr(at + 8, size)};
        }
        at += 8 + size + size % 2;
    }
    return {};
}

} // namespace platform
