#include "game/run/daily/SeedHelper.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "compat/Utf8.h"
#include "engine/utils/TimeUtils.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/run/daily/TrialHelper.h"

namespace quillmarn {

namespace {

constexpr std::string_view SYMBOLS = "0123456789ABCDEFGHIJKLMNPQRSTUVWXYZ";

// Stems, so that each stands for all the words that hold it.
constexpr std::string_view BLOCKED =
    "ANAL ANUS ARSE ASS A55 BITCH B1TCH B00B BUTT CHINK CLIT C0CK C00N CRAP CUM CUNT DAMN DICK D1CK DILD0 "
    "DYKE "
    "FAG FCK FUCK FUK G00K HITLER H0M0 JAP JIZ KIKE KKK KYS MILF NAZI NEGR NIG N1G PAKI PED0 PENIS PISS P0RN "
    "PRICK PUSSY RAPE RAPIST SEMEN SEX SHIT SH1T SLUT SPAZ SPERM SPIC TARD TIT TRANNY TURD TWAT VAGINA WANK "
    "WH0RE W0G W0P XXX 1488";

} // namespace

std::string SeedHelper::seedToText(int64_t seed) {
    std::string text;
    for (auto rest = uint64_t(seed); rest > 0; rest /= SYMBOLS.size())
        text.insert(text.begin(), SYMBOLS[rest % SYMBOLS.size()]);
    return text;
}

int64_t SeedHelper::textToSeed(std::string_view text) {
    const std::string sanitized = sanitizeSeedText(text);
    uint64_t seed = 0;
    for (std::string_view rest = sanitized; !rest.empty();) {
        std::string symbol;
        compat::appendCharacter(symbol, compat::takeCharacter(rest));
        const size_t digit = SYMBOLS.find(symbol);
        const bool isKnown = digit != SYMBOLS.npos;
        if (!isKnown) compat::LogManager::obtainLogger().logInfo("Character in seed is invalid: " + symbol);
        seed = seed * SYMBOLS.size() + (isKnown ? digit : uint64_t(-1));
    }
    return int64_t(seed);
}

std::string SeedHelper::sanitizeSeedText(std::string_view text) {
    std::string sanitized(compat::trimmed(text));
    for (char& c : sanitized) {
        if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
        if (c == 'O') c = '0';
    }
    return sanitized;
}

void SeedHelper::applySeedText(std::string_view text) {
    Settings::seedSet = !text.empty();
    Settings::seed = Settings::specialSeed = std::nullopt;
    if (text.empty()) return;
    Settings::seed = textToSeed(text);
    Settings::isDailyRun = false;
}

std::string SeedHelper::seedDisplayText() { return seedToText(Settings::seed.value_or(0)); }

int64_t SeedHelper::drawCleanSeed(Random& generator) {
    for (;;) {
        const int64_t seed = generator.randomLong();
        const std::string text = seedToText(seed);
        if (!BadWordChecker::containsBlockedWord(text) && !TrialHelper::isTrialSeed(text)) return seed;
    }
}

void SeedHelper::generateRandomSeed() {
    Settings::seedSourceTimestamp = engine::TimeUtils::nanoTime() / 100;
    Random generator(Settings::seedSourceTimestamp);
    Settings::seed = drawCleanSeed(generator);
    Settings::seedSet = false;
}

bool BadWordChecker::containsBlockedWord(std::string_view text) {
    const std::string seed = SeedHelper::sanitizeSeedText(text);
    return std::ranges::any_of(compat::split(BLOCKED),
                               [&](std::string_view word) { return seed.find(word) != seed.npos; });
}

} // namespace quillmarn
