#include <fmt/format.h>

#include <algorithm>

#include "compat/escapeMarkup.h"
#include "compat/toInt.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

namespace {

float fromTop(float pixels) { return onScreenY(1) - scaled(pixels); }

constexpr float ICON_MIDDLE = 44, TEXT_TOP = 36; // below the top edge

// Draws a picture of 64 pixels whose left edge is at x, and a number beside it.
void drawCounter(SpriteBatch& batch, const TextureRef& picture, float x, bool hovered,
                 const std::string& number, float numberX, const Color& color) {
    batch.setTint(Color::WHITE);
    drawCentered(batch, picture, x + scaled(32), fromTop(ICON_MIDDLE), scaled(hovered ? 1.2f : 1));
    FontHelper::drawText(batch, FontHelper::topPanelInfoFont, number, x + scaled(numberX), fromTop(TEXT_TOP),
                         color);
}

void queueTipBelow(const Hitbox& box, int index, int text) {
    const TutorialStrings& texts = LocalizedStrings::getTutorialStrings("Top Panel Tips");
    const float x = std::min(box.cX - TipHelper::boxWidth() / 2, onScreenX(1) - scaled(370));
    TipHelper::renderGenericTip(x, fromTop(120), texts.LABEL[index], texts.TEXT[text]);
}

} // namespace

float TopPanel::keysX() { return scaled(46) + 32 * Settings::xScale; }
float TopPanel::keysY() { return fromTop(47); }
bool TopPanel::showsKeys() { return Settings::isFinalActAvailable && !Settings::isEndless; }

static void drawVersion(SpriteBatch& batch) {
    FontHelper::drawTextRightAligned(batch, FontHelper::cardDescFont_N,
                                     compat::escapeMarkup(Services::displayVersion),
                                     onScreenX(1) - scaled(16), fromTop(116), {1, 1, 1, 0.25f});
    FontHelper::drawTextRightAligned(batch, FontHelper::cardDescFont_N, SeedHelper::seedDisplayText(),
                                     onScreenX(1) - scaled(16), fromTop(144), {1, 1, 1, 0.25f});
}

void TopPanel::render(SpriteBatch& batch) {
    if (Settings::hideTopBar) return;
    batch.setTint(Color::WHITE);
    batch.drawTextureRect(Images::TOP_PANEL_BAR, 0, fromTop(164), onScreenX(1), scaled(164));
    if (Services::showVersion) drawVersion(batch);
    drawTimer(batch);
    drawName(batch);
    drawNumbers(batch);
    mods.render(batch);
    drawButtons(batch);
    drawRelics(batch);
    AbstractDungeon::player->blightLoopWithArg(batch);
    drawPotions(batch);
    drawFocus(batch);
    potionPopUp->render(batch);
}

void TopPanel::drawTimer(SpriteBatch& batch) {
    if ((AbstractDungeon::screen != CurrentScreen::MAP && !CurrentRun::stopClock) || announcement > 0) return;
    timerHitbox.update();
    drawCentered(batch, Images::TIMER_ICON, timerHitbox.x + scaled(32), fromTop(ICON_MIDDLE), scaled(1));
    FontHelper::drawText(batch, FontHelper::tipBodyFont,
                         CharStat::formatTime(compat::toInt(CurrentRun::playtime)),
                         timerHitbox.x + scaled(62), fromTop(TEXT_TOP),
                         CurrentRun::stopClock ? Settings::GREEN_TEXT_COLOR : Settings::GOLD_COLOR);
    if (timerHitbox.hovered) queueTipBelow(timerHitbox, 5, 7);
}

void TopPanel::drawName(SpriteBatch& batch) {
    const auto icon = [&](const TextureRef& picture) {
        drawCentered(batch, picture, keysX(), keysY(), scaled(1));
    };
    if (Settings::isEndless) {
        icon(Images::TOP_PANEL_ENDLESS);
    } else if (showsKeys()) {
        icon(Images::TOP_PANEL_KEY_SLOTS);
        if (Settings::hasRubyKey) icon(Images::TOP_PANEL_KEY_RED);
        if (Settings::hasEmeraldKey) icon(Images::TOP_PANEL_KEY_GREEN);
        if (Settings::hasSapphireKey) icon(Images::TOP_PANEL_KEY_BLUE);
    }
    FontHelper::drawText(batch, FontHelper::topPanelInfoFont, name, nameX, fromTop(20),
                         Settings::CREAM_COLOR);
    FontHelper::drawText(batch, FontHelper::tipBodyFont, title, nameX, fromTop(50), Color(0xC9B48AFF));
}

