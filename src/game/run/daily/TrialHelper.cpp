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

// Every other line of the custom run screen is listed as it is.
const NamedTrial SPECIAL_LINES[] = {
    {"Daily Mods", RANDOM_MODS}, {"Praise Snecko", SNECKO},  {"Inception", UNCEASING_TOP},
    {"My True Form", FORMS},     {"One Hit Wonder", ONE_HP}, {"Starter Deck", NO_CARD_DROPS},
};

void append(AbstractTrial::Ids& ids, const AbstractTrial::Ids& more) {
    ids.insert(ids.end(), more.begin(), more.end());
}

void add(AbstractTrial& trial, const AbstractTrial& more) {
    append(trial.dailyModIds, more.dailyModIds);
    append(trial.extraStartingRelicIds, more.extraStartingRelicIds);
    append(trial.extraStartingCardIds, more.extraStartingCardIds);
    trial.useRandomDailyMods |= more.useRandomDailyMods;
    trial.keepStarterRelics &= more.keepStarterRelics;
    trial.keepStarterCards &= more.keepStarterCards;
    if (more.maxHpOverride > 0) trial.maxHpOverride = more.maxHpOverride;
}

} // namespace

std::unique_ptr<AbstractTrial> TrialHelper::trialForSeed(std::string_view text) {
    for (const auto& [word, trial] : CODE_WORDS)
        if (SeedHelper::sanitizeSeedText(word) == text) return std::make_unique<AbstractTrial>(trial);
    return nullptr;
}

std::unique_ptr<AbstractTrial> TrialHelper::customTrial(const AbstractTrial::Ids& chosen) {
    auto trial = std::make_unique<AbstractTrial>();
    for (const std::string& id : chosen) {
        const NamedTrial* const special = std::ranges::find(SPECIAL_LINES, id, &NamedTrial::name);
        add(*trial, special != std::end(SPECIAL_LINES) ? special->trial : AbstractTrial{.dailyModIds = {id}});
    }
    return trial;
}

} // namespace quillmarn
