#include "game/run/daily/ModHelper.h"

#include <algorithm>

#include "compat/Random.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

using enum AbstractDailyMod::Table;

// All modifiers. Their order decides which ones a day has.
constexpr AbstractDailyMod MODS[] = {
    {"Cursed Run", FIRST},
    {"Draft", FIRST},
    {"Heirloom", FIRST},
    {"SealedDeck", FIRST},
    {"Insanity", FIRST},
    {"Specialized", FIRST},
    {"Allstar", FIRST},
    {"Shiny", FIRST},
    {"Chimera", FIRST},

    {"Diverse", SECOND},
    {"Flight", SECOND},
    {"Green Cards", SECOND, PlayerClass::THE_SILENT},
    {"Blue Cards", SECOND, PlayerClass::DEFECT},
    {"Time Dilation", SECOND},
    {"Uncertain Future", SECOND},
    {"ControlledChaos", SECOND},
    {"Purple Cards", SECOND, PlayerClass::WATCHER},
    {"Colorless Cards", SECOND},
    {"Red Cards", SECOND, PlayerClass::ZEZAZUZI},
    {"Vintage", SECOND},
    {"Hoarder", SECOND},

    {"Midas", THIRD},
    {"Elite Swarm", THIRD},
    {"Lethality", THIRD},
    {"Binary", THIRD},
    {"Night Terrors", THIRD},
    {"Terminal", THIRD},
    {"DeadlyEvents", THIRD},

    {"Brewmaster", EXTRA},
    {"MonsterHunter", EXTRA},
};

// What two modifiers do as a turn begins: nothing. "Careless" is not in MODS, and so never active.
struct Careless {
    static void queueCombatStartAction() {}
};
struct ControlledChaos {
    static void queueCombatStartAction() {}
};

} // namespace

TextureRef AbstractDailyMod::loadImage() const {
    return ImageMaster::loadImage(std::string("images/ui/run_mods/") + id + ".png");
}

std::span<const AbstractDailyMod> ModHelper::allMods() { return MODS; }

const AbstractDailyMod* ModHelper::modById(std::string_view id) {
    const AbstractDailyMod* const mod = std::ranges::find(MODS, id, &AbstractDailyMod::id);
    return mod == std::end(MODS) ? nullptr : mod;
}

std::vector<std::string> ModHelper::modsOfSeed(int64_t seed, PlayerClass character) {
    std::vector<std::string> ids;
    for (const auto table : {FIRST, SECOND, THIRD}) {
        std::vector<const char*> candidates;
        for (const AbstractDailyMod& mod : MODS)
            if (mod.table == table && mod.restrictedClass != character) candidates.push_back(mod.id);
        compat::Collections::shuffle(candidates, compat::util::Random(int32_t(seed / 5)));
        ids.emplace_back(candidates.at(size_t((seed % 5 + 5) % 5)));
    }
    return ids;
}

void ModHelper::setMods(const std::vector<std::string>& ids) {
    clearActiveMods();
    for (const std::string& id : ids)
        if (modById(id) && !isModActive(id)) activeMods.push_back(id);
}

void ModHelper::activateModsFromSeed(int64_t seed, PlayerClass character) {
    setMods(modsOfSeed(seed, character));
}

bool ModHelper::isModActive(std::string_view id) {
    return std::ranges::find(activeMods, id) != activeMods.end();
}

void ModHelper::actAsTurnBegins(bool isFirstOfFight) {
    if (isModActive("Careless")) Careless::queueCombatStartAction();
    if (!isModActive("ControlledChaos")) return;
    ControlledChaos::queueCombatStartAction();
    if (!isFirstOfFight) AbstractDungeon::player->hand.refreshAllValues();
}

} // namespace quillmarn
