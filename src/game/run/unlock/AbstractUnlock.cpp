#include "game/run/unlock/AbstractUnlock.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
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

AbstractUnlock::AbstractUnlock(std::string key, UnlockType type) : key(std::move(key)), type(type) {}

AbstractUnlock::~AbstractUnlock() = default;

void AbstractUnlock::prepareCharacterPreview() {
    player->drawX = onScreenX(0.5f) - scaled(20);
    player->drawY = onScreenY(0.5f) - scaled(118);
}

void AbstractUnlock::onShownInUnlockScreen(SpriteBatch& batch) const {
    const auto drawName = [&](const std::string& name, float x, float below) {
        FontHelper::drawTextCenteredAtScale(batch, FontHelper::buttonLabelFont, name, x,
                                            onScreenY(0.5f) - scaled(below), Settings::GOLD_COLOR, 1.2f);
    };
    if (relic) drawName(relic->name, relic->currentX, 150);
    if (!player) return;
    drawName(player->displayName(), onScreenX(0.5f), 180);
    std::string story = player->character.localizedName().TEXT[0];
    for (size_t at = 0; (at = story.find(" NL ", at)) != story.npos;) {
        story[at] = '\n';
        story.erase(at + 1, 3);
    }
    FontHelper::drawWrappedTextCenteredMiddle(batch, FontHelper::charDescFont, story,
                                              onScreenX(0.5f) - scaled(700), onScreenY(0.5f) - scaled(270),
                                              scaled(1400), Settings::CREAM_COLOR);
}

} // namespace quillmarn
