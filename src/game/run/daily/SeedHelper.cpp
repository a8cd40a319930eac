#include "game/run/daily/SeedHelper.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "compat/Timer.h"
#include "compat/Utf8.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/daily/TrialHelper.h"

namespace quillmarn {

namespace {

constexpr std::string_view SYMBOLS = "0123456789ABCDEFGHIJKLMNPQRSTUVWXYZ";

// Parts of words that no randomly drawn seed may hold, in any spelling that LOOKALIKES allows.
constexpr std::string_view BLOCKED =
    "ANAL ANUS ARSE ARYAN ASS BALLS BASTARD BEANER BIATCH BIMB0 BITCH BL0WJ0B B0LL0CK B0NER B00B BUGGER "
    "BUTT CHINK CLIT C0CK C00N CRAP CRIPPLE CUM CUNT DAG0 DAMN DICK DILD0 D0NG D0UCHE DYKE ENEMA ERECT FAG "
    "FART FCK FECK FELCH FELLAT FETISH FUC FUK FUQ FUX G0NAD G00K GRING0 GYPSY HANDJ0B HEIL HENTAI HITLER "
    "H0M0 H0NKY H00KER H0RNY INCEST JAP JERK JIHAD JIZ KIKE KKK KN0B KRAUT KUM KUNT KYS LABIA LESB0 LYNCH "
    "MASTURB MILF M0LEST M0NG M0R0N NAZI NEGR NIG NIPPLE N0NCE NUDE 0RGASM 0RGY PAKI PECKER PED0 PENIS PERV "
    "PHALL PHUK PIMP PISS P00F P00N P00P P0RN PRICK PUBE PUSSY PUTA QUEEF QUEER RAPE RAPIST RECTUM SCAT "
    "SCR0T SCUM SEMEN SEX SHAG SHIT SKANK SLAG SLAVE SLUT SMEGMA SMUT S0D0M SPAZ SPERM SPIC SPUNK STFU SUCK "
    "SUICID TARD TESTICL TIT T0SSER TRANNY TURD TWAT VAGINA VIAGRA VULVA WANK WETBACK WH0RE W0G W0P WTF XXX "
    "1488";
// The first character of each pair can be read as the second.
constexpr std::string_view LOOKALIKES[] = {"1I", "3E", "4A", "5S", "7T", "8B", "VU"};

bool readsAs(char symbol, char letter) {
    return symbol == letter || std::ranges::any_of(LOOKALIKES, [=](std::string_view pair) {
               return pair[0] == symbol && pair[1] == letter;
           });
}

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
    Settings::seedSourceTimestamp = compat::timer::nanoTime() / 100;
    Random generator(Settings::seedSourceTimestamp);
    Settings::seed = drawCleanSeed(generator);
    Settings::seedSet = false;
}

bool BadWordChecker::containsBlockedWord(std::string_view text) {
    const std::string seed = SeedHelper::sanitizeSeedText(text);
    return std::ranges::any_of(compat::split(BLOCKED), [&](std::string_view word) {
        return std::search(seed.begin(), seed.end(), word.begin(), word.end(), readsAs) != seed.end();
    });
}

} // namespace quillmarn
