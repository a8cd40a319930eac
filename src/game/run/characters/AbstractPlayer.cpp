#include "game/run/characters/AbstractPlayer.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/CurrentRun.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/HandInput.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

using engine::MathUtils;

// ---- as a run starts

AbstractPlayer::AbstractPlayer(const CharacterRow& newCharacter, std::string newName)
    : character(newCharacter), chosenClass(character.playerClass),
      title(LocalizedStrings::getUIStrings("AbstractPlayer").TEXT[character.titleText]),
      stance(make<NeutralStance>()), handInput(std::make_unique<HandInput>(*this)) {
    name = std::move(newName);
    isPlayer = true;
    currentHp = maxHp = startingMaxHp = character.maxHp;
    gold = displayedGold = CharacterRow::STARTING_GOLD;

    const auto has = ModHelper::isModActive;
    const bool borrowsBlueCards = has("Diverse") || has("Chimera") || has("Blue Cards");
    masterMaxOrbs = std::max(character.orbSlots, borrowsBlueCards ? 1 : 0);

    const float scale = Settings::scale;
    const auto& box = character.hitbox;
    hitboxOffsetX = box.x * scale;
    hitboxOffsetY = box.y * scale;
    hitboxWidth = box.width * (Settings::isMobile ? 1.17f : 1) * scale;
    hitboxHeight = box.height * Settings::renderScale; // the scale at which the body is drawn
    hitbox.resize(hitboxWidth, hitboxHeight);
    moveTo(float(Settings::screenWidth) / 4 + character.shiftX * scale,
           AbstractDungeon::floorY() + character.shiftY * scale);
    refreshHealthBarTarget();
}

AbstractPlayer::~AbstractPlayer() = default;

void AbstractPlayer::init() {
    setPotionSlots(AbstractDungeon::ascensionLevel > 10 ? 2 : 3);
    if (chosenClass != PlayerClass::WATCHER) UnlockTracker::noteRelicSeen(character.relic);
    for (const std::string& relicId : listStartingRelics()) {
        RelicLibrary::relicById(relicId)->createCopy()->placeInRelicBarReplacing(*this, int(relics.size()),
                                                                                 false);
        AbstractDungeon::relicsToRemoveOnStart.push_back(relicId);
    }
}

std::vector<std::string> AbstractPlayer::listStartingRelics() const {
    std::vector<std::string> ids{character.relic};
    if (ModHelper::isModActive("Cursed Run")) ids = {"Cursed Key", "Darkstone Periapt", "Du-Vu Doll"};
    if (ModHelper::isModActive("ControlledChaos")) ids.emplace_back("Frozen Eye");
    return ids;
}

std::vector<std::string> AbstractPlayer::listStartingDeck() const {
    std::vector<std::string> ids;
    for (const auto& [count, cardId] : character.deck) ids.insert(ids.end(), count, cardId);
    return ids;
}

void AbstractPlayer::assembleStartingDeck() {
    const auto has = ModHelper::isModActive;
    const auto add = [this](const AbstractCard& card) { masterDeck.putOnTop(card.freshCopy()); };
    const int burdens = masterDeck.cardCount(); // a high ascension level has already added a curse
    if (has("Chimera")) {
        for (const char* id : {"Bash", "Survivor", "Zap", "Eruption", "Strike_R", "Strike_G", "Strike_B",
                               "Defend_R", "Defend_G", "Defend_P"})
            add(*CardLibrary::cardById(id));
    }
    for (int i = 0; i < 50 && has("Insanity"); ++i)
        if (const AbstractCard* card = AbstractDungeon::rollCardFromPools()) add(*card);
    if (has("Shiny"))
        for (const auto& card : AbstractDungeon::rarePoolAsGroup().cards) masterDeck.putOnTop(card);
    // Cards from a modifier replace the character's own. With Draft and SealedDeck the deck is chosen later.
    if (masterDeck.cardCount() == burdens && !has("Draft") && !has("SealedDeck"))
        for (const std::string& id : listStartingDeck()) add(*CardLibrary::cardById(id));
    for (const auto& card : masterDeck.cards) UnlockTracker::noteCardSeen(card->cardId);
}

void AbstractPlayer::fillCardPool(std::vector<Ref<AbstractCard>>& pool) const {
    CardLibrary::addCardsToPool(character.cardColor, pool);
    constexpr std::pair<const char*, CardColor> MODS[] = {{"Red Cards", CardColor::RED},
                                                          {"Green Cards", CardColor::GREEN},
                                                          {"Blue Cards", CardColor::BLUE},
                                                          {"Purple Cards", CardColor::PURPLE}};
    for (const auto& [mod, color] : MODS) {
        // "Purple Cards" gives the Vuzudiz its own cards a second time.
        const bool isOwn = color == character.cardColor && color != CardColor::PURPLE;
        if (!isOwn && ModHelper::isModActive(mod)) CardLibrary::addCardsToPool(color, pool);
    }
}

