#include "sound/Effect.h"
#include "sound/Instruments.h"
#include "sound/encode.h"
#include <charconv>
#include <cmath>
#include <optional>
#include <sstream>
#include <stdexcept>

namespace bundle {
namespace {

std::optional<double> numberOf(std::string_view text) {
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}

std::vector<std::string> split(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::stringstream in(text);
    for (std::string part; std::getline(in, part, at);) parts.push_back(part);
    return parts;
}

struct Layer {
    std::string instrument;
    Note note;
    std::vector<std::pair<double, double>> pitches = {{440, 440}};
    double at = 0, over = 0, vol = 0, times = 1, spread = 0;

    void set(const std::string& name, double value) {
        const std::pair<const char*, double*> places[] = {
            {"at", &at},         {"over", &over},          {"vol", &vol},        {"times", &times},
            {"spread", &spread}, {"bright", &note.bright}, {"rise", &note.rise}, {"busy", &note.busy},
        };
        for (auto& [known, place] : places)
            if (name == known) {
                *place = value;
                return;
            }
        throw std::runtime_error("nothing is called " + name);
    }
};

Layer read(const std::string& text, int turn) {
    std::istringstream words(text);
    Layer layer;
    words >> layer.instrument;
    for (std::string word; words >> word;) {
        const std::size_t equals = word.find('=');
        const std::string name = equals == word.npos ? "" : word.substr(0, equals);
        const auto choices = split(equals == word.npos ? word : word.substr(equals + 1), '/');
        const std::string& choice = choices[turn % choices.size()];
        const auto number = numberOf(choice);
        if (!name.empty()) {
            if (!number) throw std::runtime_error("not a number: " + word);
            layer.set(name, *number);
        } else if (choice.back() == 's') {
            layer.note.length = numberOf(choice.substr(0, choice.size() - 1)).value_or(0);
            if (layer.note.length <= 0) throw std::runtime_error("not a time: " + word);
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

double pitchOf(std::string_view text) {
    if (const auto hertz = numberOf(text); hertz && *hertz > 0) return *hertz;
    constexpr std::string_view letters = "C D EF G A B";
    const std::size_t letter = text.empty() ? letters.npos : letters.find(text[0]);
    const bool flat = text.size() > 2 && text[1] == 'b', sharp = text.size() > 2 && text[1] == '#';
    const auto octave =
        letter == letters.npos || text[0] == ' ' ? std::nullopt : numberOf(text.substr(1 + (flat || sharp)));
    if (!octave) throw std::runtime_error("not a pitch: " + std::string(text));
    return 440 * std::exp2((12 * *octave + double(letter) + sharp - flat - 57) / 12);
}

Wave makeEffect(const std::vector<std::string>& layers, int turn, std::string_view name) {
    Chance chance(name);
    Wave wave;
    double loud = 0, room = 0.12, round = 0;
    for (const std::string& text : layers) {
        const std::pair<const char*, double*> settings[] = {
            {"level", &loud}, {"room", &room}, {"loop", &round}};
        bool isSetting = false;
        for (auto& [word, place] : settings)
            if (text.starts_with(std::string(word) + " ")) {
                *place = numberOf(text.substr(std::string(word).size() + 1)).value();
                isSetting = true;
            }
        if (isSetting) continue;
        const Layer layer = read(text, turn);
        const int count = std::max(int(layer.times), int(layer.pitches.size()));
        for (int i = 0; i < count; ++i) {
            Note note = layer.note;
            const double off = std::exp2(chance.between(-1, 1) * layer.spread / 12);
            const auto& [pitch, to] = layer.pitches[i % layer.pitches.size()];
            note.pitch = pitch * off;
            note.to = to * off;
            note.chance = chance.next();
            const double even = count > 1 ? layer.over * i / (count - 1) : 0;
            // Repeats of one pitch fall where they like, a tune keeps its time.
            const double jitter =
                layer.pitches.size() == 1 && i ? chance.between(-0.4, 0.4) * layer.over / count : 0;
            const double gain =
                std::pow(10, layer.vol / 20) * (i && layer.pitches.size() == 1 ? chance.between(0.5, 1) : 1);
            mix(wave, play(layer.instrument, note), layer.at + even + jitter, gain);
        }
    }
    if (room > 0) {
        const Echo answer = echo(wave, wave, 1.1);
        mix(wave, answer.left, 0.012, room);
    }
    if (round > 0) {
        wave = loop(wave, samples(round) / blockSamples * blockSamples);
        level({&wave}, -14 + loud, 0.4);
        return wave;
    }
    level({&wave}, -13 + loud, 0.12);
    trim(wave);
    return wave;
}

} // namespace bundle
