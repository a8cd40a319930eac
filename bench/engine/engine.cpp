// Compares the engine's containers, random generator and sine table with what the standard library offers.
#include "engine/math/MathUtils.h"
#include "engine/utils/ObjectMap.h"
#include "engine/utils/Pool.h"

#include <benchmark/benchmark.h>

#include <array>
#include <cmath>
#include <numeric>
#include <random>

using namespace engine;

namespace {

constexpr int COUNT = 1000;

template <class List> void append(benchmark::State& state) {
    for (auto _ : state) {
        List list;
        for (int i = 0; i < COUNT; ++i) {
            if constexpr (requires { list.add(i); })
                list.add(i);
            else
                list.push_back(i);
        }
        benchmark::DoNotOptimize(list);
    }
}
BENCHMARK(append<Array<int>>)->Name("append/Array");
BENCHMARK(append<std::vector<int>>)->Name("append/std::vector");

template <class List> List filled() {
    std::vector<int> numbers(COUNT);
    std::iota(numbers.begin(), numbers.end(), 0);
    List list;
    if constexpr (requires { list.items(); })
        list.items() = numbers;
    else
        list = numbers;
    return list;
}

template <class List> void loop(benchmark::State& state) {
    List list = filled<List>();
    for (auto _ : state) {
        benchmark::DoNotOptimize(list);
        int sum = 0;
        for (const int item : list) sum ^= item;
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(loop<Array<int>>)->Name("loop/Array");
BENCHMARK(loop<std::vector<int>>)->Name("loop/std::vector");

template <class List> void byIndex(benchmark::State& state) {
    List list = filled<List>();
    for (auto _ : state) {
        benchmark::DoNotOptimize(list);
        int sum = 0;
        for (int i = 0; i < COUNT; ++i) {
            if constexpr (requires { list.get(i); })
                sum ^= list.get(i);
            else
                sum ^= list.at(i);
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(byIndex<Array<int>>)->Name("checked index/Array");
BENCHMARK(byIndex<std::vector<int>>)->Name("checked index/std::vector");

std::array<std::string, COUNT> names() {
    std::array<std::string, COUNT> names;
    for (int i = 0; i < COUNT; ++i) names[i] = "region" + std::to_string(i);
    return names;
}

template <class Map> void fillMap(benchmark::State& state) {
    const auto keys = names();
    for (auto _ : state) {
        Map map;
        for (int i = 0; i < COUNT; ++i) {
            if constexpr (requires { map.put(keys[i], i); })
                map.put(keys[i], i);
            else
                map[keys[i]] = i;
        }
        benchmark::DoNotOptimize(map);
    }
}
BENCHMARK(fillMap<ObjectMap<std::string, int>>)->Name("fill a map/ObjectMap");
BENCHMARK(fillMap<std::unordered_map<std::string, int>>)->Name("fill a map/std::unordered_map");

template <class Map> void findInMap(benchmark::State& state) {
    const auto keys = names();
    Map map;
    for (int i = 0; i < COUNT; i += 2) {
        if constexpr (requires { map.put(keys[i], i); })
            map.put(keys[i], i);
        else
            map[keys[i]] = i;
    }
    for (auto _ : state) {
        int sum = 0;
        for (const std::string& key : keys) {
            if constexpr (requires { map.get(key, -1); }) {
                sum += map.get(key, -1);
            } else {
                const auto found = map.find(key);
                sum += found == map.end() ? -1 : found->second;
            }
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(findInMap<ObjectMap<std::string, int>>)->Name("find in a map/ObjectMap");
BENCHMARK(findInMap<std::unordered_map<std::string, int>>)->Name("find in a map/std::unordered_map");

template <class Generator, class Draw> void draw(benchmark::State& state, Draw draw) {
    Generator random(1);
    for (auto _ : state) benchmark::DoNotOptimize(draw(random));
}
void drawEngine(benchmark::State& state, auto kind) { draw<RandomXS128>(state, kind); }
void drawStandard(benchmark::State& state, auto kind) { draw<std::mt19937_64>(state, kind); }

BENCHMARK_CAPTURE(drawEngine, long, [](auto& random) { return random.nextLong(); })
    -> Name("draw 64 bits/RandomXS128");
BENCHMARK_CAPTURE(drawStandard, long, [](auto& random) { return random(); })
    -> Name("draw 64 bits/std::mt19937_64");
BENCHMARK_CAPTURE(drawEngine, int, [](auto& random) { return random.nextInt(100); })
    -> Name("draw below 100/RandomXS128");
BENCHMARK_CAPTURE(drawStandard, int, [](auto& random) {
    return std::uniform_int_distribution<int>(0, 99)(random);
}) -> Name("draw below 100/std::mt19937_64");
BENCHMARK_CAPTURE(drawEngine, float, [](auto& random) { return random.nextFloat(); })
    -> Name("draw a float/RandomXS128");
BENCHMARK_CAPTURE(drawStandard, float, [](auto& random) {
    return std::uniform_real_distribution<float>()(random);
}) -> Name("draw a float/std::mt19937_64");

void sine(benchmark::State& state, float (*function)(float)) {
    float angle = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(function(angle));
        angle += 0.01f;
    }
}
BENCHMARK_CAPTURE(sine, table, [](float angle) { return MathUtils::sinLookup(angle); })->Name("sine/table");
BENCHMARK_CAPTURE(sine, standard, [](float angle) { return std::sin(angle); })->Name("sine/std::sin");

} // namespace
