#include "game/actions/StanceActions.h"

#include "game/actions/GameActionManager.h"
#include "game/cards/AbstractCard.h"
#include "game/characters/AbstractPlayer.h"
#include "game/core/Settings.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/powers/AbstractPower.h"
#include "game/relics/AbstractRelic.h"
#include "game/stances/AbstractStance.h"

namespace quillmarn {

ChangeStanceAction::ChangeStanceAction(std::string stanceId)
    : AbstractGameAction(ActionType::SPECIAL, Settings::ACTION_DURATION_FAST), stanceId(std::move(stanceId)) {
}

// Powers and relics hear of the change before it happens.
void ChangeStanceAction::act() {
    AbstractPlayer& player = *AbstractDungeon::player;
    if (Settings::fastMode) isDone = true;
    if (player.holdsPower("CannotChangeStancePower")) {
        isDone = true;
        return;
    }
    const Ref<AbstractStance> before = player.stance;
    const Ref<AbstractStance> after =
        before->id == stanceId ? before : AbstractStance::getStanceFromName(stanceId);
    if (after && after != before) {
        walk(player.powers, [&](AbstractPower& power) { power.whenStanceChanges(*before, *after); });
        walk(player.relics, [&](AbstractRelic& relic) { relic.reactToStanceChanged(*before, *after); });
        before->reactToLeft();
        player.stance = after;
        after->reactToEntered();
        ++AbstractDungeon::actionManager->stanceCounts[stanceId];
        player.notifyCardsOfStanceChange();
        walk(player.discardPile.cards, [&](AbstractCard& card) { card.stanceChangedNotice(*after); });
        player.reactToStance(stanceId);
    }
    AbstractDungeon::refreshOrbsAndMonsters();
}

} // namespace quillmarn
