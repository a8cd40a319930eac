#include "sound/Tune.h"
#include "sound/Instruments.h"
#include "sound/words.h"
#include <cmath>
#include <map>
#include <numbers>
#include <span>
#include <stdexcept>
#include <tuple>

namespace bundle {
namespace {

using std::numbers::pi;

struct Chord {
    int root = 0;           // semitones above C
    std::vector<int> tones; // semitones above the root
};

Chord chordOf(const std::string& name) {
    const std::size_t end = name.size() > 1 && (name[1] == 'b' || name[1] == '#') ? 2 : 1;
    const std::map<std::string, std::vector<int>> kinds = {
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},        {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}}, {"sus", {0, 5, 7}},      {"sus2", {0, 2, 7}},  {"dim", {0, 3, 6}},
        {"6", {0, 4, 7, 9}},     {"add9", {0, 4, 7, 14}}, {"5", {0, 7, 12}},
    };
    const auto kind = kinds.find(name.substr(end));
    if (kind == kinds.end()) throw std::runtime_error("not a chord: " + name);
    return {int(std::lround(12 * std::log2(pitchOf(name.substr(0, end) + "4") / pitchOf("C4")))),
            kind->second};
}

struct Voice {
    std::string instrument;
    double vol = 0, pan = 0, ring = 0, bright = 0.5, oct = 4, room = 0.25, late = 0, pitch = 200, to = 0;
    std::vector<std::string> bars;
};

struct Tone {
    double at, length; // beats
    double pitch;
    double loud; // decibels
    int strum;   // how many tones of its chord come before it
};

// A stretch of a piece with chords and voices of its own.
struct Passage {
    double bars = 0; // as many as the harmony has, unless the piece says otherwise
    std::vector<std::string> harmony;
    std::vector<Voice> voices;
};

Voice voiceOf(const std::string& head) {
    Voice voice;
    const std::size_t space = std::min(head.find(' '), head.size());
    voice.instrument = head.substr(0, space);
    setNumbers(head.substr(space), {{"vol", &voice.vol},
                                    {"pan", &voice.pan},
                                    {"ring", &voice.ring},
                                    {"bright", &voice.bright},
                                    {"oct", &voice.oct},
                                    {"room", &voice.room},
                                    {"late", &voice.late},
                                    {"pitch", &voice.pitch},
                                    {"to", &voice.to}});
    return voice;
}

class Player {
public:
    explicit Player(const std::vector<std::vector<std::string>>& rows);
    Echo play();

private:
    void bringBack(const std::string& instrument);
    void playVoice(const Passage& passage, const Voice& voice, double start);
    std::vector<Tone> read(const Passage& passage, const Voice& voice) const;
    double chordTone(const Passage& passage, int number, double oct, double beat) const;

    double tempo = 90, beats = 4, swing = 0, level_ = 0, once = 0;
    std::vector<Passage> passages{1};
    Echo dry, wet;
    Chance chance;
};

Player::Player(const std::vector<std::vector<std::string>>& rows) : chance(rows.at(0).at(0)) {
    for (std::size_t i = 1; i < rows[0].size(); ++i)
        setNumbers(rows[0][i], {{"tempo", &tempo},
                                {"beats", &beats},
                                {"bars", &passages[0].bars},
                                {"swing", &swing},
                                {"level", &level_},
                                {"once", &once}});
    std::vector<std::string>* last = nullptr;
    for (const auto& row : std::span(rows).subspan(1)) {
        const std::string& head = row[0];
        if (head.starts_with('+')) {
            setNumbers(head.substr(1), {{"bars", &passages.emplace_back().bars}});
            for (const std::string& instrument : std::span(row).subspan(1)) bringBack(instrument);
            last = nullptr;
            continue;
        }
        if (head == "chords")
            last = &passages.back().harmony;
        else if (!head.empty())
            last = &passages.back().voices.emplace_back(voiceOf(head)).bars;
        if (!last) throw std::runtime_error("bars without a voice");
        last->insert(last->end(), row.begin() + 1, row.end());
    }
    for (Passage& passage : passages) {
        if (passage.harmony.empty()) passage.harmony = passages[0].harmony;
        if (passage.bars == 0) passage.bars = double(passage.harmony.size());
        for (const Voice& voice : passage.voices)
            if (voice.bars.empty() || int(passage.bars) % int(voice.bars.size()))
                throw std::runtime_error("a voice ends in mid-phrase: " + voice.instrument);
    }
}

