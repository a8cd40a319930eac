#pragma once
// Writes files in the background. Between two flushes only the newest text of a file counts.
// What is not yet written, or could not be, is kept here, and whoever reads the file gets it.
// Files that are flushed together are saved together, however the game ends: all of them or none.
#include <string>
#include <vector>

namespace platform {
class CloudSync;
}

namespace quillmarn {

struct AsyncSaver {
    static void save(const std::string& path, const std::string& text); // full path, the whole text
    static void restore(const std::string& path); // writes the file again if somebody has deleted it
    static void remove(const std::string& path);  // deletes the file with the next flush
    // What was saved to this path is no longer written. A path that ends in "/" stands for all below it.
    static void cancel(const std::string& path);
    static void finishInterrupted(); // writes what the last game could not; before anything is read
    static void flush();
    static void flushAndWait();
    static std::vector<std::string> listUnwritten(const std::string& folder); // which ends in "/"
    // Whether all that was flushed outlives the game, however that ends. On a slow disk the files themselves may
    // take much longer. What could not be written is not waited for.
    static bool isSafe();
    static void waitUntilSafe();
    static bool isIdle();
    static bool isFailing(); // a file could not be written, and has not been since

    static inline platform::CloudSync* cloudSync = nullptr; // writes the files that other devices shall get
};

} // namespace quillmarn
