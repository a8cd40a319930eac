// bundle                 makes build/bundle from assets/; run it in the project's folder
// bundle --sheets DIR    makes it, then writes contact sheets of its pictures as PNG
// bundle --check         fails with a list of what the program names and the bundle lacks
#include "Names.h"
#include "Texts.h"
#include "creatures/Creatures.h"
#include "events/Events.h"
#include "kit/Workshop.h"
#include "movies/Movies.h"
#include "pictures/Pictures.h"
#include "sound/Sounds.h"
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <fcntl.h>
#include <sstream>
#include <sys/file.h>

namespace {

/// Folders that go into the bundle as they are.
void copyFolders(bundle::Workshop& workshop) {
    for (const char* folder : {"shaders", "changelog"}) {
        const auto root = workshop.assets / folder;
        if (!std::filesystem::exists(root)) continue;
        for (auto& entry : std::filesystem::recursive_directory_iterator(root))
            if (entry.is_regular_file())
                workshop.copy(entry.path(),
                              std::filesystem::relative(entry.path(), workshop.assets).string());
    }
}

/// The fonts that the game asks for come out of Debian packages: file in the bundle, file of the system.
void copyFonts(bundle::Workshop& workshop) {
    for (auto& row : bundle::readTable(workshop.assets / "fonts.txt")) {
        std::istringstream line(row[0]);
        std::string file, source;
        line >> file >> source;
        if (std::filesystem::exists(source))
            workshop.copy(source, file);
        else
            workshop.complain("no font " + source + "; tools/setup installs it");
    }
}

} // namespace

int main(int count, char** words) try {
    if (count == 2 && !std::strcmp(words[1], "--check")) {
        auto missing = bundle::missingNames("build/bundle", "src");
        for (auto& id : bundle::unknownIds("build/bundle", "src")) missing.push_back(id);
        for (auto& name : missing) std::fprintf(stderr, "  %s\n", name.c_str());
        if (!missing.empty())
            std::fprintf(stderr, "%zu name(s) without a source in assets\n", missing.size());
        return missing.empty() ? 0 : 1;
    }
    const char* sheets = count == 3 && !std::strcmp(words[1], "--sheets") ? words[2] : nullptr;
    if (count > 1 && !sheets) {
        std::fprintf(stderr, "bundle [--sheets DIR | --check]\n");
        return 2;
    }
    std::filesystem::create_directories("build/bundle");
    // Two builds share the folder: the second waits and then finds everything made.
    if (const int lock = open("build/bundle/.lock", O_CREAT | O_RDWR, 0644); lock >= 0) flock(lock, LOCK_EX);

    const char* shelf = std::getenv("QUILLMARN_SHELF");
    bundle::Workshop workshop("assets", "build/bundle", shelf ? shelf : "");
    copyFolders(workshop);
    copyFonts(workshop);
    bundle::makeTexts(workshop);
    // Not last: each piece of music takes a while, and the other cores would wait for it.
    bundle::makeSounds(workshop);
    bundle::makePictures(workshop);
    bundle::makeCreatures(workshop);
    bundle::makeEvents(workshop);
    bundle::makeMovies(workshop);
    if (!workshop.finish()) return 1;
    if (sheets) bundle::writeSheets(workshop, sheets);
    return 0;
} catch (const std::exception& e) {
    std::fprintf(stderr, "bundle: %s\n", e.what());
    return 1;
}
