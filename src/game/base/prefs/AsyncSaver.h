#pragma once
// Writes files behind the game's back. Between two flushes only the newest text of a file counts.
// What is not yet written, or could not be, stays here and is what a read of the file gets.
// What is flushed together is there together, however the game ends: all of it or nothing.
#include <string>

namespace platform {
class CloudSync;
}

namespace quillmarn {

struct AsyncSaver {
    static void save(const std::string& path, const std::string& text); // full path, the whole text
    static void restore(const std::string& path); // when somebody has deleted it behind the game's back
    static void remove(const std::string& path);  // deletes the file with the next flush
    // Nothing writes any more what was saved before. A path that ends in "/" stands for all below it.
    static void cancel(const std::string& path);
    static void finishInterrupted(); // writes what the last game could not; before anything is read
    static void flush();
    static void flushAndWait();
    static bool isIdle();
    static bool isFailing(); // a file could not be written, and has not been since

    static inline platform::CloudSync* cloudSync = nullptr; // told of what other devices shall get
};

} // namespace quillmarn
