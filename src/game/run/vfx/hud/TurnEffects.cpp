#include "game/run/vfx/hud/TurnEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

void openPlayerTurn() {
    AbstractPlayer& player = *AbstractDungeon::player;
    player.energy.refillForTurn();
    walk(player.relics, [](AbstractRelic& relic) { relic.reactToEnergyRefill(); });
    walk(player.powers, [](AbstractPower& power) { power.whenEnergyRefilled(); });
    AbstractDungeon::monstersInRoom()->buildAllIntents();
}

std::string turnNumberText(int turn) {
    constexpr const char* ENDINGS[] = {"th", "st", "nd", "rd"};
    const int last = turn / 10 % 10 == 1 ? 0 : turn % 10;
    return fillIn(
        LocalizedStrings::getUIStrings("BattleStartEffect").TEXT[3],
        {{"n", std::to_string(turn) + (Settings::usesOrdinal ? ENDINGS[last < 4 ? last : 0] : "")}});
}

namespace {

enum Word { FIGHT, YOUR_TURN, THEIR_TURN };
const std::string& textOf(Word word) {
    return LocalizedStrings::getUIStrings("BattleStartEffect").TEXT[word];
}

// The banners hang just below the relics, behind the room: a tall monster's intent is drawn over them.
float bandY() { return onScreenY(1) - scaled(208); }

constexpr float BAND_HEIGHT = 150;

// Draws the title on a ribbon that unrolls, and a smaller line to the right of it.
void drawBand(SpriteBatch& batch, float x, float height, const std::string& title, const std::string& line,
              float alpha, float size = 1) {
    constexpr float TITLE_SIZE = 0.62f;
    const float titleWidth = FontHelper::measureTextWidth(FontHelper::largeBannerFont, title) * TITLE_SIZE;
    const float lineWidth =
        line.empty() ? 0 : FontHelper::measureTextWidth(FontHelper::losePowerFont, line) * 0.8f + scaled(24);
    const float unrolled = std::min(2.5f * height / scaled(BAND_HEIGHT), 1.f);
    batch.setTint(withAlpha(Color::WHITE, alpha));
    drawStretched(batch, Images::SELECT_BANNER, x, bandY() - scaled(12),
                  unrolled * (titleWidth + lineWidth + scaled(80)) / 760, scaled(0.66f));
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::largeBannerFont, title, x - lineWidth / 2, bandY(),
                                        withAlpha(Settings::GOLD_COLOR, alpha), TITLE_SIZE * size);
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::losePowerFont, line,
                                        x + titleWidth / 2 + scaled(12), bandY(),
                                        withAlpha(Settings::CREAM_COLOR, alpha), 0.8f);
}

void approach(float& value, float target, float share) {
    value = MathUtils::lerpFloat(value, target, std::min(share, 1.f));
}

// Fades a banner out as soon as the player points at a card, and hides it at once when a screen opens.
void makeWay(float& presence) {
    if (AbstractDungeon::isScreenUp) presence = 0;
    if (presence < 1 || AbstractDungeon::player->hoveredCard) approach(presence, 0, frameTime() * 12);
}

} // namespace

// ---- a new turn

constexpr float OPENING = 1.5f, CLOSING = 0.5f; // seconds left

TurnBanner::TurnBanner(const std::string& title) : title(title) {
    duration = startDuration = 2;
    color = withAlpha(Settings::GOLD_COLOR, 0);
    scale = 1;
    drawBehind = true;
}

void TurnBanner::update() {
    const float delta = frameTime() * (Settings::fastMode ? 2.f : 1.f);
    if (duration > OPENING) {
        const float toGo = (duration - OPENING) * 2;
        approach(bandHeight, scaled(BAND_HEIGHT), frameTime() * 3);
        scale = Interpolation::exp10In.easeBetween(1, 3, toGo);
        color.a = Interpolation::exp10In.easeBetween(1, 0, toGo);
    } else if (duration < CLOSING) {
        approach(bandHeight, 0, frameTime() * 3);
        scale = Interpolation::pow3In.easeBetween(0.9f, 1, duration * 2);
        color.a = Interpolation::pow3In.ease(duration * 2);
    }
    makeWay(presence);
    duration -= delta;
    done = duration <= 0;
    if (done) finish();
}

void TurnBanner::render(SpriteBatch& batch) {
    drawBand(batch, onScreenX(0.5f), bandHeight, title, line, color.a * presence, scale);
}

PlayerTurnEffect::PlayerTurnEffect() : TurnBanner(textOf(YOUR_TURN)) {
    line = turnNumberText(GameActionManager::turn);
    openPlayerTurn();
    Services::sound->play("TURN_EFFECT");
}

