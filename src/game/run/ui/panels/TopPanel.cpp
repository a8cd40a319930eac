#include "game/run/ui/panels/TopPanel.h"

#include <algorithm>
#include <cmath>

#include "compat/escapeMarkup.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/keyTips.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "game/run/vfx/cardManip/countShown.h"
#include "game/run/vfx/hud/PanelEffects.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

namespace {

float pointerX() { return float(InputHelper::mX); }

Hitbox box(float width, float height = 64) { return {scaled(width), scaled(height)}; }

int relicCount() { return int(AbstractDungeon::player->relics.size()); }

// True if the arrow was clicked in this frame. Plays its sounds.
bool isPageTurned(Hitbox& arrow) {
    SoundMaster& sound = *Services::sound;
    arrow.update();
    if (arrow.justHovered) sound.playAtVolumeScale("UI_HOVER", 0.75f);
    if (arrow.hovered && InputHelper::justClickedLeft) {
        arrow.clickStarted = true;
        sound.playWithPitchOffset("UI_CLICK_1", -0.1f);
    }
    if (!std::exchange(arrow.clicked, false)) return false;
    sound.playWithPitchOffset("DECK_OPEN", -0.1f);
    return true;
}

} // namespace

TopPanel::TopPanel()
    : map{CurrentScreen::MAP, {}, box(64), -5}, deck{CurrentScreen::MASTER_DECK_VIEW, {}, box(64)},
      settings{CurrentScreen::SETTINGS, {}, box(64)}, potionPopUp(std::make_unique<PotionPopUp>()),
      keysHitbox(box(64)), hpHitbox(box(150)), goldHitbox(box(120)), floorHitbox(box(100)),
      ascensionHitbox(box(110)), timerHitbox(box(140)), previousRelics(box(64)), nextRelics(box(64)) {}

TopPanel::~TopPanel() = default;

// ---- layout, from left to right

void TopPanel::layoutForPlayer() {
    const float unit = Settings::xScale, width = onScreenX(1);
    AbstractPlayer& player = *AbstractDungeon::player;
    name = Services::playerName.empty() ? player.displayName() : compat::escapeMarkup(Services::playerName);
    title = player.title;
    selectionMode = false;
    potionPopUp = std::make_unique<PotionPopUp>(); // the old one may hold a potion of the last run
    const bool hasIcon = Settings::isEndless || Settings::isFinalActAvailable; // to the left of the name
    nameX = (hasIcon ? 120 : 56) * unit;
    const float textWidth = std::max(FontHelper::measureTextWidth(FontHelper::topPanelInfoFont, name),
                                     FontHelper::measureTextWidth(FontHelper::tipBodyFont, title));
    hpX = nameX + textWidth + 62 * unit;
    goldX = hpX + 186 * unit;
    potionX = goldX + 166 * unit;
    floorX = potionX + 310 * unit;
    player.repositionPotions();

    const float middle = onScreenY(1) - scaled(44);
    keysHitbox.moveCenter(keysX(), keysY());
    hpHitbox.moveCenter(hpX + scaled(75), middle);
    goldHitbox.moveCenter(goldX + scaled(60), middle);
    floorHitbox.moveCenter(floorX + scaled(50), middle);
    ascensionHitbox.moveCenter(floorX + scaled(160), middle);
    timerHitbox.moveCenter(width - 420 * unit + scaled(64), middle);
    mods.layOut(floorX + scaled(AbstractDungeon::isAscensionMode ? 220 : 130), timerHitbox.x, middle);
    for (int i = 1; Button * button : {&settings, &deck, &map})
        button->hitbox.moveCenter(width - scaled(74) * float(i++) + scaled(32) - 32 * unit, middle);
    const float relics = onScreenY(1) - scaled(102);
    previousRelics.moveCenter(scaled(32), relics);
    nextRelics.moveCenter(width - scaled(32), relics);
}

void TopPanel::layoutRelics() {
    if (!AbstractDungeon::player) return; // the run's character is still being made
    for (const auto& relic : AbstractDungeon::player->relics)
        relic->hitbox.moveCenter(relic->currentX + AbstractRelic::pageOffsetX(), relic->currentY);
}

void TopPanel::clearHover() {
    for (Hitbox* hitbox : {&settings.hitbox, &deck.hitbox, &map.hitbox, &goldHitbox, &hpHitbox})
        hitbox->unhover();
    for (const auto& relic : AbstractDungeon::player->relics) relic->hitbox.unhover();
}

void TopPanel::flashHealth() { queueTopEffect(make<HealPanelEffect>(hpX)); }

void TopPanel::flashPotionBelt() { potionFlash = 1.5f; }

void TopPanel::announce(const std::string& word) {
    announcement = 2;
    queueTopEffect(make<SpeechTextEffect>(timerHitbox.cX, timerHitbox.cY, announcement, word,
                                          SpeechTextEffect::SPEAKS, AppearEffect::FADE_IN));
}

bool TopPanel::isPointedAt() {
    return AbstractDungeon::hasActiveDungeon() && float(InputHelper::mY) > onScreenY(1) - scaled(DEPTH);
}

bool TopPanel::hasFocus() const { return selectionMode || potionPopUp->isInUse(); }

// ---- each frame

