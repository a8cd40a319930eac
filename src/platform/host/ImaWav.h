#pragma once
// A sound effect as it lies in its file: WAV with IMA ADPCM data, "fmt " first.
#include <optional>
#include <string_view>

namespace platform {

struct ImaWav {
    int channels;
    int sampleRate;
    int samplesPerBlock;
    std::string_view data; // whole blocks, inside the file's bytes

    static std::optional<ImaWav> read(std::string_view file); // none for anything else
};

} // namespace platform
