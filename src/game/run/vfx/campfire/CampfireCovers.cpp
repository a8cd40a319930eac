#include "game/run/vfx/campfire/CampfireCovers.h"

#include <algorithm>

#include "compat/toInt.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/player.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/ui/campfire/CampfireUI.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"
#include "game/run/vfx/hud/RewardEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr float DARKENING = 0.5f; // seconds

// The current room is always a rest site here, as no effect outlasts its room.
RestRoom& room() { return *Dungeon::currentRoom<RestRoom>(); }

const std::string& headerOf(const char* id) { return LocalizedStrings::getUIStrings(id).TEXT[0]; }

AbstractRelic* lightUp(const char* relicId) {
    AbstractRelic* const relic = player().findRelic(relicId);
    if (relic) relic->startLongGlow();
    return relic;
}

void playSleepSound() {
    constexpr const char* ACTS[] = {"Vadidova", "DurAriv", "VerOvidev"};
    const auto act = std::ranges::find(ACTS, Dungeon::actId);
    if (act == std::end(ACTS)) return;
    Services::sound->play("SLEEP_" + std::to_string(act - ACTS + 1) + "-" + anyOf({'1', '2', '3'}));
}

} // namespace

CampfireCover::CampfireCover(const Times& times) : times(times) { color = withAlpha(Dungeon::fadeColor, 0); }

void CampfireCover::update() {
    if (Dungeon::isScreenUp && waitsForScreens()) return;
    age += frameTime();
    color.a = Interpolation::fade.ease(hasActed ? (times.clear - age) / times.fading : age / DARKENING);
    if (age >= times.acts && !std::exchange(hasActed, true)) return act();
    if (age >= times.ends && !std::exchange(hasEnded, true)) end();
    done = age >= times.ends;
}

void CampfireCover::end() {
    RestRoom::resumeActMusic();
    room().phase = RoomPhase::COMPLETE;
}

void CampfireCover::render(SpriteBatch& batch) { coverScreen(batch, color); }

// ---- sleep. It ends in the dark, under clouds that part by themselves.

CampfireSleepEffect::CampfireSleepEffect()
    : CampfireCover(Settings::fastMode ? Times{0.5f, 0.75f, 1.5f} : Times{0.5f, 1.5f, 3}),
      healAmount(baseHeal() + (player().holdsRelic("Zorav Odeziv") ? PILLOW_HEAL : 0)) {
    room().fadeOutFireSound();
    if (ModHelper::isModActive("Night Terrors")) player().lowerMaxHp(5);
}

int CampfireSleepEffect::baseHeal() {
    const int most = player().maxHp;
    return ModHelper::isModActive("Night Terrors") ? most : compat::toInt(float(most) * 0.3f);
}

void CampfireSleepEffect::act() {
    playSleepSound();
    lightUp("Zorav Odeziv");
    player().restoreHp(healAmount, false);
    walk(player().relics, [](AbstractRelic& relic) { relic.reactToRestTaken(); });
}

void CampfireSleepEffect::end() {
    if (lightUp("Dream Catcher"))
        if (const auto cards = Dungeon::rollCardReward(); !cards.empty())
            Dungeon::cardRewardScreen->open(cards, nullptr, headerOf("CampfireSleepEffect"));
    CampfireCover::end();
    room().proceedDelay = 0;
}

// ---- dig, lift, recall

CampfireDigEffect::CampfireDigEffect() : CampfireCover({}) { room().fadeOutFireSound(); }

void CampfireDigEffect::act() {
    Services::sound->play("SHOVEL");
    room().rewards = {make<RewardItem>(Dungeon::takeRelic(Dungeon::rollRelicTier()))};
    room().phase = RoomPhase::COMPLETE;
    Dungeon::combatRewardScreen->open();
    CurrentRun::metricData->addCampfireChoice("DIG");
}

CampfireLiftEffect::CampfireLiftEffect() : CampfireCover({}) { room().fadeOutFireSound(); }

void CampfireLiftEffect::act() {
    if (AbstractRelic* const weight = lightUp("Rudid")) {
        ++weight->counter;
        Services::sound->play("ATTACK_HEAVY");
        Services::screenShake->shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::SHORT, true);
        CurrentRun::metricData->addCampfireChoiceWithData("LIFT", std::to_string(weight->counter));
    }
    showTopEffect(make<BorderFlashEffect>(Color(0.8f, 0.6f, 0.1f, 0)));
}

CampfireRecallEffect::CampfireRecallEffect() : CampfireCover({}) { room().fadeOutFireSound(); }

void CampfireRecallEffect::act() {
    Services::sound->play("ATTACK_MAGIC_SLOW_2");
    room().rewards.clear();
    showTopEffect(make<ObtainKeyEffect>(ObtainKeyEffect::KeyColor::RED));
    room().phase = RoomPhase::COMPLETE;
    CurrentRun::metricData->addCampfireChoice("RECALL");
}

// ---- smith, toke

void CampfireCardCover::ask(CardQuestion question) {
    question.canCancel = true;
    Dungeon::gridSelectScreen->open(
        std::move(question), [self = Ref<CampfireCardCover>(this)](const CardList& chosen) {
            self->hasEnded = chosen.empty(); // without a card, the cover fades and the visit goes on
            self->hasEnded ? room().campfireUI->reopen() : self->apply(*chosen.front());
        });
}

void CampfireCardCover::end() {
    room().fadeOutFireSound();
    room().phase = RoomPhase::COMPLETE;
    room().proceedDelay = 0;
}

void CampfireSmithEffect::act() {
    ask({.prompt = headerOf("CampfireSmithEffect"),
         .cards = player().masterDeck.upgradableCopy().cards,
         .purpose = CardQuestion::UPGRADE});
    walk(player().relics, [](AbstractRelic& relic) { relic.reactToSmithing(); });
}

void CampfireSmithEffect::apply(AbstractCard& card) {
    queueEffect(make<UpgradeShineEffect>(onScreenX(0.5f), onScreenY(0.5f)));
    ++CurrentRun::metricData->campfire_upgraded;
    CurrentRun::metricData->addCampfireChoiceWithData("SMITH", card.idWithUpgradeCount());
    card.applyUpgrade();
    player().refreshBottleDescriptions(card);
    queueEffect(make<ShowCardBrieflyEffect>(card.copyWithStats()));
    RestRoom::resumeActMusic();
}

void CampfireTokeEffect::act() {
    ask({.prompt = headerOf("CampfireTokeEffect"),
         .cards = CardGroup::copyExcludingBottled(player().masterDeck.removableCopy()).cards,
         .purpose = CardQuestion::REMOVE});
}

void CampfireTokeEffect::apply(AbstractCard& card) {
    CurrentRun::metricData->addCampfireChoiceWithData("PURGE", card.idWithUpgradeCount());
    Services::sound->play("CARD_EXHAUST");
    showTopEffect(make<PurgeCardEffect>(&card, onScreenX(0.5f), onScreenY(0.5f)));
    player().masterDeck.takeOut(card);
}

} // namespace quillmarn
