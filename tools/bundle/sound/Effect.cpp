#include "sound/Effect.h"
#include "sound/Instruments.h"
#include "sound/encode.h"
#include "sound/words.h"
#include <cmath>

namespace bundle {
namespace {

struct Layer {
    std::string instrument;
    Note note;
    std::vector<std::pair<double, double>> pitches = {{440, 440}};
    double at = 0, over = 0, vol = 0, times = 1, spread = 0;
};

Layer read(const std::string& text, int turn) {
    Layer layer;
    Note& note = layer.note;
    for (const std::string& word : split(text, ' ')) {
        // "name=5/7" and "D4/F4" have a choice for each turn.
        const std::size_t equals = word.find('=') + 1;
        const auto choices = split(word.substr(equals), '/');
        const std::string choice = choices.at(std::size_t(turn) % choices.size());
        if (equals) {
            setNumbers(word.substr(0, equals) + choice, {{"at", &layer.at},
                                                         {"over", &layer.over},
                                                         {"vol", &layer.vol},
                                                         {"times", &layer.times},
                                                         {"spread", &layer.spread},
                                                         {"bright", &note.bright},
                                                         {"rise", &note.rise},
                                                         {"busy", &note.busy}});
        } else if (layer.instrument.empty()) {
            layer.instrument = word;
        } else if (choice.back() == 's') {
            setNumbers("s=" + choice.substr(0, choice.size() - 1), {{"s", &note.length}});
        } else {
            layer.pitches.clear();
            for (const std::string& step : split(choice, ',')) {
                const auto ends = split(step, '>');
                layer.pitches.push_back({pitchOf(ends.front()), pitchOf(ends.back())});
            }
        }
    }
    return layer;
}

} // namespace

Wave makeEffect(const std::vector<std::string>& layers, int turn, std::string_view name) {
    Chance chance(name);
    Wave wave;
    double loud = 0, room = 0.12, round = 0;
    for (const std::string& text : layers) {
        if (text.find('=') < text.find(' ')) {
            setNumbers(text, {{"level", &loud}, {"room", &room}, {"loop", &round}});
            continue;
        }
        const Layer layer = read(text, turn);
        const bool isTune = layer.pitches.size() > 1;
        const int count = std::max(int(layer.times), int(layer.pitches.size()));
        for (int i = 0; i < count; ++i) {
            Note note = layer.note;
            const double off = std::exp2(chance.between(-1, 1) * layer.spread / 12);
            const auto& [pitch, to] = layer.pitches[std::size_t(i) % layer.pitches.size()];
            note.pitch = pitch * off;
            note.to = to * off;
            note.chance = chance.next();
            // Repeats are scattered in time and loudness; a tune keeps its time.
            const double stray = i && !isTune ? chance.between(-0.4, 0.4) : 0;
            const double at = count > 1 ? layer.over * (i / (count - 1.0) + stray / count) : 0;
            const double gain = i && !isTune ? chance.between(0.5, 1) : 1;
            mix(wave, play(layer.instrument, note), layer.at + at, gain * std::pow(10, layer.vol / 20));
        }
    }
    if (room > 0) {
        const Echo answer = echo(wave, wave, 1.1);
        mix(wave, answer.left, 0.012, room);
    }
    if (round > 0) {
        wave = loop(wave, samples(round) / blockSamples * blockSamples);
        level({&wave}, -11 + loud, 0.4);
        return wave;
    }
    level({&wave}, -10 + loud, 0.12);
    trim(wave);
    return wave;
}

} // namespace bundle
