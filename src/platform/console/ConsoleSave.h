#pragma once
// The files the game writes: preference stores, saved runs, run records. Paths are full paths.
// Every file is whole at any moment, whatever happens: a write makes a new file and then puts it in the old
// one's place. Any thread may call.
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class ConsoleSave {
public:
    // The player's folder, ending in "/". Below it lie "preferences", "saves" and "runs".
    static std::string documentsRoot();
    static void setDocumentsRoot(std::string folder); // instead of the one the system gives us

    // Whether the text differs from the last one known for the path. It is the known one from now on.
    static bool storeFileText(const std::string& path, std::string_view text);
    static void cacheFileIfAbsent(const std::string& path, std::string_view text);
    static bool forgetCachedFile(const std::string& path);
    static void clearFileCache();

    // A text that still waits to be written counts as being there.
    static bool fileExists(const std::string& path);
    static std::optional<std::string>
    readFileText(const std::string& path); // none: missing. Fails when unreadable.
    static inline std::function<std::optional<std::string>(const std::string& path)> unwrittenText;

    static void writeFile(const std::string& path, std::string_view bytes); // fails with std::system_error
    static bool deleteFile(const std::string& path);                        // whether it is gone
    static bool deleteDirectory(const std::string& path);                   // with the files directly in it
    // Renames a damaged file, so that nobody reads it again and nothing of it is lost.
    static void setAside(const std::string& path);

    static std::vector<std::string> listFiles(const std::string& folder,
                                              std::string_view ending); // and below it
    static void pruneRunFiles();                                        // keeps the newest 400 run records

    static int deviceLanguage(); // its number among the game's languages
};

} // namespace platform
