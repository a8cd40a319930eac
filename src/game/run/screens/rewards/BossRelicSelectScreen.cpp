#include "game/run/screens/rewards/BossRelicSelectScreen.h"

#include <cmath>

#include "game/base/core/Options.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/CurrentRun.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/Chests.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/hud/RewardEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr float PLAQUE_WIDTH = 360, PLAQUE_HEIGHT = 480, PLAQUE_STEP = 400, PICTURE_Y = 120;

std::vector<std::string> idsIn(const BossChest& chest) {
    std::vector<std::string> ids;
    for (const auto& relic : chest.relics) ids.push_back(relic->relicId);
    for (const auto& blight : chest.blights) ids.push_back(blight->blightId);
    return ids;
}

void record(const BossChest& chest, int picked) {
    std::vector<std::string> ids = idsIn(chest);
    compat::Json::Map& entry = CurrentRun::metricData->boss_relics.emplace_back();
    if (picked != NO_FOCUS) {
        entry["picked"] = ids[picked];
        ids.erase(ids.begin() + picked);
    }
    entry["not_picked"] = ids;
}

} // namespace

BossRelicSelectScreen::BossRelicSelectScreen() = default;
BossRelicSelectScreen::~BossRelicSelectScreen() = default;

// ---- open and close

void BossRelicSelectScreen::open(BossChest& opened) {
    chest = &opened;
    offers.clear();
    for (const auto& relic : chest->relics) {
        UnlockTracker::noteRelicSeen(relic->relicId);
        addOffer(relic, relic->largeImagePath());
    }
    for (const auto& blight : chest->blights) addOffer(blight, blight->image);
    float place = -float(offers.size() - 1) / 2;
    for (Offer& offer : offers)
        offer.hitbox.moveCenter(onScreenX(0.5f) + place++ * scaled(PLAQUE_STEP),
                                onScreenY(0.5f) - scaled(50));
    focus = selected = NO_FOCUS;
    confirmButton.hideAtOnce();
    becomeCurrent(CurrentScreen::BOSS_REWARD);
    reopen();
}

void BossRelicSelectScreen::addOffer(Ref<BarItem> item, TextureRef picture) {
    offers.push_back({std::move(item), std::move(picture),
                      Hitbox(scaled(PLAQUE_WIDTH), scaled(PLAQUE_HEIGHT), Hitbox::Guard::OFFER)});
}

void BossRelicSelectScreen::reopen() {
    const Texts& texts = LocalizedStrings::getUIStrings("BossRelicSelectScreen").TEXT;
    Dungeon::dynamicBanner->appearAt(texts[chest->blights.empty() ? 0 : 1],
                                     DynamicBanner::DEFAULT_Y() + scaled(20));
    coverRoom();
    showCancelButton(texts[2]);
}

void BossRelicSelectScreen::onClose() {
    onRoomLeft();
    hideCancelButton();
    RunScreen::onClose();
    Dungeon::dynamicBanner->hide();
}

void BossRelicSelectScreen::onRoomLeft() {
    offers.clear();
    sparkles.clear();
    chest = nullptr;
}

void BossRelicSelectScreen::cancel() {
    chest->close();
    RunScreen::cancel();
}

// ---- the choice

void BossRelicSelectScreen::update() {
    time += frameTime();
    shine();
    if (Settings::isControllerMode) selected = NO_FOCUS;
    selected == NO_FOCUS ? confirmButton.hideButton() : confirmButton.showButton();
    if (confirmButton.update()) return take(selected);

    const int count = int(offers.size());
    focus = stepFocus(focus, {.count = count, .columns = count});
    if (focus != NO_FOCUS) pointAt(offers[focus].hitbox);
    for (int i = 0; i < count; ++i) {
        Offer& offer = offers[i];
        const bool isPressed = updateButton(offer.hitbox, offer.hitbox.hovered ? &Pad::select : nullptr);
        offer.lift = MathHelper::easeFade(offer.lift, offer.hitbox.hovered || i == selected);
        if (!isPressed || InputHelper::hasOnlyRead()) continue;
        if (!Settings::isTouchScreen) return take(i);
        selected = i;
    }
}

