#include "sound/Sounds.h"
#include "game/audio/soundFiles.h"
#include "kit/Workshop.h"
#include "sound/Effect.h"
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

} // namespace

void makeSounds(Workshop& workshop) { makeEffects(workshop); }

} // namespace bundle
