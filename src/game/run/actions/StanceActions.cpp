#include "game/run/actions/StanceActions.h"

#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/stances/AbstractStance.h"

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
