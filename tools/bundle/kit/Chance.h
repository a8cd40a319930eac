#pragma once
#include <cstdint>
#include <iterator>
#include <string_view>

namespace bundle {

/// Chance for what we make: the same seed always gives the same picture and the same sound.
class Chance {
public:
    explicit Chance(std::uint64_t seed) : state(seed) {}
    explicit Chance(std::string_view seed) : state(0xcbf29ce484222325) {
        for (unsigned char c : seed) state = (state ^ c) * 0x100000001b3;
    }

    std::uint64_t next() {
        std::uint64_t z = state += 0x9e3779b97f4a7c15;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
        z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
        return z ^ (z >> 31);
    }
    double unit() { return double(next() >> 11) * 0x1p-53; } // below 1
    double between(double low, double high) { return low + (high - low) * unit(); }
    /// Both ends are included.
    int whole(int low, int high) { return low + int(next() % std::uint64_t(high - low + 1)); }
    template <class List> auto pick(const List& list) {
        return *(std::begin(list) + whole(0, int(std::size(list)) - 1));
    }

private:
    std::uint64_t state;
};

} // namespace bundle
