#include "support/FightScript.h"

#include "compat/Text.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/stances/AbstractStance.h"

#include <fmt/format.h>

#include <stdexcept>

using namespace quillmarn;

namespace support {

Names namesIn(std::string_view list, std::string_view delimiter) {
    Names names;
    for (std::string_view name : compat::split(list, delimiter))
        names.emplace_back(name.substr(name.starts_with(' ')));
    return names;
}

constexpr int HP = 200;

static Names factsOf(const Fight& fight) {
    const AbstractPlayer& player = fight.player();
    Names facts{fmt::format("dealt {}", HP - fight.monster().currentHp),
                fmt::format("hurt {}", player.maxHp - player.currentHp),
                fmt::format("block {}", player.block), fmt::format("energy {}", fight.energy()),
                fmt::format("enemy Strength {}", fight.monster().amountOf<StrengthPower>())};
    for (const auto& [name, pile] : {std::pair{"hand", &player.hand},
                                     {"draw", &player.drawPile},
                                     {"discard", &player.discardPile},
                                     {"exhausted", &player.exhaustPile}}) {
        facts.emplace_back(name);
        for (const std::string& id : pile->idListWithUpgrades()) facts.back() += ' ' + id;
    }
    facts.push_back("stance " + player.stance->id);
    facts.emplace_back("orbs");
    for (const auto& orb : player.orbs) facts.back() += ' ' + std::string(orb->id);
    for (const auto& power : player.powers) facts.push_back(fmt::format("{} {}", power->id, power->amount));
    for (const auto& power : fight.monster().powers)
        facts.push_back(fmt::format("enemy {} {}", power->id, power->amount));
    return facts;
}

// After every step, the cards that glow are those that can be played.
static void checkWhatIsShown(const Fight& fight, const std::string& step) {
    if (AbstractDungeon::isScreenUp || fight.room().isBattleOver()) return;
    for (const auto& card : fight.player().hand.cards)
        if (card->isGlowing != card->checkUsable(&fight.player(), nullptr))
            throw std::logic_error(card->cardId + " glows wrongly after " + step);
}

Names playScript(Fight& fight, std::string_view steps) {
    fight.monster().currentHp = fight.monster().maxHp = HP;
    for (const std::string& step : namesIn(steps)) {
        if (step == "end") {
            fight.endTurn();
        } else if (step.starts_with('>')) {
            fight.choose(namesIn(step, ">"));
        } else if (step.starts_with('!')) {
            PotionHelper::potionById(step.substr(1))->applyPotionEffect(&fight.monster());
            fight.settle();
        } else {
            fight.play(step);
        }
        checkWhatIsShown(fight, step);
    }
    return factsOf(fight);
}

} // namespace support
