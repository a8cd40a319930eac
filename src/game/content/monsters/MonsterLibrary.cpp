#include "game/run/monsters/MonsterLibrary.h"

#include "compat/LogManager.h"
#include "game/content/joinFamilies.h"

namespace quillmarn {

// Each list stands at the end of the source that holds its monsters.
MonsterList vadidovaGremlins(), vadidovaLice(), vadidovaSlimes(), vadidovaTradespeople(), vadidovaWildlife();
MonsterList vadidovaElites(), vadidovaDezavuriz(), vadidovaGuardian();
MonsterList cityBandits(), cityPondFolk(), cityWildlife(), cityElites();
MonsterList cityAutomaton(), cityChamp(), cityCollector();

MonsterList beyondLarder(), beyondHearthFolk(), beyondLumber(), beyondElites(), beyondKnives();
MonsterList beyondTwiceCrowned(), beyondFiredogs(), beyondUndertow();
MonsterList endingStokers(), endingHeart();

// clang-format off
static constexpr MonsterList (*FAMILIES[])() = {
    vadidovaGremlins, vadidovaLice, vadidovaSlimes, vadidovaTradespeople, vadidovaWildlife,
    vadidovaElites, vadidovaDezavuriz, vadidovaGuardian,
    cityBandits, cityPondFolk, cityWildlife, cityElites, cityAutomaton, cityChamp, cityCollector,

    beyondLarder, beyondHearthFolk, beyondLumber, beyondElites, beyondKnives,
    beyondTwiceCrowned, beyondFiredogs, beyondUndertow,
    endingStokers, endingHeart,
};
// clang-format on

const MonsterList& MonsterLibrary::all() {
    static const MonsterList monsters = joinFamilies(FAMILIES);
    return monsters;
}

Ref<AbstractMonster> MonsterLibrary::build(std::string_view id, float x, float y) {
    for (const MonsterEntry& entry : all())
        if (id.starts_with(entry.row.id) && id.substr(std::string_view(entry.row.id).size()) == entry.variant)
            return entry.build(x, y);
    compat::LogManager::obtainLogger().logError("UNKNOWN MONSTER: " + std::string(id));
    return nullptr;
}

} // namespace quillmarn
