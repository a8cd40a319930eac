#include "game/run/daily/TrialHelper.h"

#include "game/run/daily/SeedHelper.h"

namespace quillmarn {

namespace {

struct NamedTrial {
    std::string_view name;
    AbstractTrial trial;
};

const AbstractTrial RANDOM_MODS{.useRandomDailyMods = true},
    NO_CARD_DROPS{.dailyModIds = {"Binary"}, .extraStartingRelicIds = {"Busted Crown"}},
    UNCEASING_TOP{.keepStarterRelics = false, .extraStartingRelicIds = {"Unceasing Top"}},
    SNECKO{.keepStarterRelics = false, .extraStartingRelicIds = {"Deriri Ruz"}},
    FORMS{.extraStartingCardIds = {"Demon Form", "Wraith Form v2", "Echo Form", "DevaForm"}},
    ONE_HP{.maxHpOverride = 1};

const NamedTrial CODE_WORDS[] = {
    {"PickSundry", RANDOM_MODS},
    {"SunupRule", RANDOM_MODS},
    {"PlainHandle", NO_CARD_DROPS},
    {"Whirligig", UNCEASING_TOP},
    {"Dwindler", {.dailyModIds = {"Night Terrors", "Terminal"}}},
    {"HonorLizards", SNECKO},
    {"DawdleDawdle", {.dailyModIds = {"Time Dilation"}}},
    {"InnerGuise", FORMS},
    {"Pluck", {.dailyModIds = {"Draft"}, .keepStarterCards = false}},
    {"HugePluck", {.dailyModIds = {"Diverse", "Draft"}, .keepStarterCards = false}},
    {"1TapMarvel", ONE_HP},
    {"ExtraHand", {.dailyModIds = {"Hoarder"}}},
    {"Hexxed", {.dailyModIds = {"Cursed Run"}}},
};

const NamedTrial SPECIAL_LINES[] = {
    {"Daily Mods", RANDOM_MODS}, {"Praise Snecko", SNECKO},  {"Inception", UNCEASING_TOP},
    {"My True Form", FORMS},     {"One Hit Wonder", ONE_HP}, {"Starter Deck", NO_CARD_DROPS},
};

} // namespace

std::unique_ptr<AbstractTrial> TrialHelper::trialForSeed(std::string_view text) {
    for (const auto& [word, trial] : CODE_WORDS)
        if (SeedHelper::sanitizeSeedText(word) == text) return std::make_unique<AbstractTrial>(trial);
    return nullptr;
}

const AbstractTrial* TrialHelper::trialOfLine(std::string_view id) {
    const NamedTrial* const line = std::ranges::find(SPECIAL_LINES, id, &NamedTrial::name);
    return line == std::end(SPECIAL_LINES) ? nullptr : &line->trial;
}

} // namespace quillmarn