void Player::bringBack(const std::string& instrument) {
    std::vector<Voice>& voices = passages.back().voices;
    const std::size_t before = voices.size();
    for (const Voice& voice : passages[0].voices)
        if (voice.instrument == instrument) voices.push_back(voice);
    if (voices.size() == before) throw std::runtime_error("the first passage has no " + instrument);
}

double Player::chordTone(const Passage& passage, int number, double oct, double beat) const {
    const auto bar = split(passage.harmony.at(std::size_t(beat / beats) % passage.harmony.size()), ' ');
    const Chord chord =
        chordOf(bar.at(std::size_t(std::fmod(beat, beats) / beats * double(bar.size()) + 1e-6)));
    const int size = int(chord.tones.size()),
              tone = chord.tones[(number - 1) % size] + 12 * ((number - 1) / size);
    const int root = chord.root < 2 ? chord.root + 12 : chord.root; // every octave starts at D
    return pitchOf("C4") * std::exp2((root + tone) / 12.0 + oct - 4);
}

std::vector<Tone> Player::read(const Passage& passage, const Voice& voice) const {
    std::vector<Tone> tones;
    std::size_t held = 0; // how many tones sound now
    for (int bar = 0; bar < int(passage.bars); ++bar) {
        const auto words = split(voice.bars.at(std::size_t(bar) % voice.bars.size()), ' ');
        for (std::size_t i = 0; i < words.size(); ++i) {
            const double length = beats / double(words.size()), at = bar * beats + double(i) * length;
            if (words[i] == "-") {
                for (std::size_t t = tones.size() - held; t < tones.size(); ++t) tones[t].length += length;
                continue;
            }
            held = 0;
            if (words[i] == ".") continue;
            for (const std::string& part : split(words[i], '+')) {
                const bool isHit = part == "x" || part == "o";
                const double pitch = isHit ? voice.pitch
                                     : std::isdigit(part[0])
                                         ? chordTone(passage, std::stoi(part), voice.oct, at)
                                         : pitchOf(part);
                tones.push_back({at, length, pitch, part == "o" ? -8.0 : 0.0, int(held++)});
            }
        }
    }
    return tones;
}

void Player::playVoice(const Passage& passage, const Voice& voice, double start) {
    const double beat = 60 / tempo;
    std::map<std::tuple<int, int, int>, Wave> played;
    const double side = pi / 4 * (1 + voice.pan);
    int count = 0;
    for (const Tone& tone : read(passage, voice)) {
        const double length = voice.ring ? voice.ring : tone.length * beat * 0.96;
        // No note is played the same way twice running: four versions of it take turns.
        Wave& wave = played[{int(std::lround(tone.pitch * 10)), int(length * 1000), ++count % 4}];
        if (wave.empty()) {
            Note note;
            note.pitch = tone.pitch;
            note.to = voice.to ? voice.to : tone.pitch;
            note.length = length;
            note.bright = voice.bright + chance.between(-0.04, 0.04);
            note.chance = chance.next();
            wave = bundle::play(voice.instrument, note);
        }
        const double half = std::fmod(tone.at * 2, 2);
        const double lilt = half > 0.9 && half < 1.1 ? swing / 2 : 0;
        const double at = std::max(0.0, start + (tone.at + lilt) * beat + voice.late + 0.014 * tone.strum +
                                            chance.between(0, 0.008));
        const bool isFirst = std::fmod(tone.at, beats) < 0.01;
        const double gain =
            std::pow(10, (voice.vol + tone.loud + (isFirst ? 1 : 0) + chance.between(-1.2, 0.4)) / 20);
        mix(dry.left, wave, at, gain * std::cos(side));
        mix(dry.right, wave, at, gain * std::sin(side));
        mix(wet.left, wave, at, gain * voice.room * std::cos(side));
        mix(wet.right, wave, at, gain * voice.room * std::sin(side));
    }
}

Echo Player::play() {
    double seconds = 0;
    for (const Passage& passage : passages) {
        for (const Voice& voice : passage.voices) playVoice(passage, voice, seconds);
        seconds += passage.bars * beats * 60 / tempo;
    }
    const Echo answer = echo(wet.left, wet.right, 2.2);
    mix(dry.left, answer.left, 0.02);
    mix(dry.right, answer.right, 0.02);
    if (once) {
        const std::size_t size = std::max(dry.left.size(), dry.right.size());
        dry.left.resize(size);
        dry.right.resize(size);
    } else {
        dry.left = loop(dry.left, samples(seconds));
        dry.right = loop(dry.right, samples(seconds));
    }
    level({&dry.left, &dry.right}, -13 + level_, 3);
    return dry;
}

} // namespace

Echo makeTune(const std::vector<std::vector<std::string>>& rows) { return Player(rows).play(); }

} // namespace bundle
