#pragma once
// Pictures lie packed in the bundle, where they take a third of the room and are as quick to read. The tool
// that makes the bundle packs them with this.
#include <lz4hc.h>
#include <sys/mman.h>

#include <cstdint>
#include <cstring>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// A packed file is this mark, the length of the bytes, and one LZ4 block.
inline constexpr std::string_view PACKED_MARK{"\x89QLZ"};
inline constexpr size_t PACKED_HEAD = PACKED_MARK.size() + sizeof(int32_t);

inline std::string pack(std::string_view bytes) {
    const auto length = int32_t(bytes.size());
    const int room = LZ4_compressBound(length);
    std::string file(PACKED_MARK);
    file.resize(PACKED_HEAD + size_t(room));
    std::memcpy(&file[PACKED_MARK.size()], &length, sizeof length);
    const int used = LZ4_compress_HC(bytes.data(), &file[PACKED_HEAD], length, room, LZ4HC_CLEVEL_MIN);
    file.resize(PACKED_HEAD + size_t(used));
    return file;
}

// Getting fresh memory page by page takes longer than unpacking into it, so we ask for large pages.
inline std::string roomFor(size_t length) {
    constexpr size_t LARGE_PAGE = 2 << 20;
    std::string bytes;
    bytes.reserve(length);
    void* start = bytes.data();
    if (size_t rest = length; std::align(LARGE_PAGE, LARGE_PAGE, start, rest))
        madvise(start, rest, MADV_HUGEPAGE);
    bytes.resize(length);
    return bytes;
}

// Unpacks a file; one that is not packed stays as it is. None when it is damaged.
inline std::optional<std::string> unpack(std::string file) {
    if (!file.starts_with(PACKED_MARK)) return file;
    if (file.size() < PACKED_HEAD || file.size() > LZ4_MAX_INPUT_SIZE) return {};
    int32_t length = 0;
    std::memcpy(&length, &file[PACKED_MARK.size()], sizeof length);
    const auto blockSize = int(file.size() - PACKED_HEAD);
    constexpr int BEST_RATIO = 255;
    if (length < 0 || length / BEST_RATIO > blockSize) return {};
    std::string bytes = roomFor(size_t(length));
    if (LZ4_decompress_safe(&file[PACKED_HEAD], bytes.data(), blockSize, length) != length) return {};
    return bytes;
}

} // namespace platform
