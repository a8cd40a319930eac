#pragma once
// Rooms with a fight. The encounter is the next of the act's list.
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

class MonsterRoom : public AbstractRoom {
public:
    MonsterRoom();
    void enterRoom() override;
    void setMonsters(std::unique_ptr<MonsterGroup> group) { monsters = std::move(group); } // before entering

protected:
    virtual std::string nextEncounter(); // its key
};

class MonsterRoomElite final : public MonsterRoom {
public:
    MonsterRoomElite();
    void addCombatRewards() override; // a relic, or two

private:
    std::string nextEncounter() override;
};

class MonsterRoomBoss final : public MonsterRoom {
public:
    MonsterRoomBoss();
    CardRarity cardRarityFor(int) override { return CardRarity::RARE; }

private:
    std::string nextEncounter() override;
};

} // namespace quillmarn
