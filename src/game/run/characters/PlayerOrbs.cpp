// The ring of orbs: filled places in front, free ones behind them.
#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/OrbActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr int MOST_PLACES = 10;

bool isFree(const Ref<AbstractOrb>& orb) { return orb->is<EmptyOrbSlot>(); }

} // namespace

int AbstractPlayer::countFilledOrbs() const { return int(std::ranges::find_if(orbs, isFree) - orbs.begin()); }

void AbstractPlayer::placeOrbs() {
    for (int i = 0; const auto& orb : orbs) orb->moveToSlot(i++, maxOrbs);
}

// ---- in and out

void AbstractPlayer::slotInOrb(Ref<AbstractOrb> orb) {
    if (maxOrbs <= 0) return think(tipText(4));
    if (holdsRelic("Dark Core") && !orb->is<Dark>()) orb = make<Dark>();
    if (!hasEmptyOrbSlot()) { // the front orb makes room first
        queueFirst<ChannelAction>(orb);
        queueFirst<EvokeOrbAction>(1);
        queueFirst<AnimateOrbAction>(1);
        return;
    }

    const int place = countFilledOrbs();
    orb->currentX = orbs[place]->currentX;
    orb->currentY = orbs[place]->currentY;
    if (inspectHitbox == &orbs[place]->hitbox) inspectHitbox = &orb->hitbox;
    orbs[place] = orb;
    orb->moveToSlot(place, maxOrbs);
    orb->playChannelSound();
    walk(powers, [&](AbstractPower& power) { power.whenOrbChanneled(*orb); });
    GameActionManager& actions = *AbstractDungeon::actionManager;
    actions.orbsChanneledThisCombat.push_back(orb);
    actions.orbsChanneledThisTurn.push_back(orb);
    if (std::ranges::count_if(actions.orbsChanneledThisTurn, &AbstractOrb::is<Plasma>) == 9)
        UnlockTracker::grantAchievement("NEON");
    orb->refreshDescription();
}

void AbstractPlayer::evokeFrontOrb() {
    if (!hasFrontOrb()) return;
    evokeFrontOrbKeeping();
    removeFrontOrb();
}

void AbstractPlayer::evokeFrontOrbKeeping() {
    if (const Ref<AbstractOrb> front = hasFrontOrb() ? orbs.front() : nullptr) front->reactToEvoke();
}

void AbstractPlayer::removeFrontOrb() {
    if (!hasFrontOrb()) return;
    const Ref<AbstractOrb> freed = make<EmptyOrbSlot>();
    freed->currentX = orbs.front()->currentX;
    freed->currentY = orbs.front()->currentY;
    orbs.erase(orbs.begin());
    orbs.push_back(freed);
    placeOrbs();
}

void AbstractPlayer::orbEffectAt(int index) {
    if (index < int(orbs.size())) orbs[index]->playEvokeEffect();
}

// ---- places

void AbstractPlayer::addOrbSlots(int count, bool playSound) {
    if (maxOrbs >= MOST_PLACES) return think(tipText(3));
    if (playSound) Services::sound->playWithPitchVariation("ORB_SLOT_GAIN", 0.1f);
    maxOrbs = std::min(maxOrbs + count, MOST_PLACES);
    while (int(orbs.size()) < maxOrbs) orbs.push_back(make<EmptyOrbSlot>());
    placeOrbs();
}

void AbstractPlayer::removeOrbSlots(int count) {
    maxOrbs = std::max(maxOrbs - count, 0);
    for (; int(orbs.size()) > maxOrbs; orbs.pop_back())
        if (inspectHitbox == &orbs.back()->hitbox) inspectHitbox = nullptr;
    placeOrbs();
}

void AbstractPlayer::triggerOrbsAtTurnStart() {
    walk(orbs, [](AbstractOrb& orb) { orb.reactToTurnStart(); });
    if (hasFrontOrb() && holdsRelic("Cables")) orbs.front()->reactToTurnStart();
}

} // namespace quillmarn
