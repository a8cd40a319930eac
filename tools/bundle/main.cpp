// bundle                 makes build/bundle from assets/; run it in the project's folder
// bundle --sheets DIR    makes it, then writes contact sheets of its pictures as PNG
#include "kit/Workshop.h"
#include <cstdio>
#include <cstring>
#include <exception>
#include <fcntl.h>
#include <sys/file.h>
#ifdef HAS_pictures
#include "pictures/Pictures.h"
#endif
#ifdef HAS_creatures
#include "creatures/Creatures.h" // void makeCreatures(Workshop&)
#endif
#ifdef HAS_sound
#include "sound/Sounds.h" // void makeSounds(Workshop&)
#endif
#include "movies/Movies.h"

namespace {

/// Folders that go into the bundle as they are.
void copyFolders(bundle::Workshop& workshop) {
    for (const char* folder : {"localization", "shaders", "changelog"}) {
        const auto root = workshop.assets / folder;
        if (!std::filesystem::exists(root)) continue;
        for (auto& entry : std::filesystem::recursive_directory_iterator(root))
            if (entry.is_regular_file())
                workshop.copy(entry.path(),
                              std::filesystem::relative(entry.path(), workshop.assets).string());
    }
}

} // namespace

int main(int count, char** words) try {
    const char* sheets = count == 3 && !std::strcmp(words[1], "--sheets") ? words[2] : nullptr;
    if (count > 1 && !sheets) {
        std::fprintf(stderr, "bundle [--sheets DIR]\n");
        return 2;
    }
    std::filesystem::create_directories("build/bundle");
    // Two builds share the folder: the second waits and then finds everything made.
    if (const int lock = open("build/bundle/.lock", O_CREAT | O_RDWR, 0644); lock >= 0) flock(lock, LOCK_EX);

    bundle::Workshop workshop("assets", "build/bundle");
    copyFolders(workshop);
#ifdef HAS_pictures
    bundle::makePictures(workshop);
#endif
#ifdef HAS_creatures
    bundle::makeCreatures(workshop);
#endif
#ifdef HAS_sound
    bundle::makeSounds(workshop);
#endif
    bundle::makeMovies(workshop);
    if (!workshop.finish()) return 1;
#ifdef HAS_pictures
    if (sheets) bundle::writeSheets(workshop, sheets);
#endif
    return 0;
} catch (const std::exception& e) {
    std::fprintf(stderr, "bundle: %s\n", e.what());
    return 1;
}
