#pragma once
// Writes files behind the game's back. Between two flushes only the newest text of a file counts.
// What is not yet written, or could not be, stays here and is what a read of the file gets.
#include <string>

namespace platform {
class CloudSync;
}

namespace quillmarn {

struct AsyncSaver {
    static void save(const std::string& path, const std::string& text); // full path, the whole text
    static void cancel(const std::string& path); // after it nothing writes what was saved before
    static void flush();
    static void flushAndWait();
    static bool isIdle();

    static inline platform::CloudSync* cloudSync = nullptr; // told of what other devices shall get
};

} // namespace quillmarn
