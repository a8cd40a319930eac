#include "game/run/relics/AbstractRelic.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

#include "compat/toInt.h"
#include "engine/Engine.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/core/textOf.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/hud/ItemEffects.h"

namespace quillmarn {

AbstractRelic::AbstractRelic(const RelicRow& row)
    : BarItem(LocalizedStrings::getRelicStrings(row.id).NAME), row(row), relicId(row.id),
      flavorText(LocalizedStrings::getRelicStrings(row.id).FLAVOR), tier(row.tier),
      strings(LocalizedStrings::getRelicStrings(row.id)) {
    counter = row.counter;
    if (!engine::Engine::gl) return;
    ImageMaster::loadRelicImage(relicId, row.image);
    image = ImageMaster::getRelicImage(relicId);
    outlineImage = ImageMaster::getRelicOutline(relicId);
}

// ---- texts

std::string AbstractRelic::composeDescription() const {
    const auto& [n, n2, n3] = row.numbers;
    return fillIn(strings.DESCRIPTIONS[0], {{"n", n}, {"n2", n2}, {"n3", n3}});
}

void AbstractRelic::refreshDescription() { describe(composeDescription()); }

void AbstractRelic::markSpent() {
    spent = greyedOut = true;
    describe(LocalizedStrings::getTutorialStrings("Relic Tip").TEXT[2]);
}

std::string AbstractRelic::writeGameDataRow(std::string_view label) const {
    return fmt::format("{}\t{}\t{}\t{}\t{}\t0\t{}\timages/relics/{}", name, relicId, label, description,
                       flavorText, textOf(tier), row.image);
}

// ---- on offer

bool AbstractRelic::canAppearNow() const {
    return row.lastFloor == 0 || Settings::isEndless || AbstractDungeon::floorNum <= row.lastFloor;
}

int AbstractRelic::priceForTier() const {
    constexpr int PRICES[] = {-1, 300, 150, 250, 300, 400, 999, 150};
    return PRICES[int(tier)];
}

void AbstractRelic::playDropSound() const {
    constexpr const char* SOUNDS[] = {"RELIC_DROP_CLINK", "RELIC_DROP_FLAT", "RELIC_DROP_HEAVY",
                                      "RELIC_DROP_MAGICAL", "RELIC_DROP_ROCKY"};
    Services::sound->play(SOUNDS[int(row.sound)]);
}

TextureRef AbstractRelic::largeImagePath() {
    if (!largeImage) largeImage = ImageMaster::loadImage(std::string("images/largeRelics/") + row.image);
    return largeImage;
}

// ---- into the player's hands

void AbstractRelic::appearAt(float x, float y) {
    if (!AbstractDungeon::currentRoom<ShopRoom>()) showSmokePuff(x, y);
    floatAt(x, y);
}

// Circlets, which are handed out when no other relic is left, add up in one place of the bar.
bool AbstractRelic::joinHeldCirclet(const AbstractPlayer& player) {
    AbstractRelic* const held = relicId == "Circlet" ? player.findRelic(relicId) : nullptr;
    if (!held) return false;
    arrived = obtained = true; // the new Circlet flies nowhere
    ++held->counter;
    held->startLongGlow();
    return true;
}

void AbstractRelic::moveToSlot(int slot) { placeAt(barStartX() + float(slot) * barSpacing(), barY()); }

// Lays out the relic bar, but not while the run's character is still being made.
static void layoutBar() {
    if (AbstractDungeon::topPanel && AbstractDungeon::player) AbstractDungeon::topPanel->layoutRelics();
}

void AbstractRelic::settleIn(bool callHook) {
    if (callHook) {
        reactToAcquired();
        showFirstAcquireTip();
    }
    UnlockTracker::noteRelicSeen(relicId);
}

void AbstractRelic::placeInRelicBar(AbstractPlayer& player, int slot, bool callHook) {
    player.relics.emplace_back(this);
    if (obtained && !arrived) // the relic is in flight, and land() has yet to call reactToAcquired()
        flyTo(barStartX() + float(slot) * barSpacing(), barY());
    else
        moveToSlot(slot);
    settleIn(callHook);
}

void AbstractRelic::placeInRelicBarReplacing(AbstractPlayer& player, int slot, bool callHook) {
    if (joinHeldCirclet(player)) return;
    const Ref<AbstractRelic> self = this;
    if (slot < int(player.relics.size()))
        player.relics[slot] = self;
    else
        player.relics.push_back(self);
    moveToSlot(slot);
    settleIn(callHook);
    if (&player == AbstractDungeon::player) layoutBar(); // not for a character that waits to be chosen
}

void AbstractRelic::placeInRelicBarAnimated() {
    AbstractPlayer& player = *AbstractDungeon::player;
    if (joinHeldCirclet(player)) return layoutBar();
    playDropSound();
    startLongGlow();
    placeInRelicBar(player, int(player.relics.size()), true);
    layoutBar();
}

void AbstractRelic::placeAtEndOfRelicBar() {
    AbstractPlayer& player = *AbstractDungeon::player;
    hitbox.unhover();
    if (joinHeldCirclet(player)) return;
    flyTo(barStartX() + float(player.relics.size()) * barSpacing(), barY());
    player.relics.emplace_back(this);
    showFirstAcquireTip();
    UnlockTracker::noteRelicSeen(relicId);
}

// Relics that replace the climber's first one are put in its place by the screen that offers them.
void AbstractRelic::placeUnlessStarterReplacement() {
    constexpr const char* REPLACE_STARTER[] = {"HolyWater", "Black Blood", "Ring of the Serpent",
                                               "FrozenCore"};
    if (std::ranges::find(REPLACE_STARTER, relicId) == std::end(REPLACE_STARTER)) placeAtEndOfRelicBar();
    obtained = true;
    floatOffset.x = floatOffset.y = 0;
}

void AbstractRelic::showFirstAcquireTip() {
    if (TipTracker::relicTipCount >= 20) return;
    ++TipTracker::relicTipCount;
    if (TipTracker::isRetired("RELIC_TIP")) return;
    const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("Relic Tip");
    const std::string key = CInputHelper::captionOf(CInputActionSet::view);
    FtueTip::open(FtueTip::TipType::RELIC, tip.LABEL[0],
                  fillIn(tip.TEXT[Settings::isControllerMode ? 3 : 0], {{"key", key}}), 360 * Settings::scale,
                  760 * Settings::scale);
    TipTracker::retireTip("RELIC_TIP");
}

void AbstractRelic::land() {
    layoutBar();
    if (tier == RelicTier::BOSS && AbstractDungeon::currentRoom<TreasureRoomBoss>() &&
        !AbstractDungeon::isScreenUp)
        AbstractDungeon::overlayMenu->proceedButton->showButton();
    reactToAcquired();
}

// ---- the bar

int AbstractRelic::relicsPerPage() {
    return compat::toInt(float(Settings::screenWidth) / (75 * Settings::scale));
}
float AbstractRelic::barStartX() { return 64 * Settings::scale; }
float AbstractRelic::barY() {
    return float(Settings::screenHeight) - (Settings::isMobile ? 132 : 102) * Settings::scale;
}

int AbstractRelic::adjustBlockGained(float block) { return compat::toInt(std::floor(block)); }

} // namespace quillmarn