void BossRelicSelectScreen::shine() {
    updateEffects(sparkles);
    if ((shineTimer -= frameTime()) > 0 || Settings::disableParticles) return;
    shineTimer = 0.1f;
    sparkles.push_back(make<BossChestShineEffect>());
    sparkles.push_back(
        make<BossChestShineEffect>(between(0, onScreenX(1)), between(0, onScreenY(1) - scaled(128))));
}

// The screen closes first: what is taken may open another one.
void BossRelicSelectScreen::take(int index) {
    const Ref<BossChest> from = chest;
    const float x = offers[index].hitbox.cX, y = offers[index].hitbox.cY + scaled(PICTURE_Y);
    record(*from, index);
    Dungeon::closeCurrentScreen();
    labelProceedButton("Proceed Button");

    AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    if (auto* const treasury = Dungeon::currentRoom<TreasureRoomBoss>()) treasury->choseRelic = true;
    if (!from->blights.empty()) {
        from->blights[index]->appearAt(x, y);
        from->blights[index]->obtain();
        room.phase = RoomPhase::COMPLETE;
        return;
    }
    AbstractRelic& relic = *from->relics[index];
    relic.appearAt(x, y);
    relic.placeUnlessStarterReplacement();
    const bool isOnItsWay = relic.arrived || Dungeon::player->findRelic(relic.relicId) == &relic;
    room.proceedDelay = isOnItsWay ? 99999 : 0.25f;
    if (!isOnItsWay) relic.placeInRelicBarReplacing(*Dungeon::player, 0, true);
}

void BossRelicSelectScreen::recordSkip(const BossChest& chest) { record(chest, NO_FOCUS); }

// ---- drawing

void BossRelicSelectScreen::render(SpriteBatch& batch) {
    batch.setTint(Color::WHITE);
    batch.drawTextureRect(Images::BOSS_RELIC_SCREEN_OVERLAY, 0, 0, onScreenX(1), onScreenY(1));
    drawCentered(batch, Images::NPCS_BOSS_CHEST_OPENED, onScreenX(0.5f), onScreenY(0.5f) - scaled(350),
                 scaled(0.7f));
    renderEffects(batch, sparkles, false);
    for (int i = 0; const Offer& offer : offers) renderOffer(batch, offer, i++ == selected);
    confirmButton.render(batch);
}

void BossRelicSelectScreen::renderOffer(SpriteBatch& batch, const Offer& offer, bool isSelected) const {
    const float x = offer.hitbox.cX, y = offer.hitbox.cY + scaled(12) * offer.lift;
    if (isSelected) drawButtonGlow(batch, Images::REWARD_PLAQUE_OUTLINE, x, y, Settings::GOLD_COLOR);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, Images::REWARD_PLAQUE, x, y);
    drawButtonGlow(batch, Images::REWARD_PLAQUE, x, y, {1, 1, 1, 0.3f * offer.lift});

    batch.setTint(Color::WHITE);
    if (offer.picture)
        drawButtonPicture(batch, offer.picture, x, y + scaled(PICTURE_Y + 4 * std::sin(2 * time + x)),
                          (230 + 30 * offer.lift) / float(offer.picture->getWidth()));
    const BarItem& item = *offer.item;
    const float room = scaled(PLAQUE_WIDTH - 64);
    BitmapFont& font = FontHelper::buttonLabelFont;
    FontHelper::drawTextCenteredAtScale(batch, font, item.name, x, y - scaled(4), Settings::GOLD_COLOR,
                                        std::min(1.0f, room / FontHelper::measureTextWidth(font, item.name)));
    FontHelper::drawRichText(batch, FontHelper::tipBodyFont, item.description, x - room / 2, y - scaled(44),
                             room, scaled(27), Settings::CREAM_COLOR);
    // The keywords in the description are explained beside the row.
    if (offer.hitbox.hovered && item.tips.size() > 1) {
        const bool isLeft = x < onScreenX(0.5f);
        TipHelper::queuePowerTips(isLeft ? offers.front().hitbox.x - scaled(330)
                                         : offers.back().hitbox.cX + scaled(PLAQUE_WIDTH / 2 + 30),
                                  y + scaled(190), {item.tips.begin() + 1, item.tips.end()});
    }
    Hitbox lifted = offer.hitbox;
    lifted.moveCenter(x, y);
    drawFocusCorners(batch, lifted, offer.lift);
    offer.hitbox.render(batch);
}

} // namespace quillmarn
