#include "game/run/rooms/QuietRooms.h"

#include "game/QuillmarnGame.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr const char* FIRE = "REST_FIRE_WET";

bool actMusicMayRest() { return Dungeon::actId != "DuvAvuvir"; }

void labelProceedButton(const char* record) {
    Dungeon::overlayMenu->proceedButton->setLabel(LocalizedStrings::getUIStrings(record).TEXT[0]);
}

} // namespace

// ---- the rest site

void RestRoom::enterRoom() {
    if (actMusicMayRest()) QuillmarnGame::music->silenceMainTracks();
    fireSoundId = QuillmarnGame::sound->loopSound(FIRE);
    // TODO(CampfireUI): it is made here, updated after the room and drawn before it; it completes the room
    phase = RoomPhase::COMPLETE;
    walk(Dungeon::player->relics, [](AbstractRelic& relic) { relic.reactToRestSiteEntered(); });
}

void RestRoom::disposeRoom() {
    fadeOutFireSound();
    AbstractRoom::disposeRoom();
}

void RestRoom::resumeActMusic() {
    if (actMusicMayRest()) QuillmarnGame::music->restoreMainTracks();
}

void RestRoom::fadeOutFireSound() {
    if (fireSoundId != 0) QuillmarnGame::sound->fadeOutInstance(FIRE, std::exchange(fireSoundId, 0));
}

// ---- the shop

ShopRoom::ShopRoom() {
    phase = RoomPhase::COMPLETE;
    mapSymbol = "$";
    baseRareChance = 9;
}

void ShopRoom::enterRoom() {
    if (actMusicMayRest()) playTempTrack("SHOP");
    labelProceedButton("ShopRoom");
    // TODO(Merchant): he is made here, updated after the room, drawn before it and goes in disposeRoom
    // TODO(ShopScreen): a card chosen for removal is paid for, recorded and purged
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
    const ActRow& act = QuillmarnGame::dungeon->row;
    QuillmarnGame::nextDungeon = Settings::isEndless ? act.nextIfEndless : act.next;
    phase = holdsBlights() ? RoomPhase::INCOMPLETE : RoomPhase::COMPLETE;
    if (!holdsBlights()) labelProceedButton("TreasureRoomBoss");
    QuillmarnGame::music->silenceMainTracks();
    playTempTrack("SHRINE");
    chest = make<BossChest>();
}

// ---- the end

void TrueVictoryRoom::enterRoom() {
    Dungeon::isScreenUp = true;
    Dungeon::screen = CurrentScreen::NO_INTERACT;
    // TODO(Cutscene): the cursor is hidden, the climber's own plays over the room and only then
    VictoryScreen::open();
}

} // namespace quillmarn
