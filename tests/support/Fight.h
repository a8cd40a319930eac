#pragma once
// A fight without a window, from a seed, played as a player plays it:
//
//     Fight fight{.seed = 1, .hand = {"Bash", "Strike_R"}, .monsters = "Cultist"};
//     fight.play("Bash");
//     fight.endTurn();
//     EXPECT_LT(fight.monster().currentHp, fight.monster().maxHp);
//
// Every call runs frames of the real room until the game waits for the player again, a screen asks something
// or the fight is over. One fight at a time. Write "Bash+" for the upgraded card.
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/rooms/AbstractRoom.h"
#include "support/Windowless.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace support {

struct Fight {
    int64_t seed = 1;
    quillmarn::PlayerClass character = quillmarn::PlayerClass::ZEZAZUZI;
    std::vector<std::string> hand = {}; // the opening hand; empty: five cards of the deck
    // The cards below the hand, top card first. If `hand` is empty too: the character's own deck.
    std::vector<std::string> deck = {};
    std::vector<std::string> relics = {}; // in place of the character's own
    std::string monsters = "Cultist";     // an encounter
    int ascension = 0;
    float frameLength = 1 / 60.f;

    // ---- what a player does
    void play(std::string_view card, int target = 0); // the first of that name in hand
    void endTurn();
    void choose(const std::vector<std::string>& cards); // in the selection screen that is open

    // ---- what a test may do besides
    template <class Action, class... Args> void run(Args&&... args) {
        quillmarn::queueLast<Action>(std::forward<Args>(args)...);
        settle();
    }
    void settle();
    void frames(int count = 1);
    quillmarn::Ref<quillmarn::AbstractCard> card(std::string_view name); // a new one, in no pile

    // ---- what there is to see
    quillmarn::AbstractPlayer& player() const;
    quillmarn::AbstractMonster& monster(int index = 0) const;
    quillmarn::AbstractRoom& room() const;
    quillmarn::GameActionManager& actions() const;
    int energy() const;

    const std::shared_ptr<Windowless> stage = begin(); // the last member: it is made from those above

private:
    std::shared_ptr<Windowless> begin();
};

} // namespace support