void TopPanel::drawNumbers(SpriteBatch& batch) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    drawCounter(batch, Images::TOP_PANEL_PANEL_HEART, hpX, hpHitbox.hovered,
                fmt::format("{}/{}", player.currentHp, player.maxHp), 60, Color::SALMON);
    drawCounter(batch, Images::TOP_PANEL_PANEL_GOLD_BAG, goldX, goldHitbox.hovered,
                std::to_string(player.displayedGold), 65,
                player.gold == player.displayedGold  ? Settings::GOLD_COLOR
                : player.gold < player.displayedGold ? Settings::RED_TEXT_COLOR
                                                     : Settings::GREEN_TEXT_COLOR);
    if (AbstractDungeon::floorNum > 0)
        drawCounter(batch, Images::TOP_PANEL_FLOOR, floorX, floorHitbox.hovered,
                    std::to_string(AbstractDungeon::floorNum), 60, Settings::CREAM_COLOR);
    const int level = AbstractDungeon::ascensionLevel;
    if (AbstractDungeon::isAscensionMode)
        drawCounter(batch, Images::TOP_PANEL_ASCENSION, floorX + scaled(106), ascensionHitbox.hovered,
                    std::to_string(level), 60, level == 20 ? Settings::GOLD_COLOR : Settings::RED_TEXT_COLOR);
    for (const Hitbox* hitbox : {&hpHitbox, &goldHitbox, &floorHitbox, &ascensionHitbox})
        hitbox->render(batch);
}

void TopPanel::drawButtons(SpriteBatch& batch) {
    const auto tintOf = [](const Button& button) {
        return withAlpha(Color::WHITE, button.isEnabled ? 1 : 0.4f);
    };
    const auto draw = [&](const Button& button, const TextureRef& picture, int tip) {
        const auto stamp = [&] {
            drawCentered(batch, picture, button.hitbox.cX, button.hitbox.cY, scaled(1), button.angle);
        };
        batch.setTint(tintOf(button));
        stamp();
        if (button.hitbox.hovered) {
            batch.setTint(Settings::QUARTER_WHITE_COLOR);
            drawGlowing(batch, stamp);
            if (!isOpen(button)) queueTipBelow(button.hitbox, tip, tip);
        }
        button.hitbox.render(batch);
    };
    draw(settings, Images::TOP_PANEL_SETTINGS, 0);
    draw(deck, Images::TOP_PANEL_DECK, 1);
    FontHelper::drawTextRightAligned(batch, FontHelper::topPanelAmountFont,
                                     std::to_string(AbstractDungeon::player->masterDeck.cardCount()),
                                     deck.hitbox.x + deck.hitbox.width, fromTop(51), tintOf(deck));
    draw(map, Images::TOP_PANEL_MAP, 2);
}

void TopPanel::drawRelics(SpriteBatch& batch) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    AbstractDungeon::player->relicLoopWithArg(batch);
    const int count = int(player.relics.size()), perPage = AbstractRelic::relicsPerPage(),
              page = AbstractRelic::relicPage;
    const auto arrow = [&](const Hitbox& hitbox, const TextureRef& picture) {
        batch.setTint(Color::WHITE);
        drawCentered(batch, picture, hitbox.cX, hitbox.cY, scaled(1));
        hitbox.render(batch);
    };
    if (page > 0) arrow(previousRelics, Images::CHAR_SELECT_TINY_LEFT_ARROW);
    if (count > perPage * (page + 1)) arrow(nextRelics, Images::CHAR_SELECT_TINY_RIGHT_ARROW);
}

void TopPanel::drawPotions(SpriteBatch& batch) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    if (potionFlash > 0) {
        batch.setTint(withAlpha(Palette::DAMAGE, potionFlash / 2));
        batch.drawTextureRect(Images::WHITE_SQUARE_32, potionX - scaled(40), fromTop(64),
                              float(player.potionSlots()) * scaled(64), scaled(64));
        // The words stand in mid-screen, as the belt is far from where the player looks.
        FontHelper::drawScreenHint(batch, LocalizedStrings::getUIStrings("Full Potion Belt").TEXT[0],
                                   onScreenY(0.5f), Palette::DAMAGE);
    }
    for (const auto& potion : player.potions) {
        // A light outline, or dark potions would look like empty places.
        potion->renderOutlineInColor(batch, withAlpha(Settings::CREAM_COLOR, 0.55f));
        potion->render(batch);
        if (potion->hitbox.hovered) potion->renderShiny(batch);
        potion->hitbox.render(batch);
    }
}

} // namespace quillmarn
