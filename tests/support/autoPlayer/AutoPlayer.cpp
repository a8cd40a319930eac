#include "engine/Input_Keys.h"
#include "game/base/core/RunFlags.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/ui/panels/PilePanel.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/hud/GameSavedEffect.h"
#include "support/autoPlayer/table.h"

namespace support {

namespace {

constexpr int HELPED_HP = 1000, LAST_TURN = 100;
constexpr float CALM_SECONDS = 0.5f, SECONDS_FOR_A_ROOM = 3 * 3600;

int copiesInDeck(const std::string& id) {
    return int(std::ranges::count(
        player().masterDeck.cards, id, [](const auto& card) -> auto& { return card->cardId; }));
}

bool isSomethingOnItsWay() {
    const auto bringsCard = [](const auto& effect) { return dynamic_cast<ObtainCardEffect*>(effect.get()); };
    return !player().allRelicsPlaced() || std::ranges::any_of(Dungeon::topLevelEffects, bringsCard) ||
           std::ranges::any_of(Dungeon::effectList, bringsCard);
}

} // namespace

AutoPlayer::AutoPlayer(Hands& hands, const Plan& plan) : plan(plan), hands(hands) {
    hands.driver.frameLength = plan.frameLength;
    hands.afterFrame = [this] { afterFrame(); };
    beginAfterSave();
}

AutoPlayer::~AutoPlayer() {
    hands.afterFrame = nullptr;
    Hands::finishWriting();
    SilentAudio::played.clear();
    SilentAudio::sounding.clear();
}

Journal AutoPlayer::play() {
    try {
        signIn();
        embark();
        climb();
        returnToTitle();
    } catch (const Fault& fault) {
        throw Fault(fmt::format("{} ({})", fault.what(), whereabouts()));
    }
    return journal;
}

void AutoPlayer::climb() {
    while (!hasEnded()) {
        if (visit.seconds > SECONDS_FOR_A_ROOM) throw Fault("hangs: cannot leave the room");
        if (!Game::dungeon) {
            hands.tapAway("get past the act's title", Hitbox(0, 0, onScreenX(1), onScreenY(1)));
        } else if (isGameBusy()) {
            hands.driver.frames();
        } else if (hasNewSave && Dungeon::screen != CurrentScreen::FTUE) {
            if (!dueCards.empty()) throw Fault(dueCards.front().id + " is lost on its way into the deck");
            if (plan.quitsAtEverySave && Dungeon::screen != CurrentScreen::NO_INTERACT) quitAndContinue();
            hasNewSave = false;
            ++saves;
            beginAfterSave();
        } else {
            step();
        }
    }
    journal.noteState();
    if (plan.isHelped && player().dead && !journal.gaveUp) throw Fault("has died in spite of the help");
}

bool AutoPlayer::isGameBusy() const {
    if (Dungeon::isFadingIn || Dungeon::isFadingOut || Game::screenTimer > 0) return true;
    return !plan.isRestless && !Dungeon::inCombat() && calm < CALM_SECONDS;
}

// Makes one decision and carries it out, or waits a frame when there is nothing to decide.
void AutoPlayer::step() {
    using enum CurrentScreen;
    if (Game::isPopupOpen) return hands.driver.press(engine::Input_Keys::ESCAPE);
    if (Dungeon::screen == FTUE) return hands.tap(middleOf(Dungeon::ftue->wayOn()));
    if (plan.isRestless && oneIn(40, WHIM)) return fidget();
    if (std::exchange(hasHurried, false)) {
        // Hasty presses may have opened a menu or picked a card. A tap aside puts that away again.
        hands.look();
        // Aiming a potion ends when the pointer leaves the field.
        if (Dungeon::topPanel->potionPopUp->targetMode) hands.pointAt({1, 1});
        return hands.tap({1, onScreenY(0.5f)});
    }
    // Most steps in a fight only wait for a frame, so fewer of them may turn into hasty presses.
    const bool isFighting = Dungeon::inCombat() && Dungeon::screen == NONE;
    if (plan.hasQuickHands && dueCards.empty() && oneIn(isFighting ? 100 : 10, HASTE)) return hurry();
    if (plan.holdsOddThings && hasNewView())
        return void(hands.driver.frames(int((SightWatch::PATIENCE + 0.5f) / plan.frameLength)));
    if (Dungeon::screen == NONE && isWornOut()) {
        journal.gaveUp = true;
        return leaveBySettings(Settings::isCounted() ? "Abandon" : "Abandon Uncounted");
    }
    switch (Dungeon::screen) {
    case NONE: return Dungeon::inCombat() ? fight() : visitRoom();
    case MAP: return chooseWay();
    case COMBAT_REWARD: return takeReward();
    case SHOP: return shop();
    case HAND_SELECT: return chooseFromHand();
    case GRID: return chooseFromGrid();
    case CARD_REWARD: return chooseOfferedCard();
    case BOSS_REWARD: return chooseBossRelic();
    case DOOR_UNLOCK:
    case NO_INTERACT: return hands.tap({onScreenX(0.5f), onScreenY(0.5f)});
    default: return goBack();
    }
}

bool AutoPlayer::isWornOut() const {
    return Dungeon::actNum > plan.lastAct ||
           (!plan.isHelped && Dungeon::inCombat() && GameActionManager::turn > LAST_TURN);
}

void AutoPlayer::fidget() {
    const TopPanel& bar = *Dungeon::topPanel;
    const OverlayMenu& overlay = *Dungeon::overlayMenu;
    std::vector boxes{&bar.map.hitbox, &bar.deck.hitbox, &bar.settings.hitbox};
    if (Dungeon::inCombat() && !Dungeon::isScreenUp)
        boxes.insert(boxes.end(), {&overlay.drawPilePanel->hitbox, &overlay.discardPilePanel->hitbox});
    if (!overlay.cancelButton->isHidden) boxes.push_back(&overlay.cancelButton->hitbox);
    hands.tap(middleOf(*anyOf(boxes, WHIM)));
}

// ---- what it sees in every frame

void AutoPlayer::afterFrame() {
    const float length = hands.driver.frameLength;
    visit.seconds += length;
    if (!Dungeon::inCombat()) battle.reset();
    calm = Dungeon::inCombat() || isSomethingOnItsWay() ? 0 : calm + length;
    if (plan.isHelped) keepHitPointsUp();
    noticeDeck();
    noticeSave();
    if (const std::string fault = sight.findFault(length); !fault.empty()) throw Fault(fault);
}

void AutoPlayer::keepHitPointsUp() {
    AbstractPlayer& climber = player();
    if (climber.dead) return;
    climber.maxHp = std::max(climber.maxHp, HELPED_HP);
    if (climber.currentHp < climber.maxHp / 2) {
        climber.currentHp = climber.maxHp;
        climber.refreshHealthBarTarget();
    }
    std::erase_if(climber.powers, [](const auto& power) { return power->id == "EndTurnDeath"; });
}

// On a slow disk several signs wait at a time, and any of them may be the last to go.
void AutoPlayer::noticeSave() {
    bool isNew = false;
    const auto before = std::exchange(saveSigns, {});
    for (const auto& effect : Dungeon::topLevelEffects) {
        if (typeid(*effect) != typeid(GameSavedEffect)) continue;
        isNew |= std::ranges::count(before, effect) == 0;
        saveSigns.push_back(effect);
    }
    if (!isNew) return;
    hasNewSave = true;
    journal.noteState();
    journal.noteBelongings();
}

// Forgets all that went before, so that the player does the same in a run that is continued from here.
void AutoPlayer::beginAfterSave() {
    visit = {};
    hands.drawsEvery = plan.drawsEvery;
    dice.clear();
    engine::RandomXS128 source(plan.seed * 1000 + saves);
    for (int topic = 0; topic < TOPICS; ++topic) dice.emplace_back(source.nextLong());
}

void AutoPlayer::expectInDeck(const Card& card) {
    if (card.type == CardType::CURSE) return; // a curse may be warded off
    const auto onTheirWay = std::ranges::count(dueCards, card.cardId, &DueCard::id);
    dueCards.push_back({card.cardId, copiesInDeck(card.cardId) + int(onTheirWay)});
}

void AutoPlayer::noticeDeck() {
    std::erase_if(dueCards, [](const DueCard& due) { return copiesInDeck(due.id) > due.copiesBefore; });
}

} // namespace support
