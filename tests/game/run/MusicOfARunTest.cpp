// What is heard where, once every fade is over.
#include "engine/Input_Keys.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/options/OptionsPanel.h"
#include "game/run/screens/options/SettingsScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "support/Run.h"
#include "support/Title.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;
using support::SilentAudio;
using testing::HasSubstr;
using testing::UnorderedElementsAreArray;

namespace {

using Files = std::vector<std::string>;

// The files of all music and loops that run. Silent ones are left out unless `evenSilent`.
Files running(bool evenSilent) {
    Files files;
    for (const auto& [file, volume] : SilentAudio::playing)
        if (evenSilent || volume > 0) files.push_back(file);
    for (const int64_t id : SilentAudio::looping)
        if (evenSilent || SilentAudio::sounding.at(id) > 0)
            files.push_back(SilentAudio::played.at(size_t(id) - 1));
    return files;
}

auto are(const Files& parts) {
    std::vector<testing::Matcher<std::string>> matchers;
    for (const std::string& part : parts) matchers.push_back(HasSubstr(part));
    return UnorderedElementsAreArray(matchers);
}

Files heardInAWhile() {
    for (int frame = 0; frame < 6 * 60; ++frame) Game::music->update(), Game::sound->update();
    return running(false);
}

void forgetLoops() { SilentAudio::looping.clear(); }

constexpr size_t QUIT = 2, ABANDON = 3; // their places among the buttons of the settings
constexpr const char* THEME = "KDR_Level1";
constexpr const char* AMBIENCE = "Level1_Ambience";

} // namespace

TEST(MusicOfARun, ARoomHasItsOwnAndTheNextOneTheActsAgain) {
    const struct {
        RoomKind kind;
        Files heard;
    } rooms[] = {{RoomKind::SHOP, {"Merchant", AMBIENCE}},
                 {RoomKind::REST, {"REST_FIRE", AMBIENCE}},
                 {RoomKind::TREASURE, {THEME, AMBIENCE}}};
    forgetLoops();
    support::Run run;
    for (const auto& [kind, heard] : rooms) {
        run.enter(kind);
        EXPECT_THAT(heardInAWhile(), are(heard));
    }
    run.enter(make<TreasureRoomBoss>());
    EXPECT_THAT(heardInAWhile(), are({"Shrine", AMBIENCE}));
}

TEST(MusicOfARun, TheVolumeReachesWhatPlaysAlready) {
    forgetLoops();
    support::Run run;
    run.enter(RoomKind::REST);
    const Files all = heardInAWhile();
    Settings::masterVolume = 0;
    EXPECT_THAT(heardInAWhile(), testing::IsEmpty());
    Settings::masterVolume = 0.5f;
    EXPECT_EQ(heardInAWhile(), all);
}

TEST(MusicOfARun, ABossIsHeardAloneUntilItIsDown) {
    const std::pair<const char*, const char*> bosses[] = {
        {"The Guardian", "Boss1_"}, {"Slime Boss", "Boss1_"}, {"Dezavuriz", "Boss1_"},
        {"Champ", "Boss2_"},        {"Automaton", "Boss2_"},  {"Collector", "Boss2_"},
        {"Awakened One", "Boss3_"}, {"Time Eater", "Boss3_"}, {"Donu and Deca", "Boss3_"},
        {"The Heart", "Boss4_"}};
    for (const auto& [boss, piece] : bosses) {
        SCOPED_TRACE(boss);
        forgetLoops();
        support::Run run;
        run.player().currentHp = run.player().maxHp = 900;
        Dungeon::bossList = {Dungeon::bossKey = boss};
        run.goToBoss();
        Dungeon::overlayMenu->endTurnButton->pressEndTurn(true); // one of the bosses has to be woken
        run.frames(5 * 60);
        EXPECT_THAT(heardInAWhile(), are({piece}));
        run.winFight();
        EXPECT_THAT(heardInAWhile(), are({"VictoryStinger", AMBIENCE}));
    }
}

TEST(MusicOfARun, ASleepingEliteBringsItsMusicWhenItWakes) {
    forgetLoops();
    support::Run run;
    Dungeon::eliteMonsterList.insert(Dungeon::eliteMonsterList.begin(), "Lagavulin");
    run.enter(RoomKind::ELITE);
    EXPECT_THAT(heardInAWhile(), are({THEME, AMBIENCE}));
    run.room().monsters->monsters.front()->takeHit(*make<DamageInfo>(&run.player(), 20));
    run.frames(3 * 60);
    EXPECT_THAT(heardInAWhile(), are({"Elite"}));
    run.winFight();
    EXPECT_THAT(heardInAWhile(), are({THEME, AMBIENCE}));
}

TEST(MusicOfARun, ADeathHasItsOwnInPlaceOfTheBosses) {
    forgetLoops();
    support::Run run;
    Dungeon::bossList = {Dungeon::bossKey = "Slime Boss"};
    run.goToBoss();
    run.player().takeHit(*make<DamageInfo>(nullptr, 999, DamageType::HP_LOSS));
    run.frames(60);
    EXPECT_THAT(heardInAWhile(), are({"DownYouGo"}));
}

TEST(MusicOfARun, NothingOfItFollowsThePlayerIntoTheMenu) {
    forgetLoops();
    support::Title title;
    title.driver.frameLength = 0.25f;
    TipTracker::retireEveryTip();
    const auto answerInSettings = [&](size_t action) {
        Dungeon::settingsScreen->open();
        title.driver.frames(4);
        title.tap(dynamic_cast<OptionsPanel&>(*Dungeon::settingsScreen->page).actions.at(action).button);
        title.driver.frames(2); // a question is read before it is answered
        title.press(engine::Input_Keys::E);
    };
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"save and quit", [&] { answerInSettings(QUIT); }},
        {"abandon", [&] { answerInSettings(ABANDON); }},
        {"death", [] { Dungeon::player->takeHit(*make<DamageInfo>(nullptr, 999, DamageType::HP_LOSS)); }},
        {"victory", VictoryScreen::open}};
    const std::pair<const char*, std::function<Ref<AbstractRoom>()>> rooms[] = {
        {"hearth", make<RestRoom>}, {"shop", make<ShopRoom>}, {"boss", make<MonsterRoomBoss>}};
    for (const auto& [end, endRun] : ends)
        for (const auto& [place, room] : rooms) {
            SCOPED_TRACE(std::string(end) + " at the " + place);
            Settings::ambienceOn = !Settings::ambienceOn;
            title.menu().applyAmbienceSetting();
            title.menu().fadeOutMusic();
            support::startBelowMap(1);
            support::enterRoom(room());
            title.driver.frames(8);
            if (Dungeon::inCombat()) queueLast<ChangeStanceAction>("Wrath");
            title.driver.frames(8);

            endRun();
            for (int presses = 0; presses < 100 && Game::dungeon; ++presses)
                title.press(engine::Input_Keys::ENTER);
            ASSERT_FALSE(Game::dungeon);
            for (int presses = 0; presses < 100 && title.menu().screen != CurScreen::MAIN_MENU; ++presses)
                title.driver.tap(5, 5);
            title.driver.frames(24);
            EXPECT_THAT(running(true), are({"MenuTheme", "WIND"}));
        }
}
