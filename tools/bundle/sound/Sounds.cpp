#include "sound/Sounds.h"
#include "game/base/audio/musicFiles.h"
#include "game/base/audio/soundFiles.h"
#include "kit/Workshop.h"
#include "sound/Effect.h"
#include "sound/Tune.h"
#include "sound/encode.h"
#include <sstream>

namespace bundle {
namespace {

/// "BUFF_*" names all keys that start so.
bool names(std::string_view pattern, std::string_view key) {
    return pattern.ends_with('*') ? key.starts_with(pattern.substr(0, pattern.size() - 1)) : key == pattern;
}

void makeEffects(Workshop& workshop) {
    for (const auto& row : readTable(workshop.assets / "sounds.txt")) {
        const std::vector<std::string> layers(row.begin() + 1, row.end());
        std::string recipe = codeOf("sound");
        for (const std::string& layer : layers) recipe += "\n" + layer;

        int turn = 0;
        std::istringstream patterns(row[0]);
        for (std::string pattern; patterns >> pattern;) {
            const int before = turn;
            for (const std::string_view key : quillmarn::SOUND_KEYS) {
                const std::string file = quillmarn::soundFile(key);
                if (!names(pattern, key)) continue;
                workshop.make({file}, recipe + std::to_string(turn), {[=, out = workshop.out / file] {
                                  writeFile(out, encodeWav(makeEffect(layers, turn, file)));
                              }});
                ++turn;
            }
            if (turn == before) workshop.complain("sounds.txt: the game plays no " + pattern);
        }
    }
    for (const std::string_view key : quillmarn::SOUND_KEYS)
        if (!workshop.holds(quillmarn::soundFile(key)))
            workshop.complain("sounds.txt: no recipe for " + std::string(key));
}

void makeMusic(Workshop& workshop) {
    using Rows = std::vector<std::vector<std::string>>;
    std::vector<Rows> pieces;
    for (auto& row : readTable(workshop.assets / "music.txt")) {
        if (row[0].starts_with('=')) pieces.emplace_back();
        if (pieces.empty()) return workshop.complain("music.txt: begins without a piece");
        pieces.back().push_back(std::move(row));
    }
    for (Rows& rows : pieces) {
        const std::string file = quillmarn::musicFile(rows[0][0].substr(rows[0][0].find_first_not_of("= ")));
        std::string recipe = codeOf("sound");
        for (const auto& row : rows)
            for (const std::string& cell : row) recipe += "\n" + cell;
        workshop.make({file}, recipe, {[rows = std::move(rows), out = workshop.out / file] {
                          const Echo tune = makeTune(rows);
                          writeFile(out, encodeVorbis(tune.left, tune.right));
                      }});
    }
    const auto need = [&](std::string_view file) {
        if (!file.empty() && !workshop.holds(quillmarn::musicFile(file)))
            workshop.complain("music.txt: nobody has written " + std::string(file));
    };
    for (const auto& theme : quillmarn::MAIN_THEMES) {
        need(theme.file);
        need(theme.otherFile);
    }
    for (const auto& theme : quillmarn::TEMPORARY_THEMES) need(theme.file);
    for (const std::string_view stinger : quillmarn::STINGERS) need(stinger);
}

} // namespace

void makeSounds(Workshop& workshop) {
    makeMusic(workshop);
    makeEffects(workshop);
}

} // namespace bundle
