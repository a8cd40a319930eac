// Plays many runs and tells what went wrong in them. tools/soak builds and starts it, and has the options.
#include "Trial.h"
#include "compat/LogManager.h"
#include "game/base/core/Random.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/vfx/AbstractGameEffect.h"
#include "support/complaints.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <charconv>
#include <cstdlib>
#include <map>
#include <thread>

using namespace quillmarn;
using namespace soak;

namespace {

#if defined(__SANITIZE_ADDRESS__) || !defined(__OPTIMIZE__)
constexpr int SECONDS_FOR_A_RUN = 1200;
#else
constexpr int SECONDS_FOR_A_RUN = 600;
#endif

struct Options {
    int64_t first = 1, runs = 0;
    int jobs = int(std::max(std::thread::hardware_concurrency(), 1u));
    bool listsRuns = false, showsLog = false, checksItself = false;
};

template <class Number> bool readPositive(std::string_view text, Number& number) {
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    return error == std::errc() && end == text.end() && number > 0;
}

std::optional<Options> readOptions(std::vector<std::string_view> words) {
    Options options;
    words.emplace_back(); // stands in for the value that the last option may lack
    for (size_t i = 0; i + 1 < words.size(); ++i) {
        const std::string_view word = words[i];
        if (word == "--list") {
            options.listsRuns = true;
        } else if (word == "--check-itself") {
            options.checksItself = true;
        } else if (word == "--jobs") {
            if (!readPositive(words[++i], options.jobs)) return {};
        } else if (word == "--from" || word == "--replay") {
            if (!readPositive(words[++i], options.first)) return {};
            if (word == "--replay") options.runs = options.showsLog = options.listsRuns = true;
        } else if (!readPositive(word, options.runs)) {
            return {};
        }
    }
    return options.runs > 0 || options.checksItself ? std::optional(options) : std::nullopt;
}

void listUnmet(const std::set<std::string>& unmet) {
    std::map<std::string, std::vector<std::string>> kinds;
    for (const std::string& thing : unmet)
        kinds[thing.substr(0, thing.find(' '))].push_back(thing.substr(thing.find(' ') + 1));
    for (const auto& [kind, ids] : kinds)
        fmt::print("No run met these {}s ({}): {}\n", kind, ids.size(), fmt::join(ids, ", "));
}

bool soakRuns(support::Hands& hands, const Options& options) {
    std::set<std::string> unmet;
    outputOf([&] { unmet = allContent(); });
    int64_t done = 0, failed = 0;
    double seconds = 0;
    const int64_t stride = std::clamp<int64_t>(options.runs / 20, 1, 100);
    const auto judge = [&](int64_t seed, const Outcome& outcome) {
        const Verdict verdict(outcome);
        const std::string run = fmt::format("seed {} ({})", seed, describe(planOf(seed)));
        if (options.showsLog) fmt::print("{}", outcome.output);
        if (options.listsRuns && !verdict.summary.empty()) fmt::print("{}: {}\n", run, verdict.summary);
        if (!verdict.faults.empty()) fmt::print("FAILED {}: {}\n", run, fmt::join(verdict.faults, "; "));
        for (const std::string& thing : verdict.met) unmet.erase(thing);
        failed += !verdict.faults.empty();
        seconds += outcome.seconds;
        if (++done % stride == 0)
            fmt::print("{} of {} played, {} failed, {:.0f} ms each\n", done, options.runs, failed,
                       1000 * seconds / double(done));
    };
    Processes{options.jobs, SECONDS_FOR_A_RUN}.run(
        options.first, options.first + options.runs - 1,
        [&](int64_t seed) { return playAndReport(hands, planOf(seed)); }, judge);
    if (!options.showsLog) listUnmet(unmet);
    fmt::print("{} runs, {} failed\n", done, failed);
    return failed == 0;
}

struct RisingHandEffect final : AbstractGameEffect {
    void update() override {
        for (const auto& card : AbstractDungeon::player->hand.cards) card->targetY = 0;
    }
    void render(SpriteBatch&) override {}
};

// Spoils a short run in each way that the soak has to notice. False if one goes unnoticed.
bool checkItself(support::Hands& hands) {
    static const struct {
        const char* verdict;
        void (*spoil)();
    } CASES[] = {
        {"", // though War Paint draws from the floor's own chance, which no save holds
         [] {
             AbstractDungeon::miscRng->randomLong();
             if (AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode(); room.rewards.empty())
                 room.addGivenRelicReward(RelicLibrary::relicById("War Paint")->createCopy());
         }},
        {"goes another way when it is quit", // as no save tells of the damage
         [] {
             for (const auto& card : AbstractDungeon::player->masterDeck.cards) card->baseDamage = 0;
         }},
        {"crashes", [] { std::abort(); }},
        {"hangs: cannot", [] { Hitbox::isFrozen = [] { return true; }; }},
        {"is lost from the piles",
         [] {
             if (CardGroup& pile = AbstractDungeon::player->discardPile; !pile.isEmpty())
                 pile.cards.pop_back();
         }},
        {"is lost from the piles", // a power may leave the piles only when it is played
         [] {
             static const Ref<AbstractCard> power = CardLibrary::newCardCopy("Inflame");
             CardGroup& pile = AbstractDungeon::player->exhaustPile;
             if (std::erase(pile.cards, power) == 0) pile.cards.push_back(power);
         }},
        {"is lost on its way into the fight", [] { AbstractDungeon::player->drawPile.cards.clear(); }},
        {"lies unseen in the hand",
         [] {
             for (const auto& card : AbstractDungeon::player->hand.cards) card->fadingOut = true;
         }},
        {"is shown in the hand after the fight",
         [] { AbstractDungeon::topLevelEffects.push_back(make<RisingHandEffect>()); }},
        {"stands unseen in the fight",
         [] { AbstractDungeon::monstersInRoom()->monsters.back()->tint.fadeOut(); }},
        {"logs: ERROR", [] { compat::LogManager::obtainLogger().logError("on purpose"); }},
        {"logs: Warning: Missing picture",
         [] { ImageMaster::loadImage("images/" + std::string("nobody.png")); }},
        {"logs: Warning: Missing text", [] { LocalizedStrings::getUIStrings("CampfireUI").TEXT[99]; }},
    };
    bool isSound = true;
    const auto expect = [&](std::string_view wanted, const Outcome& outcome) {
        const std::string found = fmt::to_string(fmt::join(Verdict(outcome).faults, "; "));
        fmt::print("Expected \"{}\", found \"{}\"\n", wanted, found);
        isSound &= wanted.empty() ? found.empty() : found.find(wanted) != found.npos;
    };
    Processes{2, SECONDS_FOR_A_RUN}.run(
        0, std::ssize(CASES) - 1,
        [&](int64_t i) { return playAndReport(hands, {.quitsAtEverySave = true}, CASES[i].spoil); },
        [&](int64_t i, const Outcome& outcome) { expect(CASES[i].verdict, outcome); });
    const auto spin = [] {
        for (;;) std::this_thread::yield();
    };
    Processes{.secondsForEach = 1}.run(
        1, 1, [&](int64_t) { return playAndReport(hands, {}, spin); },
        [&](int64_t, const Outcome& outcome) { expect("hangs: its time is up", outcome); });
    return isSound;
}

} // namespace

int main(int count, char** words) {
    const std::optional<Options> options = readOptions({words + 1, words + count});
    if (!options) {
        fmt::print(stderr, "Usage: tools/soak RUNS [--sanitize] [--from SEED] [--jobs COUNT] [--list]\n"
                           "       tools/soak --replay SEED [--sanitize]\n");
        return 2;
    }
    // The log of the start is kept off the terminal, and is judged like that of a run.
    std::optional<support::Hands> hands;
    const std::vector<std::string> complaints = support::complaintsIn(outputOf([&] { hands.emplace(); }));
    for (const std::string& complaint : complaints) fmt::print("FAILED the start: {}\n", complaint);
    const bool isSound = options->checksItself ? checkItself(*hands) : soakRuns(*hands, *options);
    outputOf([&] { hands.reset(); });
    return isSound && complaints.empty() ? 0 : 1;
}
