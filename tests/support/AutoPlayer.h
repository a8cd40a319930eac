#pragma once
// Plays the real game from the title menu to the end of a run and back to the menu, by the taps that a player
// would make:
//
//     Hands hands; // starts the game
//     AutoPlayer player(hands, {.seed = 7, .climber = PlayerClass::DEFECT, .isHelped = true});
//     const Journal journal = player.play(); // throws a Fault where the game lets it down
//
// Each is a new player, with a folder of its own. It chooses at random, from streams that hang on the
// plan's seed and the last save alone: the same plan is the same run, drawn or not, in every build.
// Sources, in autoPlayer/: AutoPlayer.cpp (the run, help, saves), menus.cpp, rooms.cpp, fights.cpp,
// haste.cpp, choices.cpp, oddities.cpp.
#include "compat/Random.h"
#include "support/PileWatch.h"
#include "support/PlayerFolder.h"
#include "support/SightWatch.h"
#include "support/autoPlayer/Hands.h"
#include "support/autoPlayer/Journal.h"
#include "support/autoPlayer/Plan.h"

#include <array>
#include <functional>
#include <span>

namespace quillmarn {
class AbstractChest;
class CampfireUI;
class EventDialog;
class TextPopup;
} // namespace quillmarn

namespace support {

class AutoPlayer {
public:
    AutoPlayer(Hands& hands, const Plan& plan);
    ~AutoPlayer();

    Journal play(); // to be called once

    std::function<void()> beforeEachMove = [] {}; // called before each move of a fight

private:
    using Card = quillmarn::AbstractCard;
    template <class T> using Ref = quillmarn::Ref<T>;

    // ---- AutoPlayer.cpp
    void climb();
    void step();
    void afterFrame();
    void keepHitPointsUp();
    void noticeSave();
    void beginAfterSave();
    bool isGameBusy() const;
    bool isWornOut() const;
    void fidget();
    void expectInDeck(const Card& card);
    void noticeDeck();

    // ---- menus.cpp
    void signIn();
    void embark();
    void prepareStandardRun();
    void prepareCustomRun();
    void type(const std::string& text, const quillmarn::Hitbox& button, const quillmarn::TextPopup& popup);
    void leaveBySettings(const char* labelId);
    void quitAndContinue();
    void returnToTitle();

    // ---- rooms.cpp
    void chooseWay();
    void visitRoom();
    void answerEvent(quillmarn::EventDialog& dialog);
    void useCampfire(quillmarn::CampfireUI& fire);
    void approachChest(quillmarn::AbstractChest& chest);
    void shop();
    void takeReward();
    void proceed();

    // ---- fights.cpp
    void fight();
    void shortenFight();
    bool playCard();
    void endTurn();
    bool usePotion();

    // ---- haste.cpp
    void hurry();

    // ---- oddities.cpp
    void findOddThings();
    bool hasNewView();
    void lookBack();

    // ---- choices.cpp
    void chooseFromHand();
    void chooseFromGrid();
    void chooseOfferedCard();
    void chooseBossRelic();
    void goBack();

    // ---- chance. A move more or less on one topic does not change the choices on another.
    enum Topic { MENU, WAY, ROOM, LOOT, MOVE, PICK, WHIM, HASTE, FIND, TOPICS };
    int roll(Topic topic, size_t count) { return count == 1 ? 0 : dice[topic].nextInt(int(count)); }
    bool oneIn(int times, Topic topic) { return roll(topic, size_t(times)) == 0; }
    template <class List> auto& anyOf(List& list, Topic topic) {
        if (list.empty()) throw Fault("there is nothing to choose from");
        return list[size_t(roll(topic, list.size()))];
    }
    bool isNew(const void* thing) const { return !visit.considered.contains(thing); }

    const Plan plan;
    Hands& hands;
    const PlayerFolder folder;
    Journal journal;
    std::vector<compat::util::Random> dice;

    // What the player has seen and done since the last save.
    struct Visit {
        float seconds = 0;
        std::pair<quillmarn::CurrentScreen, int> view{}; // the last screen and turn that it has seen
        bool hasFound = false;                           // whether odd things have been handed out
        std::set<const void*> considered;                // rewards, wares, chests: each is taken or left once
        // Keeps rewards that were `considered` alive, so that nothing new gets their addresses.
        std::vector<Ref<quillmarn::Shared>> held;
    } visit;
    struct Battle {
        PileWatch piles;
        int shortenedTurn = 0;
    };
    std::optional<Battle> battle;
    SightWatch sight;
    struct DueCard {
        std::string id;
        int copiesBefore;
    };
    std::vector<DueCard> dueCards; // cards that were taken and are not in the deck yet

    std::vector<Ref<quillmarn::AbstractGameEffect>> saveSigns; // the signs of saves in the last frame
    int saves = 0;
    bool hasHurried = false; // has pressed in haste, and not looked since
    bool hasNewSave = false;
    float calm = 0; // seconds since something was last on its way
};

} // namespace support
