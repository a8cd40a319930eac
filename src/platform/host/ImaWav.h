#pragma once
// A sound effect as it lies in its file: WAV with IMA ADPCM data, "fmt " first.
#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace platform {

struct ImaWav {
    int channels;
    int sampleRate;
    int blockSize; // bytes
    int samplesPerBlock;
    std::string_view data; // whole blocks, inside the file's bytes

    static std::optional<ImaWav> read(std::string_view file); // none for a file of any other kind
    std::vector<int16_t> decode() const;                      // the channels in turn
};

// The state of one channel within a block, while that is read or written.
struct ImaChannel {
    int value, index; // the last sample, and the current place in STEPS

    int step() const { return STEPS[size_t(index)]; }

    int next(int code) { // four bits: the sign, a step, half a step, a quarter
        const int move =
            step() / 8 + (code & 1 ? step() / 4 : 0) + (code & 2 ? step() / 2 : 0) + (code & 4 ? step() : 0);
        const int size = code & 7;
        value = std::clamp(code & 8 ? value - move : value + move, -32768, 32767);
        index = std::clamp(index + (size < 4 ? -1 : 2 * (size - 3)), 0, int(STEPS.size()) - 1);
        return value;
    }

    static constexpr std::array<int, 89> STEPS = {
        7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
        31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
        130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
        544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
        2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
        9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
};

} // namespace platform
