#include "sound/Instruments.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <string>
#include <utility>

namespace bundle {
namespace {

using std::numbers::pi;

/// A frequency that slides evenly from one pitch to another.
double slide(const Note& note, double progress) {
    return note.pitch * std::pow(note.to / note.pitch, std::min(progress, 1.0));
}

// ---- struck: a few tones that ring out, each at its own pace

struct Tone {
    double ratio, gain, ring;
};
struct Material {
    std::string_view name;
    double knock; // how loud the stick's knock is
    double beat;  // Hz between the two halves of each tone
    std::vector<Tone> tones;
};

const Material materials[] = {
    {"wood", 0.5, 0, {{1, 1, 1}, {2.57, 0.4, 0.5}, {4.95, 0.2, 0.3}, {6.9, 0.12, 0.2}}},
    {"marimba", 0.08, 0, {{1, 1, 1}, {3.99, 0.16, 0.25}, {9.3, 0.05, 0.1}}},
    {"bell",
     0.1,
     0.7,
     {{0.5, 0.5, 1.3},
      {1, 1, 1},
      {1.19, 0.4, 0.75},
      {1.5, 0.22, 0.6},
      {2, 0.6, 0.55},
      {2.52, 0.15, 0.4},
      {3.01, 0.22, 0.3},
      {4.1, 0.14, 0.22},
      {5.43, 0.08, 0.15}}},
    {"handbell", 0.05, 0.4, {{1, 1, 1}, {2.01, 0.08, 0.7}, {3.02, 0.28, 0.4}, {5.9, 0.06, 0.2}}},
    {"tine", 0.06, 0, {{1, 1, 1}, {2, 0.1, 0.6}, {5.42, 0.12, 0.2}, {9.2, 0.04, 0.1}}},
    {"tin",
     0.35,
     6,
     {{1, 1, 1},
      {1.47, 0.8, 0.8},
      {2.09, 0.6, 0.9},
      {2.56, 0.5, 0.6},
      {3.39, 0.4, 0.5},
      {4.08, 0.3, 0.4},
      {5.2, 0.2, 0.3},
      {6.77, 0.15, 0.2}}},
    {"iron",
     0.3,
     2,
     {{1, 1, 1},
      {1.58, 0.5, 0.9},
      {2.24, 0.55, 0.7},
      {2.92, 0.35, 0.7},
      {4.16, 0.3, 0.5},
      {5.56, 0.22, 0.35},
      {7.3, 0.12, 0.25}}},
    {"glass", 0.1, 1, {{1, 1, 1}, {2.32, 0.45, 0.6}, {4.25, 0.25, 0.35}, {6.63, 0.12, 0.2}}},
    {"coin", 0.15, 9, {{1, 1, 1}, {1.33, 0.5, 0.8}, {1.83, 0.6, 0.7}, {2.47, 0.3, 0.5}, {3.2, 0.2, 0.4}}},
    {"drum",
     0.25,
     0,
     {{1, 1, 1}, {1.59, 0.35, 0.5}, {2.14, 0.25, 0.4}, {2.3, 0.15, 0.35}, {2.92, 0.1, 0.25}}},
    {"bowl", 0.03, 1.1, {{1, 1, 1}, {2.71, 0.4, 0.7}, {5.1, 0.15, 0.4}, {8.2, 0.05, 0.2}}},
};

Wave strike(const Material& material, const Note& note) {
    Chance chance(note.chance);
    Wave out(samples(note.length * 1.4 + 0.02));
    // Skins and soft things give way when hit: the pitch falls to its place at once.
    const bool gives = note.to != note.pitch;
    for (const Tone& tone : material.tones) {
        const double gain = tone.gain * std::pow(tone.ratio, (note.bright - 0.5) * 2.4);
        const double loss = std::pow(0.001, 1 / (note.length * tone.ring * rate));
        for (int half = 0; half < (material.beat ? 2 : 1); ++half) {
            const double pitch =
                tone.ratio * (gives ? note.to : note.pitch) * chance.between(0.9985, 1.0015) +
                half * material.beat * chance.between(0.6, 1.4);
            if (pitch > rate * 0.42) continue;
            double phase = 0, loud = gain * (material.beat ? half ? 0.4 : 0.6 : 1);
            double above = gives ? tone.ratio * (note.pitch - note.to) : 0;
            for (float& x : out) {
                phase += (pitch + above) / rate;
                above *= 0.9992;
                x += float(loud * std::sin(2 * pi * phase));
                loud *= loss;
            }
        }
    }
    Band stick;
    const double tint = std::clamp((gives ? note.to : note.pitch) * 4, 500.0, 7000.0);
    double loud = material.knock * (0.5 + note.bright) * 1.6;
    for (std::size_t i = 0; i < std::min(out.size(), samples(0.04)); ++i, loud *= 0.994)
        out[i] += float(loud * stick.next(chance.between(-1, 1), tint, 0.8).band);
    return out;
}

// ---- blown, bowed, buzzing: harmonics that hold

struct Pipe {
    std::string_view name;
    double fall; // how fast harmonics weaken
    double even; // how strong even harmonics are
    double attack, release;
    double vibrato; // semitones
    double breath;
    int reeds;
    double apart;  // semitones between the reeds
    double wander; // semitones that each reed strays by itself
};

constexpr Pipe pipes[] = {
    {"reed", 1.25, 0.12, 0.05, 0.09, 0.10, 0.020, 1, 0, 0.03},
    {"horn", 1.35, 1.00, 0.07, 0.14, 0.06, 0.010, 1, 0, 0.05},
    {"bow", 1.10, 0.85, 0.12, 0.20, 0.16, 0.012, 2, 0.05, 0.05},
    {"whistle", 2.60, 0.70, 0.05, 0.08, 0.14, 0.060, 1, 0, 0.04},
    {"squeeze", 1.00, 0.80, 0.08, 0.12, 0.00, 0.010, 2, 0.09, 0.02},
    {"organ", 1.70, 1.00, 0.06, 0.18, 0.00, 0.015, 2, 0.03, 0.01},
    {"bees", 0.90, 0.90, 0.12, 0.20, 0.00, 0.010, 6, 0.55, 0.60},
};

Wave blow(const Pipe& pipe, const Note& note) {
    constexpr int step = 32, most = 28;
    Chance chance(note.chance);
    const double attack = std::min(pipe.attack, note.length / 2);
    Wave out(samples(note.length + pipe.release));
    for (int reed = 0; reed < pipe.reeds; ++reed) {
        const double share = reed && pipe.reeds == 2 ? 0.5 : 1; // equal reeds would silence each other
        const double off = pipe.apart * (pipe.reeds > 1 ? reed - (pipe.reeds - 1) / 2.0 : 0);
        double phase = chance.unit(), stray = 0, pull = 0, beat = chance.unit(), swell = 1;
        std::array<double, most> loud{}, change{};
        double turn = 0;
        for (std::size_t i = 0; i < out.size(); ++i) {
            const double t = double(i) / rate;
            if (i % step == 0) {
                pull = pull * 0.985 + chance.between(-1, 1) * 0.015;
                stray += (pull * 6 - stray) * 0.05;
                const double shake = pipe.vibrato * std::min(1.0, std::max(0.0, t - 0.25) * 2) *
                                     std::sin(2 * pi * (5.1 * t + beat));
                const double pitch =
                    slide(note, t / note.length) * std::exp2((off + shake + stray * pipe.wander * 2) / 12);
                turn = pitch / rate;
                if (pipe.reeds > 2) swell = 0.7 + 0.3 * std::sin(2 * pi * (beat + t * (3 + reed)));
                const double in = std::min(1.0, t / attack);
                const double gone = std::clamp((t - note.length) / pipe.release, 0.0, 1.0);
                const double open = in * in * (3 - 2 * in) * (1 - gone) * (1 - gone);
                for (int h = 1; h <= most; ++h) {
                    const double f = h * pitch;
                    // Loud notes are brighter; a dull note muffles its high harmonics.
                    double want = std::pow(h, -pipe.fall) * (h % 2 ? 1 : pipe.even) *
                                  std::pow(open, 1 + h * 0.1) * std::exp(-f / (900 + 5200 * note.bright)) *
                                  swell * share;
                    if (f > rate * 0.42) want = 0;
                    change[h - 1] = (want - loud[h - 1]) / step;
                }
            }
            phase += turn;
            const double angle = 2 * pi * phase, twice = 2 * std::cos(angle);
            double before = 0, now = std::sin(angle), sum = 0;
            for (int h = 0; h < most; ++h) {
                sum += loud[h] * now;
                loud[h] += change[h];
                before = std::exchange(now, twice * now - before);
            }
            out[i] += float(sum / std::sqrt(pipe.reeds));
        }
    }
    Band mouth;
    for (std::size_t i = 0; i < out.size(); ++i) {
        const double t = double(i) / rate;
        const double open =
            std::min(1.0, t / attack) * std::clamp((note.length + pipe.release - t) / pipe.release, 0.0, 1.0);
        out[i] += float(pipe.breath * open * 3 *
                        mouth.next(chance.between(-1, 1), slide(note, t / note.length) * 2, 0.5).band);
    }
    return out;
}

// ---- plucked: a short noise that runs round a string

Wave pluck(const Note& note) {
    Chance chance(note.chance);
    const double dull = 0.5 - 0.4 * note.bright;
    const double turn = rate / note.pitch - dull;
    const int size = int(turn - 0.5);
    const double rest = turn - size, pass = (1 - rest) / (1 + rest);
    const double loss = std::pow(10, -3 * turn / rate / note.length);
    std::vector<double> string(size), drawn(size);
    for (double& x : string) x = chance.between(-1, 1);
    // A soft finger leaves no hiss on the string. Smoothing goes round twice, so that no seam is left.
    const double give = 0.08 + 0.5 * note.bright;
    double soft = 0, softer = 0;
    for (int i = 0; i < 2 * size; ++i) {
        soft += (string[i % size] - soft) * give;
        drawn[i % size] = softer += (soft - softer) * give;
    }
    // The string is plucked at a fifth of its length, which silences some harmonics.
    for (int i = 0; i < size; ++i) string[i] = drawn[i] - 0.8 * drawn[(i + size / 5) % size];

    Wave out(samples(note.length + 0.02));
    double last = 0, in = 0, held = 0;
    Band box, chest;
    for (std::size_t i = 0; i < out.size(); ++i) {
        double& place = string[i % size];
        const double x = place;
        const double muffled = (1 - dull) * x + dull * last;
        last = x;
        held = pass * (muffled - held) + in;
        in = muffled;
        place = held * loss;
        out[i] = float(x + 1.2 * box.next(x, 210, 0.3).band + 0.8 * chest.next(x, 430, 0.3).band);
    }
    return out;
}

// ---- noises

/// How loud a noise is at the time `t`: it swells until `rise` of its length, then dies away.
double gust(const Note& note, double t) {
    const double at = t / note.length;
    if (at < note.rise) return std::pow(std::sin(pi / 2 * at / note.rise), 2);
    const double left = std::max(0.0, 1 - (at - note.rise) / (1 - note.rise));
    return left * left;
}

/// Wind, steam, a blade: a band of noise that moves.
Wave air(const Note& note) {
    Chance chance(note.chance);
    Band first, second;
    Wave out(samples(note.length));
    const double width = 0.25 + 1.2 * (1 - note.bright);
    for (std::size_t i = 0; i < out.size(); ++i) {
        const double t = double(i) / rate, pitch = slide(note, t / note.length);
        const double x = first.next(chance.between(-1, 1), pitch, width).band;
        out[i] = float(gust(note, t) * second.next(x, pitch, width).band);
    }
    return out;
}

/// Rain, embers, paper, gravel: many tiny knocks.
Wave specks(const Note& note) {
    Chance chance(note.chance);
    Wave out(samples(note.length + 0.03));
    for (double t = 0; (t += -std::log(1 - chance.unit()) / note.busy) < note.length;) {
        const double pitch = slide(note, t / note.length) * std::exp2(chance.between(-1, 1));
        const double ring = chance.between(0.2, 1) * 4 / pitch * (1 + 4 * (1 - note.bright));
        double loud = gust(note, t) * std::pow(chance.unit(), 2), phase = 0;
        const double loss = std::exp(-1 / (ring * rate));
        for (std::size_t i = samples(t); i < out.size() && loud > 0.0005; ++i, loud *= loss) {
            phase += pitch / rate;
            out[i] += float(loud * std::sin(2 * pi * phase));
        }
    }
    return out;
}

/// Gravy, potions, the water of a market: each bubble rises in pitch as it bursts.
Wave bubbles(const Note& note) {
    Chance chance(note.chance);
    Wave out(samples(note.length + 0.15));
    for (double t = 0; t < note.length; t += -std::log(1 - chance.unit()) / note.busy + 0.01) {
        double pitch = slide(note, t / note.length) * std::exp2(chance.between(-0.7, 0.7)), phase = 0;
        double loud = std::max(0.15, gust(note, t)) * chance.between(0.3, 1);
        const double loss = std::exp(-pitch / 9 / rate), climb = std::exp2(chance.between(4, 12) / rate);
        std::size_t swell = samples(0.002);
        for (std::size_t i = samples(t), n = 0; i < out.size() && loud > 0.0005;
             ++i, ++n, loud *= loss, pitch *= climb) {
            phase += pitch / rate;
            out[i] += float(loud * std::min(1.0, double(n) / double(swell)) * std::sin(2 * pi * phase));
        }
    }
    return out;
}

/// Somebody says something that is no language: a buzz through a mouth that changes its shape.
Wave voice(const Note& note) {
    struct Vowel {
        double first, second, third;
    };
    constexpr Vowel vowels[] = {{730, 1090, 2440}, {530, 1840, 2480}, {270, 2290, 3010}, {570, 840, 2410},
                                {300, 870, 2240},  {440, 1020, 2240}, {490, 1350, 1690}};
    Chance chance(note.chance);
    const int count = std::max(1, int(note.busy));
    // A small creature has a short throat: its vowels lie higher.
    const double throat = std::pow(note.pitch / 160, 0.33);
    Wave out(samples(note.length + 0.05));
    Band first, second, third, lips, chest;
    double phase = 0, last = 0, f1 = 500, f2 = 1200, f3 = 2400, tune = 0, loud = 0;
    int now = -1;
    Vowel vowel{};
    double from = 0, long_ = 0, lift = 0, hiss = 0;
    for (std::size_t i = 0; i < out.size(); ++i) {
        const double t = double(i) / rate;
        if (now < 0 || (t >= from + long_ && now + 1 < count)) {
            ++now;
            from = now ? from + long_ : 0;
            long_ = (note.length - from) / (count - now) * (now + 1 < count ? chance.between(0.7, 1.25) : 1);
            vowel = vowels[std::size_t(chance.unit() * std::size(vowels))];
            lift = chance.between(-2.5, 2.5) + (now + 1 == count ? -1.5 : 0);
            hiss = chance.unit() < 0.5 ? 0.5 : 0.05;
        }
        const double at = (t - from) / long_;
        const double open = at < 1 ? std::pow(std::sin(pi * std::pow(std::max(0.0, at), 0.55)), 0.8) : 0;
        loud += (open - loud) * 0.004;
        tune += (lift - 2 * at - tune) * 0.0006;
        f1 += (vowel.first - f1) * 0.0012;
        f2 += (vowel.second - f2) * 0.0012;
        f3 += (vowel.third - f3) * 0.0012;
        const double pitch =
            slide(note, t / note.length) * std::exp2((tune + 0.25 * std::sin(2 * pi * 5.6 * t)) / 12);
        phase += pitch / rate;
        phase -= std::floor(phase);
        // The vocal folds open slowly and shut at once.
        const double folds = phase < 0.6    ? std::pow(std::sin(pi / 2 * phase / 0.6), 2)
                             : phase < 0.75 ? std::pow(std::cos(pi / 2 * (phase - 0.6) / 0.15), 2)
                                            : 0;
        const double breath = chance.between(-1, 1);
        const double source = (folds - last) * rate / pitch / 6 + breath * (0.02 + 0.15 * note.bright);
        last = folds;
        const double mouth =
            first.next(source, f1 * throat, 0.16).band + 0.6 * second.next(source, f2 * throat, 0.11).band +
            0.3 * third.next(source, f3 * throat, 0.1).band + 0.12 * chest.next(source, pitch, 0.7).band;
        const double start = std::max(0.0, 1 - at * 9);
        out[i] = float(loud * mouth + hiss * 0.12 * start * lips.next(breath, 3800 * throat, 0.5).band);
    }
    return out;
}

} // namespace

Wave play(std::string_view name, const Note& note) {
    Wave wave;
    constexpr std::pair<std::string_view, Wave (*)(const Note&)> others[] = {
        {"pluck", pluck}, {"air", air}, {"specks", specks}, {"bubbles", bubbles}, {"voice", voice}};
    for (auto& material : materials)
        if (material.name == name) wave = strike(material, note);
    for (auto& pipe : pipes)
        if (pipe.name == name) wave = blow(pipe, note);
    for (auto& [known, instrument] : others)
        if (known == name) wave = instrument(note);
    if (wave.empty()) throw std::runtime_error("no instrument is called " + std::string(name));
    const double gain = std::pow(10, (-20 - loudness({&wave}, 0.12)) / 20);
    for (float& x : wave) x *= float(gain);
    // The first instant swells: a stick and a finger need a moment, and a step would click.
    const std::size_t moment = std::min(wave.size(), samples(0.0008));
    for (std::size_t i = 0; i < moment; ++i) wave[i] *= float(i) / float(moment);
    return wave;
}

} // namespace bundle
