#pragma once
// The files the game writes: preference stores, saved runs, run records. Paths are full paths.
// Every file is whole at any moment, whatever happens: a write makes a new file and then puts it in the old
// one's place. Any thread may call.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// The steps in which files change. Each is done when it returns, or fails with std::system_error. Tests put a
// disk of their own in its place.
class Disk {
public:
    virtual ~Disk() = default;
    virtual void makeFolder(const std::string& path);
    virtual void write(const std::string& path, std::string_view bytes); // a new file, its bytes on the disk
    virtual void rename(const std::string& from, const std::string& to);
    virtual void remove(const std::string& path);   // does nothing where there is none
    virtual void settle(const std::string& folder); // makes what was done in the folder survive a power cut

protected:
    virtual void sync(int descriptor, const std::string& path);
};

class ConsoleSave {
public:
    // The player's folder, ending in "/". Below it lie "preferences", "saves" and "runs".
    static std::string documentsRoot();
    static void setDocumentsRoot(std::string folder); // empty: the one that the system names
    // Keeps other games out of the player's folder until this one ends. False when one is there already.
    static bool lockFolder();

    // Whether the text differs from the last one known for the path. It is the known one from now on.
    static bool storeFileText(const std::string& path, std::string_view text);
    static std::optional<std::string> knownText(const std::string& path);
    static void cacheFileIfAbsent(const std::string& path, std::string_view text);
    static bool forgetCachedFile(const std::string& path);
    static void clearFileCache();

    // What still waits to be written, or to be deleted, counts as done.
    static bool fileExists(const std::string& path);
    static std::optional<std::string> readFileText(const std::string& path);
    // Whether the file still waits to be written, and its text: none when it is to be deleted.
    static inline bool (*readUnwritten)(const std::string& path, std::optional<std::string>& text) = nullptr;

    // readBytes answers none when there is no such file, and writeFile deletes the file when it gets none.
    // Both fail with std::system_error. What was written survives a power cut.
    static std::optional<std::string> readBytes(const std::string& path);
    static void writeFile(const std::string& path, std::optional<std::string_view> bytes);
    static inline Disk* disk = new Disk; // outlives the last save

    static bool deleteFile(const std::string& path);      // whether it is gone
    static bool deleteDirectory(const std::string& path); // with the files directly in it
    static void deleteUnfinished(); // what a game that was killed had not written to the end
    // Renames a damaged file, so that it is not read again and nothing of it is lost.
    static void setAside(const std::string& path);

    // The files in the folder and below it whose names have that ending.
    static std::vector<std::string> listFiles(const std::string& folder, std::string_view ending);
    static void pruneRunFiles(); // keeps the newest 400 run records

    static int deviceLanguage(); // its number among the game's languages
};

} // namespace platform
