#include "platform/console/SaveBundle.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "platform/console/ConsoleSave.h"

namespace platform {

namespace {

constexpr size_t MOST_BYTES = 64 << 20;
constexpr int64_t MISSING = -1;

template <class T> void appendNumber(std::string& out, T value) {
    for (size_t i = 0; i < sizeof value; ++i) out += char(value >> (8 * i));
}

// Takes numbers and bytes off the front of a text that may end at any point.
class Unpacker {
public:
    explicit Unpacker(std::string_view bytes) : rest(bytes) {}

    std::string_view take(uint64_t count) {
        if (count > rest.size()) throw std::runtime_error("the cloud's record is cut off");
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }
    template <class T> T number() {
        uint64_t value = 0;
        int shift = 0;
        for (const char byte : take(sizeof(T)))
            value |= uint64_t(uint8_t(byte)) << std::exchange(shift, shift + 8);
        return T(value);
    }
    std::string path() {
        size_t length = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            const uint8_t part = number<uint8_t>();
            length |= size_t(part & 127) << shift;
            if (part < 128) break;
        }
        return std::string(take(length));
    }

private:
    std::string_view rest;
};

std::string inflated(const std::string& packed) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    if (inflateInit(&stream) != Z_OK) throw std::runtime_error("no memory to unpack");
    std::string plain;
    int result = Z_OK;
    while (result == Z_OK && plain.size() < MOST_BYTES) {
        char chunk[1 << 16];
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        result = inflate(&stream, Z_NO_FLUSH);
        plain.append(chunk, sizeof chunk - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END) throw std::runtime_error("the cloud's record is damaged");
    return plain;
}

} // namespace

const std::vector<std::string>& SaveBundle::getSyncedFiles() {
    // Never destroyed: the last synchronisation may end after the main function.
    static const auto& files = *new std::vector<std::string>([] {
        std::vector<std::string> paths;
        for (const char* slot : {"", "1_", "2_"}) {
            for (const char* name :
                 {"KDRAchievements", "KDRBetaCardPreference", "KDRDaily", "KDRDataDefect", "KDRDataVodIzuzav",
                  "KDRDataVagabond", "KDRDataWatcher", "KDRPlayer", "KDRSeenBosses", "KDRSeenCards",
                  "KDRSeenRelics", "KDRTips", "KDRUnlockProgress", "KDRUnlocks"}) {
                paths.push_back(fmt::format("preferences/{}{}", slot, name));
            }
        }
        paths.insert(paths.end(), {"preferences/KDRGeneral", "preferences/KDRSaveSlots"});
        for (const char* slot : {"", "1_", "2_"}) {
            for (const char* name : {"ZEZAZUZI", "DEFECT", "THE_SILENT", "WATCHER"}) {
                paths.push_back(fmt::format("saves/{}{}.autosave", slot, name));
            }
        }
        return paths;
    }());
    return files;
}

std::string SaveBundle::pack() {
    std::string plain;
    appendNumber(plain, int32_t(getSyncedFiles().size()));
    for (const std::string& path : getSyncedFiles()) {
        plain += char(path.size()); // a length has 7 bits in each byte: one is enough for these paths
        plain += path;
        const std::optional<std::string> bytes = ConsoleSave::readBytes(ConsoleSave::documentsRoot() + path);
        appendNumber(plain, bytes ? int64_t(bytes->size()) : MISSING);
        plain += bytes.value_or("");
    }
    uLongf size = compressBound(plain.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(plain.data()),
              plain.size(), 6);
    packed.resize(size);
    return packed;
}

std::vector<SaveBundle::File> SaveBundle::unpack(const std::string& packed) {
    const std::string plain = inflated(packed);
    Unpacker in(plain);
    std::vector<File> files;
    for (int32_t left = in.number<int32_t>(); left > 0; --left) {
        File& file = files.emplace_back(File{in.path(), {}});
        const auto& known = getSyncedFiles();
        if (std::find(known.begin(), known.end(), file.path) == known.end()) {
            throw std::runtime_error("the cloud's record holds a foreign file");
        }
        const int64_t length = in.number<int64_t>();
        if (length != MISSING) file.bytes = in.take(uint64_t(length));
    }
    return files;
}

} // namespace platform
