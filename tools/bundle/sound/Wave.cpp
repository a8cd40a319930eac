#include "sound/Wave.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace bundle {

using std::numbers::pi;

void mix(Wave& into, const Wave& wave, double at, double gain) {
    const std::size_t start = samples(at);
    if (into.size() < start + wave.size()) into.resize(start + wave.size());
    for (std::size_t i = 0; i < wave.size(); ++i) into[start + i] += float(wave[i] * gain);
}

Band::Parts Band::next(double in, double frequency, double width) {
    if (frequency != tuned) {
        tuned = frequency;
        g = std::tan(pi * std::clamp(frequency, 5.0, rate * 0.45) / rate);
    }
    const double band = (a + g * (in - b)) / (1 + g * (g + width));
    const double low = b + g * band;
    a = 2 * band - a;
    b = 2 * low - b;
    return {low, band * width, in - width * band - low};
}

namespace {

/// Smears a sound over a few milliseconds without colouring it.
struct Smear {
    std::vector<double> line;
    std::size_t at = 0;
    explicit Smear(int length) : line(length) {}
    double next(double in) {
        double& held = line[at++ % line.size()];
        const double out = held - 0.62 * in;
        held = in + 0.62 * out;
        return out;
    }
};

} // namespace

/// Rough walls, then eight delays that feed one another. Their lengths share no divisor: no pitch stands out.
Echo echo(const Wave& left, const Wave& right, double seconds) {
    constexpr std::array<int, 8> lengths = {1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797};
    std::array<std::vector<float>, 8> lines;
    std::array<double, 8> loss, dull{};
    for (int i = 0; i < 8; ++i) {
        lines[i].resize(lengths[i]);
        loss[i] = std::pow(10, -3.0 * lengths[i] / rate / seconds);
    }
    std::array<std::vector<Smear>, 2> walls = {
        {{Smear(163), Smear(241), Smear(419), Smear(557)}, {Smear(179), Smear(227), Smear(433), Smear(577)}}};
    const std::size_t size = std::max(left.size(), right.size()) + samples(seconds);
    Echo out{Wave(size), Wave(size)};
    for (std::size_t t = 0; t < size; ++t) {
        double in[] = {t < left.size() ? left[t] : 0.0, t < right.size() ? right[t] : 0.0};
        for (int side = 0; side < 2; ++side)
            for (Smear& wall : walls[side]) in[side] = wall.next(in[side]);
        std::array<double, 8> heard;
        double sum = 0;
        for (int i = 0; i < 8; ++i) {
            dull[i] += 0.45 * (lines[i][t % lengths[i]] - dull[i]);
            heard[i] = dull[i] * loss[i];
            sum += heard[i];
        }
        for (int i = 0; i < 8; ++i) lines[i][t % lengths[i]] = float(in[i % 2] + heard[i] - sum / 4);
        out.left[t] = float((heard[0] + heard[2] - heard[4] - heard[6]) / 2);
        out.right[t] = float((heard[1] - heard[3] + heard[5] - heard[7]) / 2);
    }
    return out;
}

double loudness(const std::vector<const Wave*>& channels, double window) {
    const std::size_t span = samples(window);
    std::vector<double> power;
    for (const Wave* wave : channels) {
        Band rumble, head;
        power.resize(std::max(power.size(), wave->size() + 1));
        for (std::size_t i = 0; i < wave->size(); ++i) {
            // The ear hardly hears the lowest notes and hears the upper half a little better.
            const double x = rumble.next((*wave)[i], 60, 1.4).high;
            const double y = x + 0.58 * head.next(x, 1700, 1.4).high;
            power[i + 1] += y * y;
        }
    }
    double most = 0, sum = 0;
    for (std::size_t i = 1; i < power.size(); ++i) {
        sum += power[i];
        if (i > span) sum -= power[i - span];
        most = std::max(most, sum);
    }
    return 10 * std::log10(2 * most / double(span) + 1e-12);
}

void level(const std::vector<Wave*>& channels, double decibels, double window) {
    const double gain = std::pow(10, (decibels - loudness({channels.begin(), channels.end()}, window)) / 20);
    for (Wave* wave : channels) {
        for (float& x : *wave) {
            constexpr double straight = 0.6, room = 0.35;
            const double loud = std::abs(x * gain), over = loud - straight;
            x = float(std::copysign(over > 0 ? straight + room * std::tanh(over / room) : loud, x));
        }
    }
}

void trim(Wave& wave) {
    float peak = 0;
    for (float x : wave) peak = std::max(peak, std::abs(x));
    while (!wave.empty() && std::abs(wave.back()) < peak * 0.002) wave.pop_back();
    const std::size_t fade = std::min(wave.size(), samples(0.02));
    for (std::size_t i = 0; i < fade; ++i) wave[wave.size() - 1 - i] *= float(i) / float(fade);
    const std::size_t rise = std::min(wave.size(), samples(0.001)); // what begins in full swing would click
    for (std::size_t i = 0; i < rise; ++i) wave[i] *= float(i) / float(rise);
}

Wave loop(const Wave& wave, std::size_t length) {
    Wave out(length);
    for (std::size_t i = 0; i < wave.size(); ++i) out[i % length] += wave[i];
    return out;
}

} // namespace bundle