void PlayerTurnEffect::finish() {
    walk(AbstractDungeon::player->powers, [](AbstractPower& power) { power.whenTurnBannerDone(); });
}

EnemyTurnEffect::EnemyTurnEffect() : TurnBanner(textOf(THEIR_TURN)) { Services::sound->play("ENEMY_TURN"); }

// ---- a fight begins

BattleStartEffect::BattleStartEffect(bool enemyTurn)
    : isBossFight(AbstractDungeon::currentRoom<MonsterRoomBoss>()),
      message(textOf(enemyTurn ? THEIR_TURN : YOUR_TURN)),
      turnLine(enemyTurn ? "" : turnNumberText(GameActionManager::turn)), titleX(onScreenX(0.5f)),
      messageX(onScreenX(1.5f)), swordX(onScreenX(0.5f)) {
    duration = startDuration = 4;
    drawBehind = true;
    color = withAlpha(Settings::GOLD_COLOR, 0);
    Services::sound->play(isBossFight               ? "BATTLE_START_BOSS"
                          : MathUtils::randomBool() ? "BATTLE_START_1"
                                                    : "BATTLE_START_2");
}

bool BattleStartEffect::keepsIntentsWaiting() {
    return std::ranges::any_of(AbstractDungeon::topLevelEffects, [](const auto& effect) {
        const auto* banner = dynamic_cast<const BattleStartEffect*>(effect.get());
        return banner && !banner->turnSounded && banner->presence == 1;
    });
}

void BattleStartEffect::update() {
    const float delta = frameTime();
    if (duration > 3) approach(bandHeight, scaled(BAND_HEIGHT), delta * 3);
    if (duration < 0.5f) approach(bandHeight, 0, delta * 3);
    const float outside = -onScreenX(0.25f);
    if (duration < 3 && titleTimer > 0) {
        titleTimer = std::max(titleTimer - delta, 0.f);
        titleX = Interpolation::pow2In.easeBetween(titleX, outside, 1 - titleTimer);
    } else if (duration < 3 && messageTimer > 0) {
        if (!std::exchange(turnSounded, true)) Services::sound->play("TURN_EFFECT");
        messageTimer = std::max(messageTimer - delta, 0.f);
        messageX = Interpolation::pow2In.easeBetween(messageX, onScreenX(0.5f), 1 - messageTimer);
    }
    approach(color.a, duration > 1 ? 1.f : 0.f, delta * 5);
    duration -= delta * (Settings::fastMode ? 2.f : 1.f);
    done = duration <= 0;
    makeWay(presence);
    updateSwords(delta);
}

void BattleStartEffect::updateSwords(float delta) {
    swordTimer = std::max(swordTimer - delta, 0.f);
    swordAlpha = Interpolation::fade.easeBetween(1, 0.01f, swordTimer * 2);
    if (!isBossFight) return;
    swordX = Interpolation::pow3Out.easeBetween(onScreenX(0.5f), -scaled(50), swordTimer * 2);
    swordAngle = Interpolation::pow3Out.easeBetween(-50, 500, swordTimer * 2);
    if (swordTimer >= 0.1f || std::exchange(clashed, true)) return;
    Services::screenShake->shake(ScreenShake::ShakeIntensity::MED, ScreenShake::ShakeDur::SHORT, false);
    for (int i = 0; i < 30; ++i) {
        const auto spark = make<Bouncing>(
            upgradeSpark(onScreenX(0.5f) + scaled(around(150)), bandY() + scaled(between(-10, 50))));
        MathUtils::randomBool() ? queueEffect(spark) : queueTopEffect(spark);
    }
}

void BattleStartEffect::render(SpriteBatch& batch) {
    const float middleX = onScreenX(0.5f), size = 0.6f * scale;
    const auto shownAt = [&](float x) { // a title fades before it reaches the fighters' texts
        return presence * std::max(1 - std::abs(x - middleX) / scaled(400), 0.f);
    };
    batch.setTint({0.9f, 0.9f, 0.85f, swordAlpha * shownAt(titleX)});
    drawStretched(batch, Images::COMBAT_BATTLE_START_SWORD, titleX + middleX - swordX, bandY(), -size, size,
                  180 - swordAngle);
    drawStretched(batch, Images::COMBAT_BATTLE_START_SWORD, titleX + swordX - middleX, bandY(), size, size,
                  swordAngle);
    drawBand(batch, titleX, bandHeight, textOf(FIGHT), "", color.a * shownAt(titleX));
    drawBand(batch, messageX, bandHeight, message, turnLine, color.a * shownAt(messageX));
}

} // namespace quillmarn
