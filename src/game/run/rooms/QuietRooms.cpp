#include "game/run/rooms/QuietRooms.h"

#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/GameCursor.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/shop/Merchant.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/campfire/CampfireUI.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr const char* FIRE = "REST_FIRE_WET";

bool actMusicMayRest() { return Dungeon::actId != "DuvAvuvir"; }

} // namespace

// ---- the rest site

RestRoom::RestRoom() { mapSymbol = "R"; }
RestRoom::~RestRoom() = default;

void RestRoom::enterRoom() {
    if (actMusicMayRest()) Services::music->silenceMainTracks();
    fireSoundId = Services::sound->loopSound(FIRE);
    campfireUI = std::make_unique<CampfireUI>();
    if (!campfireUI->hasUsableOption()) phase = RoomPhase::COMPLETE;
    walk(Dungeon::player->relics, [](AbstractRelic& relic) { relic.reactToRestSiteEntered(); });
}

void RestRoom::update() {
    AbstractRoom::update();
    if (campfireUI) campfireUI->update();
}

void RestRoom::render(SpriteBatch& batch) {
    if (campfireUI) campfireUI->renderFire(batch);
    AbstractRoom::render(batch);
    if (campfireUI) campfireUI->render(batch);
}

void RestRoom::disposeRoom() {
    campfireUI = nullptr;
    fadeOutFireSound();
    AbstractRoom::disposeRoom();
}

void RestRoom::resumeActMusic() {
    if (actMusicMayRest()) Services::music->restoreMainTracks();
}

void RestRoom::fadeOutFireSound() {
    if (fireSoundId != 0) Services::sound->fadeOutInstance(FIRE, std::exchange(fireSoundId, 0));
}

// ---- the shop

ShopRoom::ShopRoom() {
    phase = RoomPhase::COMPLETE;
    mapSymbol = "$";
    baseRareChance = 9;
}

ShopRoom::~ShopRoom() = default;

void ShopRoom::enterRoom() {
    if (actMusicMayRest()) playTempTrack("SHOP");
    labelProceedButton("ShopRoom");
    merchant = std::make_unique<Merchant>();
}

void ShopRoom::update() {
    AbstractRoom::update();
    if (merchant) merchant->update();
}

void ShopRoom::render(SpriteBatch& batch) {
    if (merchant) merchant->render(batch);
    AbstractRoom::render(batch);
}

void ShopRoom::disposeRoom() {
    merchant = nullptr;
    AbstractRoom::disposeRoom();
}

// ---- chests

TreasureRoom::TreasureRoom() {
    phase = RoomPhase::COMPLETE;
    mapSymbol = "T";
}

void TreasureRoom::enterRoom() {
    chest = Dungeon::rollChestSize();
    labelProceedButton("TreasureRoom");
}

bool TreasureRoomBoss::holdsBlights() {
    const auto& mods = AbstractPlayer::customMods;
    return Dungeon::actNum >= 4 && std::ranges::find(mods, "Blight Chests") != mods.end();
}

void TreasureRoomBoss::enterRoom() {
    const ActRow& act = CurrentRun::dungeon->row;
    CurrentRun::nextDungeon = Settings::isEndless ? act.nextIfEndless : act.next;
    phase = holdsBlights() ? RoomPhase::INCOMPLETE : RoomPhase::COMPLETE;
    if (!holdsBlights()) labelProceedButton("TreasureRoomBoss");
    Services::music->silenceMainTracks();
    playTempTrack("SHRINE");
    chest = make<BossChest>();
    Images::expect(Images::BOSS_RELIC_SCREEN_OVERLAY);
}

// ---- the end

void TrueVictoryRoom::enterRoom() {
    Dungeon::isScreenUp = true;
    Dungeon::screen = CurrentScreen::NO_INTERACT;
    GameCursor::hidden = true;
    cutscene.emplace(Dungeon::player->chosenClass);
}

void TrueVictoryRoom::update() {
    AbstractRoom::update();
    if (cutscene) cutscene->update();
}

void TrueVictoryRoom::renderTopLayer(SpriteBatch& batch) {
    AbstractRoom::renderTopLayer(batch);
    if (cutscene) cutscene->renderTop(batch);
}

} // namespace quillmarn
