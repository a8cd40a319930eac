#pragma once
// A seed as players read and type it: digits and the capitals but O, which is taken for a zero.
#include <cstdint>
#include <string>
#include <string_view>

namespace quillmarn {

class Random;

struct SeedHelper {
    static constexpr int maxSeedTextLength = 13;

    static std::string seedToText(int64_t seed);
    static int64_t textToSeed(std::string_view text); // any text gives a seed
    static std::string sanitizeSeedText(std::string_view text);
    // Sets the seed of the next run, or leaves it to chance if the text is empty.
    static void applySeedText(std::string_view text);
    static std::string seedDisplayText();
    static int64_t drawCleanSeed(Random& generator); // its text holds no blocked word and starts no trial
    static void generateRandomSeed();                // for the next run
};

struct BadWordChecker {
    static bool containsBlockedWord(std::string_view text);
};

} // namespace quillmarn
