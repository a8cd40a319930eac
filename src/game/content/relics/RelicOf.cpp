#include "game/content/relics/RelicOf.h"

#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"

namespace quillmarn {

bool RelicVerbs::isBossFight() {
    return std::ranges::any_of(monsters(),
                               [](const auto& monster) { return monster->kind == EnemyType::BOSS; });
}

void RelicVerbs::showAbove(AbstractCreature* creature) {
    queueLast<RelicAboveCreatureAction>(creature, this);
}

void RelicVerbs::showAboveFirst(AbstractCreature* creature) {
    queueFirst<RelicAboveCreatureAction>(creature, this);
}

void RelicVerbs::announce() {
    startLongGlow();
    showAbove();
}

void RelicVerbs::announceFirst() {
    startLongGlow();
    showAboveFirst();
}

void RelicVerbs::pulseIf(bool isDue) {
    pulsing = isDue;
    if (isDue) startLongGlow();
}

void RelicVerbs::chimeWhenTapped(const char* sound, float lowestPitch, float highestPitch) {
    if (!hitbox.hovered || !InputHelper::justClickedLeft) return;
    Services::sound->playWithPitchOffset(sound,
                                         engine::MathUtils::randomFloatBetween(lowestPitch, highestPitch));
    startLongGlow();
}

// Clamps the counter first, since a saved one may be any number.
bool RelicVerbs::countTo(int period) {
    counter = (std::clamp(counter, 0, period - 1) + 1) % period;
    return counter == 0;
}

bool RelicVerbs::canAppearOutsideShops() const {
    return AbstractRelic::canAppearNow() && !AbstractDungeon::currentRoom<ShopRoom>();
}

void RelicVerbs::showRewards(const std::string& title) {
    room().rewardScreenShown = true; // or the screen would add cards, as after a fight
    AbstractDungeon::combatRewardScreen->openLabelled(title);
    room().proceedDelay = 0;
}

void FewUses::assignCounter(int left) {
    counter = left > 0 ? std::min(left, row.counter) : -2;
    left > 0 ? refreshDescription() : markSpent();
}

std::string FewUses::composeDescription() const {
    return fillIn(strings.DESCRIPTIONS[counter == 1 && row.counter > 1], {{"n", counter}});
}

bool FewUses::useOne() {
    if (counter <= 0) return false;
    startLongGlow();
    assignCounter(counter - 1);
    return true;
}

} // namespace quillmarn
