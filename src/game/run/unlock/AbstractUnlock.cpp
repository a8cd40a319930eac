#include "game/run/unlock/AbstractUnlock.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

AbstractUnlock::AbstractUnlock(const AbstractCard& original)
    : key(original.cardId), type(UnlockType::CARD), card(original.freshCopy()) {}

AbstractUnlock::AbstractUnlock(const AbstractRelic& original)
    : key(original.relicId), type(UnlockType::RELIC), relic(original.createCopy()) {}

AbstractUnlock::AbstractUnlock(PlayerClass playerClass)
    : key(UnlockTracker::keyOf(playerClass)), type(UnlockType::CHARACTER),
      player(createCharacter(playerClass, "")) {}

AbstractUnlock::~AbstractUnlock() = default;

void AbstractUnlock::prepareCharacterPreview() {
    player->drawX = onScreenX(0.5f) - scaled(20);
    player->drawY = onScreenY(0.5f) - scaled(118);
}

} // namespace quillmarn