void TopPanel::update() {
    using enum CurrentScreen;
    announcement = std::max(announcement - frameTime(), 0.f);
    const CurrentScreen screen = AbstractDungeon::screen;
    const bool isBarAlive = screen != NULL_SCREEN && screen != UNLOCK;
    if (isBarAlive && screen != NO_INTERACT) {
        AbstractRelic::updateRelicBarOffset();
        updateGold();
        updatePotions();
        updateRelicPages();
        // While the bar or the relics have the focus, Escape only takes it away.
        if (CInputHelper::isPileViewBlocked()) InputHelper::pressedEscape = false;
        potionPopUp->update();
        // A large view has the keys for itself.
        if (Settings::isControllerMode && !InputHelper::isSwallowed) updateFocus();
    }
    if (screen != DOOR_UNLOCK && screen != NO_INTERACT) {
        for (Hitbox* hitbox : {&keysHitbox, &hpHitbox, &goldHitbox, &floorHitbox, &ascensionHitbox})
            hitbox->update();
        mods.update();
        updateButtons();
        if (isBarAlive && !Settings::hideTopBar) updateTips();
    }
    warnOfLowHp();
}

void TopPanel::updateGold() {
    AbstractPlayer& player = *AbstractDungeon::player;
    const int missing = player.gold - player.displayedGold, size = std::abs(missing);
    const int step = (size < 10 ? 1 : size < 100 ? 3 : 10) * std::max(int(std::lround(60 * frameTime())), 1);
    player.displayedGold += std::clamp(missing, -step, step);
}

void TopPanel::updatePotions() {
    potionFlash = std::max(potionFlash - frameTime(), 0.f);
    AbstractPlayer& player = *AbstractDungeon::player;
    walk(player.potions, [&](AbstractPotion& potion) {
        Hitbox& hitbox = potion.hitbox;
        hitbox.update();
        if (potion.isPlaceholder()) {
            potion.scale = scaled(hitbox.hovered ? 1.3f : 1);
            return;
        }
        if (hitbox.justHovered)
            Services::sound->playWithPitchVariation(MathUtils::randomBool() ? "POTION_1" : "POTION_3", 0.1f);
        if (!hitbox.hovered) {
            potion.scale = MathHelper::easeHoverScale(potion.scale, scaled(1));
            return;
        }
        potion.scale = scaled(1.4f);
        // A click opens the potion's menu even if a card is pointed at, but not while one is dragged.
        if ((player.isDraggingCard || !InputHelper::justClickedLeft) &&
            !CInputActionSet::select.wasJustPressed())
            return;
        player.releaseCard();
        CInputActionSet::select.clearPress();
        InputHelper::justClickedLeft = false;
        selectionMode = false;
        potionPopUp->open(&potion);
    });
}

void TopPanel::updateRelicPages() {
    int& page = AbstractRelic::relicPage;
    const int perPage = AbstractRelic::relicsPerPage(), before = page;
    page = std::clamp(page, 0, std::max(relicCount() - 1, 0) / perPage); // relics may have gone
    if (page > 0 && isPageTurned(previousRelics)) --page;
    if (relicCount() > perPage * (page + 1) && isPageTurned(nextRelics)) ++page;
    if (page != before) layoutRelics();
}

// Tips for what is pointed at. Those of the buttons come when they are drawn.
void TopPanel::updateTips() {
    const TutorialStrings& texts = LocalizedStrings::getTutorialStrings("Top Panel Tips");
    const float x = pointerX() - scaled(140), y = onScreenY(1) - scaled(120);
    if (hpHitbox.hovered) {
        TipHelper::renderGenericTip(x, y, texts.LABEL[3], texts.TEXT[3]);
    } else if (goldHitbox.hovered) {
        TipHelper::renderGenericTip(x, y, texts.LABEL[4], texts.TEXT[4]);
    } else if (floorHitbox.hovered && AbstractDungeon::floorNum > 0) {
        TipHelper::renderGenericTip(x, y, texts.LABEL[6], texts.TEXT[5]);
    } else if (potionPopUp->isHidden) {
        for (const auto& potion : AbstractDungeon::player->potions)
            if (potion->hitbox.hovered) TipHelper::queuePowerTips(x, y, potion->tips);
    }
    if (keysHitbox.hovered && showsKeys()) TipHelper::queuePowerTips(x, y, {tipOfThreeKeys()});
    mods.queueTip(x, y);
    if (!ascensionHitbox.hovered || !AbstractDungeon::isAscensionMode) return;
    const Texts& rules = LocalizedStrings::getUIStrings("AscensionModeDescriptions").TEXT;
    std::string body;
    for (size_t i = 0; i < std::min(size_t(AbstractDungeon::ascensionLevel), rules.size()); ++i)
        body += (i > 0 ? " NL " : "") + rules[i];
    TipHelper::renderGenericTip(pointerX() + scaled(50), y,
                                LocalizedStrings::getUIStrings("CharacterSelectScreen").TEXT[8], body);
}

void TopPanel::warnOfLowHp() {
    const AbstractPlayer& player = *AbstractDungeon::player;
    if (AbstractDungeon::inCombat() && !AbstractDungeon::isScreenUp && player.currentHp < player.maxHp / 4 &&
        countShown<PingHpEffect>(AbstractDungeon::topLevelEffects) == 0)
        queueTopEffect(make<PingHpEffect>(hpX));
}

} // namespace quillmarn