// ---- about the character

std::string AbstractPlayer::displayName() const { return character.localizedName().NAMES[0]; }

Ref<AbstractCard> AbstractPlayer::signatureStarterCard() const {
    return CardLibrary::newCardCopy(character.signatureCard);
}

std::shared_ptr<Prefs> AbstractPlayer::characterPrefs() const {
    if (!prefs) prefs = SaveHelper::getPrefs(character.prefsName);
    return prefs;
}

const CharStat& AbstractPlayer::statsRecord() { return charStat ? *charStat : createStats(); }
const CharStat& AbstractPlayer::createStats() { return *(charStat = std::make_unique<CharStat>(*this)); }

int AbstractPlayer::unlockedItemCount() const { return UnlockTracker::unlockedItemCount(chosenClass); }
int AbstractPlayer::seenCardCount() const { return CardLibrary::seenCount(character.cardColor); }
int AbstractPlayer::colourCardCount() const {
    return int(CardLibrary::cardsOfColor(character.cardColor).size());
}

void AbstractPlayer::playSelectionFlourish() const {
    const float range = chosenClass == PlayerClass::WATCHER ? 0.15f : 0.2f;
    Services::sound->playWithPitchOffset(character.selectionSound,
                                         MathUtils::randomFloatBetween(-range, range));
    Services::screenShake->shake(ScreenShake::ShakeIntensity::MED, ScreenShake::ShakeDur::SHORT,
                                 chosenClass == PlayerClass::ZEZAZUZI);
}

bool AbstractPlayer::hasRemovableCurse() const {
    return std::ranges::any_of(masterDeck.cards, [](const auto& card) {
        return card->type == CardType::CURSE && card->canLeaveDeck();
    });
}

// ---- frame

void AbstractPlayer::updateOwnedThings() {
    if (cardInUse) cardInUse->frameUpdate();
    limbo.updateAll();
    exhaustPile.updateAll();
    walk(powers, [](AbstractPower& power) { power.tickEachFrame(); });
    for (const auto& orb : orbs) orb->update();
    stance->updateStance();
}

void AbstractPlayer::updateCombatInput() {
    handInput->updateControllerFocus();
    hitbox.update();
    healthHitbox.update();
    stepBars();
    scanPowers();
    fadeTargetReticle();
    tint.update();
    if (AbstractDungeon::roomOfCurrentNode()->phase != RoomPhase::EVENT)
        for (const auto& orb : orbs) orb->updateAnimation();
    updateEscape();
}

void AbstractPlayer::releaseCard() { handInput->releaseCard(); }

void AbstractPlayer::updateEscape() {
    if (escapeTimer == 0) return;
    const float delta = engine::Engine::graphics->frameDelta();
    escapeTimer -= delta;
    drawX += delta * (flipX ? -400 : 500) * Settings::scale;
    if (escapeTimer > 0) return;
    escapeTimer = 0;
    flipX = escaping = false;
    AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    if (!room.battleOver) room.endBattle();
}

// ---- gifts

bool AbstractPlayer::hasFullBelly() const { return Settings::isEndless && holdsBlight("FullBelly"); }

int AbstractPlayer::healingOf(int amount) const {
    if (hasFullBelly() && amount > 0) amount = std::max(amount / 2, 1);
    for (const auto& relic : relics) amount = relic->adjustHealAmount(amount);
    return amount;
}

int AbstractPlayer::maxHpGainOf(int amount) const { return hasFullBelly() ? 0 : amount; }
int AbstractPlayer::goldGainOf(int amount) const { return holdsRelic("Ectoplasm") ? 0 : amount; }

// ---- gold

void AbstractPlayer::spendGold(int amount) {
    if (AbstractDungeon::currentRoom<ShopRoom>())
        walk(relics, [](AbstractRelic& relic) { relic.reactToGoldSpent(); });
    else if (!AbstractDungeon::inCombat())
        Services::sound->play("EVENT_PURCHASE");
    AbstractCreature::spendGold(amount);
    if (amount > 0) walk(relics, [](AbstractRelic& relic) { relic.reactToGoldLost(); });
}

void AbstractPlayer::addGold(int amount) {
    if (AbstractRelic* ectoplasm = findRelic("Ectoplasm")) {
        ectoplasm->startLongGlow();
        return;
    }
    AbstractCreature::addGold(amount);
    if (amount <= 0) return;
    CurrentRun::goldGained += amount;
    walk(relics, [](AbstractRelic& relic) { relic.reactToGoldGained(); });
}

} // namespace quillmarn
